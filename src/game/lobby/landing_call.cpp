/*
 * Decides which one thing on the Landing may call, and passes the decision on to the signs.
 * FindLandingCall reads the state of the game and changes none of the signs; ShowLandingCall takes
 * its result and sets the flags of the pillar, level sign, chest, board and portal. Both depend on
 * what is on screen at that moment, so the answer can change from one frame to the next.
 */
#include "game/lobby/landing_call.h"

#include <algorithm>

#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/button_face.h"
#include "game/account/contents_manager.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/battle/field/callout_canvas.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/introductions.h"
#include "game/lobby/level_sign.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/treasure_chest.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/lobby/visit_calls.h"
#include "game/lobby/walk_button.h"
#include "game/run/gate_pillar.h"
#include "game/run/told_nearby.h"
#include "game/shop/cash_shop_canvas.h"

namespace {

/// The name of a chapter leaves the rest alone.
bool IsAnythingTold() {
    return EventInputLockCanvas::IsShown() || EventInfoCanvas::IsNew() || AutoEquipResultCanvas::IsShown();
}

/// Most of what a walk brings is no better than what is in use.
bool IsBetterToolNew() {
    // Exists() has to come first, as the portal is asked for its mark right after it.
    return TimeSpacePortal::Exists() && AlarmObject::IsShown(*TimeSpacePortal::instance().alarmRootTransform) &&
           TimeSpaceData::instance().HasBetterEquip();
}

// Overlay canvases are left out, so menus and dialogs do not count as something that stands in the
// scene.
template <class Condition>
bool AnyInScene(Condition condition) {
    return std::ranges::any_of(Canvas::all(), [&](const Canvas* canvas) {
        return !canvas->isOverlay() && canvas->activeAndEnabled() && condition(*canvas);
    });
}

// Golden means a callout whose button is visible and not flat. A callout without a button is not
// golden, and neither is a button on another kind of canvas.
bool IsGolden(const Canvas& canvas) {
    const ButtonFace* face = canvas.Get<CalloutCanvas>() ? canvas.object().GetInChildren<ButtonFace>() : nullptr;
    return face && face->object().activeInHierarchy() && !face->flat;
}

}  // namespace

// The order of the checks is the order of importance, and the first that holds wins. Moving a line
// changes what the player is led to.
eLandingCall FindLandingCall() {
    using C = TreasureChestIndicatorCanvas;
    using enum eLandingCall;
    if (!CurrentScene::IsInLobby()) return None;
    if (IsAnythingTold()) return News;
    if (C::IsDailyBoxType() && Introductions::MayCall(Introductions::Chest)) return Chest;
    const LobbyCanvas& lobby = LobbyCanvas::instance();
    // Letters come before growth only while the pillar waits for it. Otherwise they are reached
    // further down, with the rest of the menu.
    const bool areLettersCalling = lobby.isMenuCalling() && DotMainMenuCanvas::AreLettersCalling();
    if (areLettersCalling && GatePillar::WaitsForGrowth()) return Menu;  // with their gold one touch buys more
    if (GatePillar::sellsGrowth && GatePillar::WaitsForGrowth()) return Growth;
    if (!C::IsDailyBoxType() && CashShopCanvas::IsBoxForBeginner() && Introductions::MayCall(Introductions::HeroBox))
        return Chest;
    if (lobby.dotMainMenuButton->Need<LevelSign>().calls()) return Growth;
    if (EventBoard::IsShown() && EventBoard::instance().isCalling() && Introductions::MayCall(Introductions::Gifts) &&
        !VisitCalls::instance().LetsWait(VisitCalls::kGifts))
        return Gift;
    if (C::IsSubQuestBoxType() && C::IsErrandCalling()) return Errand;
    if (lobby.isMenuCalling()) return Menu;
    return IsBetterToolNew() ? Loft : None;
}

bool DoesPlaceSpeak() {
    return AnyInScene([](const Canvas& canvas) {
        const ToldNearby* words = canvas.object().GetInChildren<ToldNearby>();
        return (canvas.Get<CalloutCanvas>() && !IsGolden(canvas)) || (words && words->Need<CanvasGroup>().alpha > 0);
    });
}

void ShowLandingCall(eLandingCall call) {
    using enum eLandingCall;
    // Found once, before any flag is changed, so that the pillar and the walk button act on the
    // same answer.
    const bool areOthersGolden = CurrentScene::IsInLobby() && AnyInScene(&IsGolden);
    LevelSign* level = LobbyCanvas::Exists() ? &LobbyCanvas::instance().dotMainMenuButton->Need<LevelSign>() : nullptr;
    // Where his button is golden, the sign over the post only says where it leads, unless a reward lies there.
    const bool hasWalkButton = !ContentsManager::IsTutorialChapter() && !GatePillar::IsMaxPurify();
    if (GatePillar::Exists() && CurrentScene::IsInLobby())
        GatePillar::instance().LetOthersCall(hasWalkButton || (level && level->isLevelNext()) || areOthersGolden);
    if (level) {
        // The level sign waits for news and for the daily box, whose content may pay for more. A
        // chest that calls for a hero box does not hold it back.
        level->waits =
            call == News || (call == Chest && TreasureChestIndicatorCanvas::IsDailyBoxType());  // a box costs something
        level->areLettersNext = call == Menu && DotMainMenuCanvas::AreLettersCalling();
        // The way on gives up its gold to a level, to letters or to another golden button. A menu
        // call for something else leaves it golden.
        level->Need<WalkButton>().waits =
            level->isLevelNext() || areOthersGolden || call == Growth || level->areLettersNext;
    }
    if (TreasureChest::Exists()) {
        TreasureChest::instance().isCalling = call == Chest || call == Errand;
    }
    // The mark is also held back while the indicator of the board is open, since that already says
    // the same.
    if (EventBoard::Exists())
        AlarmObject::SetWaiting(EventBoard::instance().alarmRootTransform,
                                call != Gift || EventBoard::instance().IsIndicatorShown());
    if (TimeSpacePortal::Exists()) {
        const Ref<SceneObject>& alarm = TimeSpacePortal::instance().alarmRootTransform;
        AlarmObject::SetWaiting(alarm, call != Loft);
        if (ToldNearby* name = alarm->GetInParents<ToldNearby>()) name->isUrgent = call == Loft;
    }
}
