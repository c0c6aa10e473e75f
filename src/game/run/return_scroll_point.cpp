/*
 * Runs the well where a lifeline is tied, the point to which a fallen player is pulled back.
 * OnEnabled works out the state of the well from the account and the walk, ties the line itself
 * where no question is needed, and sets one of two timers. OnUpdate watches these timers and calls
 * ShowIndicator, which loads the callout and places it once it has arrived. OnDisabled clears all
 * of that, so that the next enabling starts afresh.
 */
#include "game/run/return_scroll_point.h"

#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/own_records.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/indicator_canvases.h"
#include "game/battle/field/player_side.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/return_scroll_canvases.h"

namespace {

constexpr float kSoon = 0.2f;
constexpr const char* kTiesLines = "_TiesLifelines";

/// To this well, on this walk.
bool HasPulledBack() {
    // returnScrollUsed alone holds for the rest of the walk; the stage tells this well from later
    // ones.
    const StageManager& stage = StageManager::instance();
    return stage.returnScrollUsed && ClientSaveData::instance().lastPowerSourceStage() == stage.playStage;
}

}  // namespace

// Written to the player's records, where OnEnabled of later wells finds it and ties without
// asking.
void ReturnScrollPoint::TieFromNowOn() {
    OwnRecords::Set(kTiesLines, 1);
}

std::string ReturnScrollPoint::TellPulledBack() {
    if (ContentsManager::IsTutorialChapter()) return GetString("Tutorial_PulledBack");
    const bool isBossHurt = ClientSaveData::instance().hurtBossStage() > 0;
    return GetString(isBossHurt ? "GameUI_PulledBackToBoss" : "GameUI_PulledBack",
                     CurrencyData::instance().returnScroll);
}

void ReturnScrollPoint::Describe(Fields& fields) {
    fields.Add<&ReturnScrollPoint::onObject, &ReturnScrollPoint::offObject>();
}

void ReturnScrollPoint::OnEnabled() {
    StageManager& stage = StageManager::instance();
    const bool isNamed = EventManager::instance().IsNamed(EventManager::lifelines);
    onObject->SetActive(isNamed && !stage.returnScrollUsed);
    offObject->SetActive(isNamed && stage.returnScrollUsed);
    _indicatorShowRemainTime = 0;
    _textIndicatorShowRemainTime = 0;
    _tellsUntil = 0;
    if (HasPulledBack()) {
        TellSoon();
        TieFromNowOn();  // he has read that they save him by themselves
    }
    // With no point saved, the next line that is tied gets its notice again.
    if (!stage.IsSavedReturnScrollPoint()) s_told = false;
    // The order decides: before lifelines are named the well ties silently, a used one comes
    // before an empty purse, and the question is left for those who have a scroll but have not yet
    // agreed to tie.
    if (!isNamed) {  // it ties itself
        _currentType = Saved;
        if (stage.IsUsableReturnScroll()) stage.SaveReturnScrollPoint();
    } else if (stage.returnScrollUsed) {
        _currentType = Used;
    } else if (CurrencyData::instance().returnScroll == 0) {
        _currentType = NotPurchase;
    } else if (stage.IsSavedReturnScrollPoint() || OwnRecords::Get(kTiesLines) > 0) {
        _currentType = Saved;
        stage.SaveReturnScrollPoint();
        // exchange returns the old value and sets the new one, so the first well tells of it and
        // the next ones stay quiet until s_told is reset.
        if (!std::exchange(s_told, true)) TellSoon();
    } else {
        _currentType = Standby;
        _indicatorShowRemainTime = kSoon;
    }
}

void ReturnScrollPoint::TellSoon() {
    constexpr float kRead = 3.5f;
    _textIndicatorShowRemainTime = kSoon;
    // Counted from now, so the 0.2 before the text is due is already part of the 3.5.
    _tellsUntil = Time::now() + kRead;
}

void ReturnScrollPoint::OnTriggerEnter(Collider& other) {
    if (!FindPlayerSideActor(other)) return;
    // Without a scroll the callout waits until somebody of the player's side steps in, and then
    // comes once until the well is disabled. A used well answers each entry with a toast.
    if (_currentType == NotPurchase && !_spawnedIndicator)
        _indicatorShowRemainTime = 0.1f;
    else if (_currentType == Used)
        ShowToast("GameUI_LoadOnlyOne");
}

void ReturnScrollPoint::OnUpdate() {
    if (IsDue(_indicatorShowRemainTime)) ShowIndicator(false);
    if (IsDue(_textIndicatorShowRemainTime)) ShowIndicator(true);
}

void ReturnScrollPoint::ShowIndicator(bool textIndicator) {
    // Set before the prefab has arrived, so that stepping in again meanwhile does not ask for a
    // second one.
    _spawnedIndicator = true;
    AddressableAssetLoadManager::GetAddressableGameObject(
        textIndicator ? "ReturnScrollPointTextIndicator" : "ReturnScrollPointIndicator",
        Bind([this](const Ref<SceneObject>& prefab) {
            // The well may have been disabled while the prefab was loading; a callout placed now
            // would be left without its well.
            if (!activeAndEnabled()) return;
            if (_objectIndicatorCanvas) _objectIndicatorCanvas->object().SetActive(false);
            _objectIndicatorCanvas = ObjectIndicatorCanvas::Place(prefab, object());
            // A callout without this component has no text of its own to fill and stays as the
            // prefab made it.
            if (const auto told = _objectIndicatorCanvas->Get<DescriptionObjectIndicatorCanvas>())
                SetLocalizedText(told->contextText,
                                 HasPulledBack() ? TellPulledBack() : GetString("GameUI_SavePointHere"));
        }));
}

void ReturnScrollPoint::OnDisabled() {
    if (_objectIndicatorCanvas) _objectIndicatorCanvas->object().SetActive(false);
    _objectIndicatorCanvas = nullptr;
    _spawnedIndicator = false;
    // A shot may have opened the post meanwhile: the line must not be tied where there is no well.
    if (ReturnScrollConfirmCanvas::IsShown()) ReturnScrollConfirmCanvas::instance().object().SetActive(false);
}

// ---- Its callout

void ReturnScrollPointIndicatorCanvas::Describe(Fields& fields) {
    // The callout's own fields have to be described too, besides the button added here.
    CalloutCanvas::Describe(fields);
    fields.Add<&ReturnScrollPointIndicatorCanvas::OnClickSaveButton>();
}

/// Who has fallen there ties nothing any more.
void ReturnScrollPointIndicatorCanvas::OnClickSaveButton() {
    // The callout can still be on the screen when he falls, so this is asked at the click.
    if (BattleInstanceManager::instance().playerActor->actorStatus->IsDie()) return;
    UIInstanceManager::instance().ShowCanvasAsync("ReturnScrollConfirmCanvas");
}
