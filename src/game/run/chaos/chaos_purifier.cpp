/*
 * Runs the lever that lifts the fog. OnEnabled notes whether the player is still too weak, and
 * OnUpdate then waits for him to grow and lifts the fog once by itself. A click on the sign goes
 * through LiftFogOrAsk, while the button of the callout opens the confirm canvas, free or not.
 */
#include "game/run/chaos/chaos_purifier.h"

#include <utility>

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/newest_road.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/holds_player.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/player_side.h"
#include "game/run/chaos/challenge.h"

namespace {

// A chapter without a row costs nothing.
int FullPrice() {
    const ChapterTableData* row =
        TableDataManager::instance().FindChapterTableData(PlayerData::instance().selectedChapter);
    return row ? row->purifyGold : 0;
}

}  // namespace

void ChaosPurifier::Describe(Fields& fields) {
    using C = ChaosPurifier;
    fields.Add<&C::worldCanvas, &C::signText, &C::challengeGatePillarSpawnEffectPrefab, &C::OnClickSign>();
}

int ChaosPurifier::Price() {
    return PlayerData::instance().todayFreePurifyApplied ? FullPrice() : 0;
}

// If the chapter asks 500, this holds while the price is 0 and ends when it is 500. It is false
// for a chapter that asks nothing, as 0 is not less than 0.
bool ChaosPurifier::IsFreeToday() {
    return Price() < FullPrice();
}

void ChaosPurifier::OnEnabled() {
    SetInstance(this);
    // Whoever is already strong enough when the lever appears has kept his fog, so it does not
    // lift by itself.
    _waitsForLevel = LevelForChallenge() > 0;
    _toldPrice = -1;
}

/// It changes when the day turns.
void ChaosPurifier::TellPrice() {
    if (std::exchange(_toldPrice, Price()) == _toldPrice) return;
    // A chapter that asks nothing at all gets no second line, not even the one that calls it free.
    const std::string price = _toldPrice > 0    ? GetString("GameUI_FogPrice", _toldPrice)
                              : FullPrice() > 0 ? GetString("GameUI_FogFree")
                                                : "";
    SetLocalizedText(signText, GetString("GameUI_TryAgain") + (price.empty() ? "" : "\n<size=25>" + price + "</size>"));
}

void ChaosPurifier::OnClickSign() {
    if (HoldsPlayer::IsAny()) return;
    LiftFogOrAsk(challengeGatePillarSpawnEffectPrefab);
}

/// Whoever wants to try again at once may. Beside its callout the sign would say the same once more.
void ChaosPurifier::OnUpdate() {
    constexpr float kNear = 1.7f;
    if (_indicator.IsAway(transform().position(), kNear)) _indicator.Hide();
    worldCanvas->SetActive(!_indicator.spawned());
    TellPrice();
    const bool isWatched = !StackCanvas::IsStacked() && !HoldsPlayer::IsAny();
    // While one of these holds it back the wait goes on, so the fog can still lift in a later
    // frame, for instance when a canvas has closed.
    if (!_waitsForLevel || !isWatched || LevelForChallenge() > 0 || Price() > 0) return;
    // Cleared before the request, or each frame until the answer would send another.
    _waitsForLevel = false;
    LiftFog(0, challengeGatePillarSpawnEffectPrefab, [] { ShowToast("GameUI_FogHasLifted"); });
}

void ChaosPurifier::OnDisabled() {
    _indicator.Forget();
}

void ChaosPurifier::OnTriggerEnter(Collider& other) {
    // Coming in again while the callout stands must not bring a second one.
    if (!_indicator.spawned() && FindPlayerSideActor(other)) _indicator.Show(*this, "ChaosPurifierIndicator");
}

// ---- Its callout

void ChaosPurifierIndicatorCanvas::Describe(Fields& fields) {
    CalloutCanvas::Describe(fields);
    fields.Add<&ChaosPurifierIndicatorCanvas::OnClickPurifyButton>();
}

void ChaosPurifierIndicatorCanvas::OnClickPurifyButton() {
    UIInstanceManager::instance().ShowCanvasAsync("ChaosPurifierConfirmCanvas");
}
