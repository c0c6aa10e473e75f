/*
 * Keeps the look of the lobby chest in step with what a tap on it would do, and brings up the
 * callout beside it. OnUpdate asks TreasureChestIndicatorCanvas for the present offer, switches
 * board, pictures and glow by it and fades the shield. The callout comes when a visitor enters the
 * trigger or, while isCalling is set, after a short countdown.
 */
#include "game/lobby/treasure_chest.h"

#include "engine/core/game_time.h"
#include "engine/core/remaining_time.h"
#include "game/account/contents_manager.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"

namespace {

constexpr float gaugeShowDelayTime = 0.2f;
constexpr float kAutoShowDelay = 0.2f;

}  // namespace

void TreasureChest::Describe(Fields& fields) {
    using T = TreasureChest;
    fields.Add<&T::board, &T::shopPicture, &T::errandPicture, &T::fullGlow, &T::shield>();
}

void TreasureChest::OnStart() {
    _shieldTint.Collect(*shield);
    // Starts at the final value, so a chest that is ready at the start has its shield at once
    // instead of fading it in.
    _shieldShown = TreasureChestIndicatorCanvas::IsDailyBoxType() ? 1 : 0;
    if (!ContentsManager::IsTutorialChapter() && !PlayerData::instance().lobbyDownloadState)
        Scheduler::After(gaugeShowDelayTime, Bind([this] { ShowGauge(); }));
}

void TreasureChest::ShowGauge() {
    AddressableAssetLoadManager::GetAddressableGameObject(
        "DailyBoxGaugeCanvas", Bind([](const Ref<SceneObject>& prefab) {
            BattleInstanceManager::instance().GetCachedObject(prefab, nullptr);
        }));
}

void TreasureChest::ShowBoard() {
    using C = TreasureChestIndicatorCanvas;
    const C::eButtonType type = C::FindType();
    board->SetActive(type != C::DailyBox);
    fullGlow->SetActive(type == C::DailyBox && isCalling);
    shopPicture->SetActive(type == C::Shop);
    errandPicture->SetActive(type == C::SubQuest);
    constexpr float kFade = 0.5f;  // a second: it has time to open
    // At 0.5 a second the way from 0 to 1 takes two seconds; a frame of 0.02 s moves it by 0.01.
    _shieldShown = MoveTowards(_shieldShown, type == C::DailyBox ? 1 : 0, kFade * Time::delta());
    _shieldTint.SetAlpha(_shieldShown);
}

// ---- The callout

void TreasureChest::OnTriggerEnter(Collider& other) {
    if (!_indicator.spawned() && IndicatorOwner::IsVisitor(other)) ShowIndicator();
}

void TreasureChest::ShowIndicator() {
    _indicator.Show(*this, "TreasureChestIndicator");
}

void TreasureChest::OnUpdate() {
    constexpr float kFarAway = 2.4f;
    ShowBoard();
    // A countdown begun while it was calling must not run out after the calling has ended.
    if (!isCalling) _autoShowIndicatorRemainTime = 0;
    if (IsDue(_autoShowIndicatorRemainTime)) return ShowIndicator();
    // Set only when no countdown is under way, as setting it anew in each frame would keep it from
    // ending.
    if (isCalling && !_indicator.spawned() && _autoShowIndicatorRemainTime <= 0)
        _autoShowIndicatorRemainTime = kAutoShowDelay;
    if (!isCalling && _indicator.IsAway(transform().position(), kFarAway)) _indicator.Hide();
}
