/*
 * Opens one waiting thing for the player, if there is one, and then calls the action that the
 * caller gave. PassBy starts TakeAlong as a routine; TakeOneThing picks what to open, and
 * LandingIsQuiet waits until the pages over the lobby are gone. With nothing to open the action
 * follows without a wait, and outside the lobby it is dropped.
 */
#include "game/lobby/start/passing_by.h"

#include "engine/core/game_time.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/hero_levels.h"
#include "game/account/mail_data.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/holds_player.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/lobby/growth_offer.h"
#include "game/lobby/mail_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/lobby/visit_calls.h"
#include "game/shop/cash_shop_canvas.h"

namespace {

/// Once foes of Open Water match whoever comes nothing that waits here changes his next walk, but practice that holds up
/// his level.
bool HelpsOnNextWalk() {
    const bool matchesWalker =
        !ContentsManager::HasClearRoad(PlayerData::instance().selectedChapter) && OpenWater::MatchesWalker();
    return !matchesWalker || IsPracticeMissing();
}

/// False when there is nothing. What has just opened is enough for one time.
bool TakeOneThing() {
    // The order is the rank: daily box, box for a hero, letters. Each branch returns at once, so
    // one call opens no more than one thing.
    if (EventInfoCanvas::IsShown() || !HelpsOnNextWalk()) return false;
    if (TreasureChestIndicatorCanvas::IsDailyBoxType()) return TreasureChestIndicatorCanvas::OpenDailyBox(), true;
    const bool isHeroWaiting = TreasureChestIndicatorCanvas::IsForHero() || GrowthOffer::FindBox().isSure;
    // LeadsToHeroBox is asked only when a hero is waiting. If it says no, the letters still get
    // their turn.
    if (isHeroWaiting && VisitCalls::instance().LeadsToHeroBox()) return CashShopCanvas::OfferCharacterBox(), true;
    if (MailData::instance().GetReceivableMailPresentCount(CurrencyData::DiamondCode()) == 0) return false;
    return UIInstanceManager::instance().ShowCanvasAsync("MailCanvas", &MailCanvas::TakeIfShown), true;
}

// Takes the action by value: the routine may still be waiting when the reference given to PassBy
// has ended.
Routine TakeAlong(Action goOn) {
    if (TakeOneThing()) {
        constexpr float kAnswer = 0.5f;  // the back end is asked first
        co_await Seconds(kAnswer);
        Routine quiet = LandingIsQuiet();
        co_await quiet;
    }
    // The wait also ends when the player leaves the lobby, so this has to be asked anew.
    if (CurrentScene::IsInLobby()) goOn();
}

}  // namespace

Routine LandingIsQuiet() {
    constexpr float kQuietSeconds = 0.6f;
    for (float quiet = 0; quiet < kQuietSeconds && CurrentScene::IsInLobby();) {
        co_await NextFrame();
        const bool isBusy =
            TitleCanvas::IsShown() || StackCanvas::IsStacked() || HoldsPlayer::IsAny() || CurrentScene::HasNotice();
        // One busy frame sets the count back to zero: after 0.5 quiet seconds and one notice, the
        // full 0.6 are needed again.
        quiet = isBusy ? 0 : quiet + Time::delta();
    }
}

void PassBy(const Action& goOn) {
    Scheduler::Run(TakeAlong(goOn));
}
