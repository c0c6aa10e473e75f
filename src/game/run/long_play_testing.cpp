/*
 * Plays whole runs for tests and deals with whatever the lobby shows in between. PlayRun rests
 * first, then lets the road player go on until EndGame was executed and the lobby is back, and
 * finally waits for quiet. AnswerLobby serves the run as well as the waiting, and spaces its
 * touches by _nextOffer and _nextBack, which last from frame to frame. CompareWithNewLogin sets
 * the account's state before a restart against the state after it.
 */
#include "game/run/long_play_testing.h"

#include <fmt/format.h>

#include <utility>

#include "data/utc_time.h"
#include "engine/core/scene.h"
#include "engine/ui/events/hand.h"
#include "game/account/account_testing.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"

namespace {

constexpr float kLongestRun = 3600;  // all lamps of Open Water at once take a slow one twenty minutes
constexpr double kLongestStage = 300;
constexpr const char* kChest = "TreasureChestIndicator/Box/Buttons/Use";

bool IsInLobby() {
    return CurrentScene::IsInLobby() && !CurrentScene::IsBuilding();
}

bool IsInLoft() {
    const Ref<PlayerActor> hero = BattleInstanceManager::instance().playerActor;
    return hero && hero->transform().position().z < -30;
}

int Constant(const char* id) {
    return TableDataManager::instance().GetGlobalConstantInt(id);
}

}  // namespace

bool LongPlay::PlayRun() {
    Rest();
    // Kept from before the run, since a win is told only by highestPlayChapter being larger
    // afterwards.
    const int chapter = PlayerData::instance().highestPlayChapter;
    bool ended = false, lost = false, stuck = false;
    int stage = -1;
    double cameAt = Time::now();
    const bool back = _player.PlayUntil(
        [&] {
            const int now = StageManager::Exists() ? StageManager::instance().playStage : 0;
            // Each change of stage starts the clock anew. The stage begins as -1, so the first
            // call counts as a change too; after that, more than 300 seconds in stage 7, say, end
            // the run as stuck.
            if (std::exchange(stage, now) != now) cameAt = Time::now();
            // Returning true only ends PlayUntil; the flag is what tells this end from a finished
            // run.
            if (Time::now() > cameAt + kLongestStage) return stuck = true;
            if (IsInLobby() && IsInLoft()) return lost = true;  // up the stair by mistake
            // Only the newest command is looked at, so the flag has to stay set: others may follow
            // EndGame before the lobby is there.
            if (!IsInLobby()) ended |= _scene.backend->executed().back().name == "EndGame";
            if (IsInLobby()) AnswerLobby();
            if (watch && !IsInLobby()) watch();
            return ended && IsInLobby();
        },
        kLongestRun);
    // The attempt isn't counted: the scene is loaded again and PlayRun starts from the top, with
    // Rest and a fresh look at the chapter.
    if (lost) {
        Scene::Load();
        return _scene.RunUntilBuilt() && PlayRun();
    }
    if (!back || stuck) return false;
    ++runs;
    won += PlayerData::instance().highestPlayChapter > chapter;
    return _scene.RunUntilBuilt() && WaitForQuiet();
}

std::string LongPlay::CompareWithNewLogin() {
    const CurrencyData& wallet = CurrencyData::instance();
    const auto isOilQuiet = [&] {  // none may come by itself between the two
        // Full Oil passes, and so does a recharge more than 60 seconds away. One that is due in 40
        // seconds is waited for, as it would otherwise fall between the two states and make them
        // differ.
        return wallet.energy >= wallet.energyMax || wallet.energyRechargeTime() > _scene.now + 60 * kSecond;
    };
    _scene.RunUntil(isOilQuiet, 90);
    const std::string before = AccountTest::State();
    _scene.KillAndStartAgain();
    const std::string after = AccountTest::State();
    return before == after ? "" : "before:\n" + before + "after:\n" + after;
}

std::string LongPlay::Where() {
    if (IsInLobby()) return "lobby";
    if (!StageManager::Exists()) return "start";
    const StageManager& stage = StageManager::instance();
    return fmt::format("chapter {}, stage {}", stage.playChapter, stage.playStage);
}

/// Energy comes back while nobody plays. The next evening begins with a login, which brings gifts for who he is by now.
void LongPlay::Rest() {
    // With three runs a day this holds before the fourth and the seventh run. Without the check
    // for zero the very first run would begin with a restart, as 0 % 3 is 0 too.
    const bool isTired = runs > 0 && runs % runsADay == 0;
    if (!isTired && CurrencyData::instance().energy >= Constant("RequiredEnergyToPlay")) return;
    _scene.now += kDay;
    isTired ? _scene.KillAndStartAgain() : _scene.Run(1);
}

bool LongPlay::TakeOffer() {
    // The order decides: the first button that is shown and can be touched gets the click, and the
    // rest wait for a later call.
    for (const char* button :
         {kChest, "FullscreenYesNoCanvas/Panel/Answers/Yes", "MailCanvas/Content/TakeAll", "MailCanvas/Content/ToBox",
          "CharacterBoxConfirmCanvas/Panel/Pay", "CharacterBoxShowCanvas/Panel/Buttons/Done",
          "CharacterBoxResultCanvas/Panel/Buttons/Level", "CharacterPowerLevelUpCanvas/Panel/Pay"}) {
        if (button == kChest && !TreasureChestIndicatorCanvas::IsDailyBoxType()) continue;
        if (!TestScene::IsShown(button) || !Hand::CanTouch(*TestScene::Find(button))) continue;
        _player.StandStill();
        // Clicks are at least a second apart, but the answer is true in between as well, so that
        // nobody takes the lobby for quiet or presses Escape on the offer.
        if (Time::now() > _nextOffer) Hand::Click(button), _nextOffer = Time::now() + 1;
        return true;
    }
    return false;
}

/// Touches what the lobby presents after a run, and closes screens that opened by themselves.
bool LongPlay::AnswerLobby() {
    if (takesOffers && TakeOffer()) return true;
    if (_player.AnswerWindow()) return true;
    if (!StackCanvas::IsStacked()) {
        // Pushed ahead as long as no screen is stacked, so a screen that has just opened stays for
        // half a second before Escape closes it.
        _nextBack = Time::now() + 0.5;  // a page may ask something in a moment
        return false;
    }
    _player.StandStill();
    if (Time::now() < _nextBack) return true;
    _nextBack = Time::now() + 1;
    _scene.Press(eKey::Escape);
    return true;
}

bool LongPlay::WaitForQuiet() {
    // Anything that AnswerLobby deals with starts the second anew; only a full second without it
    // counts as quiet. After 60 seconds the wait is given up.
    double quietSince = Time::now();
    return _scene.RunUntil(
        [&] {
            if (AnswerLobby()) quietSince = Time::now();
            return Time::now() - quietSince > 1;
        },
        60);
}
