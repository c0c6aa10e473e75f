/*
 * Lives through the game at random and checks in between that it still holds together. Live draws
 * weighted deeds from a table, lets a random time pass after each and reads the error log. The
 * checks then settle what is under way, kill the program or play on, and compare. Deeds and checks
 * share the story, which the failure messages print, so a deed has to note itself before it acts.
 * The draws come from a generator apart from the game's own, and kills lead to Arrive, because
 * what comes next needs a started game.
 */
#include "game/random_life_testing.h"

#include <set>
#include <sstream>

#include <fmt/format.h>

#include "data/utc_time.h"
#include "engine/core/scene.h"
#include "engine/device/foreground.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/events/hand.h"
#include "game/account/account_testing.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/power_source.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/start/loading_canvas.h"
#include "game/lobby/treasure_chest.h"
#include "game/nodewar/node_war_exit_area.h"
#include "game/nodewar/node_war_portal.h"
#include "game/player_view_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/pause_canvas.h"
#include "game/run/return_scroll_point.h"
#include "game/run/visit_testing.h"

namespace {

struct Deed {
    void (RandomLife::*what)();
    int often;
};
// The numbers are weights out of their sum, 523 at present: a tap comes up in about 57 of 100
// draws, sleep in 3 of 523, on average less than once in 150 deeds. A changed weight shifts the
// share of all the others.
constexpr Deed kDeeds[] = {
    {&RandomLife::Tap, 300},      {&RandomLife::TapPost, 20},    {&RandomLife::PressBack, 20},
    {&RandomLife::PlayOn, 60},    {&RandomLife::StrikeHard, 25}, {&RandomLife::StandSomewhere, 25},
    {&RandomLife::Fall, 4},       {&RandomLife::Skip, 15},       {&RandomLife::BeKilled, 8},
    {&RandomLife::LoseReply, 20}, {&RandomLife::Sleep, 3},       {&RandomLife::CrossMidnight, 8},
    {&RandomLife::LookAway, 15},
};

/// What the client knows of the account. The order of its characters is the player's choice.
std::multiset<std::string> State() {
    // Both amounts are cleared in the live data itself, and before the state is read, so that they
    // are equal in the texts compared.
    CurrencyData::instance().energy = 0;     // it grows while the game starts
    CurrencyData::instance().legendKey = 0;  // grows at the back end alone
    std::istringstream state(AccountTest::State());
    std::multiset<std::string> lines;
    for (std::string line; std::getline(state, line);) lines.insert(line);
    return lines;
}

// Empty if each line of one side also occurs on the other. A changed value gives two lines: "gold
// 5" becoming "gold 6" is told once as only before and once as only after.
std::string Difference(const std::multiset<std::string>& before, const std::multiset<std::string>& after) {
    std::string text;
    for (const std::string& line : before)
        if (!after.contains(line)) text += "only before: " + line + '\n';
    for (const std::string& line : after)
        if (!before.contains(line)) text += "only after: " + line + '\n';
    return text;
}

template <class Place>
void AddPlaces(std::vector<Vec3>& places) {
    for (SceneObject* root : Scene::roots()) {
        std::vector<Place*> found;
        root->GetAllInChildren(found);
        for (const Place* place : found)
            if (place->activeAndEnabled()) places.push_back(place->transform().position());
    }
}

}  // namespace

RandomLife::RandomLife(TestScene& scene, int seed)
    : _scene(scene), _random(std::uint64_t(seed)), _player(scene), _flats(scene) {
    // The game's generator gets a neighbouring seed: one number then repeats the whole life,
    // without both starting from the same seed.
    Random::global().SetSeed(std::uint64_t(seed) + 1);
}

void RandomLife::Live(int deeds) {
    int all = 0;
    for (const Deed& deed : kDeeds) all += deed.often;
    for (; deeds > 0; --deeds) {
        // The walk below takes off each weight it passes. With 310 the tap's 300 go off and 10 is
        // left, below the 20 of the next row, so the post is tapped. It needs no end test, as the
        // draw stays below the sum.
        int drawn = _random.Below(0, all);
        const Deed* deed = kDeeds;
        while (drawn >= deed->often) drawn -= (deed++)->often;
        (this->*deed->what)();
        _scene.Run(_random.Range(0, 1.5f));
        CheckLog();
    }
}

void RandomLife::CheckLog() {
    for (const std::string& line : Log::TakeErrors()) {
        // Complaints that random play brings about by itself. The first two must begin the line,
        // the others may stand anywhere in it; whatever matches none of them fails the test.
        const bool isOurs = line.starts_with("click on") ||  // something has come up between seeing and touching
                            line.starts_with("Invalid call. monsterActor") ||  // those whom he skipped
                            line.find("Not found valid random position") != std::string::npos ||  // in the next room
                            line.find("the reply got lost") != std::string::npos ||
                            line.find("disturbed by a test") != std::string::npos;
        EXPECT_TRUE(isOurs) << line << " after\n" << story;
    }
}

// ---- What he does

/// Rather what he does not know yet.
void RandomLife::Tap() {
    Vec2 pixel(_random.Range(0, 720), _random.Range(0, 1280));
    if (const std::vector<SceneObject*> buttons = AllButtons(); !buttons.empty() && _random.Below(0, 10) > 0) {
        const SceneObject* chosen = nullptr;
        // Of three looks the path pressed least wins, and a tie keeps the earlier one: counts of
        // 4, 1 and 1 choose the second. A path not met before counts as 0, because the map creates
        // it so.
        for (int look = 0; look < 3; ++look) {
            const SceneObject* button = buttons[std::size_t(_random.Below(0, int(buttons.size())))];
            if (!chosen || _pressed[PathOf(button)] < _pressed[PathOf(chosen)]) chosen = button;
        }
        ++_pressed[PathOf(chosen)];
        pixel = Hand::PixelOf(*chosen);
        story += PathOf(chosen) + '\n';
    }
    for (int times = _random.Below(1, 4); times > 0; --times) {
        Hand::Tap(pixel);
        if (times == 1 || _random.Chance(0.5f)) _scene.Frames(2);  // else both arrive in one frame
    }
}

void RandomLife::TapPost() {
    if (!GatePillar::IsShown()) return;
    story += "post\n";
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(GatePillar::instance().transform().position() + kUp)));
}

void RandomLife::PressBack() {
    story += "back key\n";
    _scene.Press(eKey::Escape);
}

void RandomLife::PlayOn() {
    if (!Hero()) return;
    if (PauseCanvas::IsShown()) PressBack();
    story += "plays\n";
    const float seconds = _random.Range(0, 15);
    if (BattleManager::IsNodeWar()) {
        _flats.FightUntil([] { return !BattleManager::IsNodeWar(); }, seconds);
    } else {
        _player.PlayUntil([] { return !Hero(); }, seconds);
        _player.StandStill();
    }
}

void RandomLife::StandSomewhere() {
    if (!Hero() || !IsFree()) return;
    std::vector<Vec3> places;
    AddPlaces<TimeSpacePortal>(places);
    AddPlaces<TimeSpaceAltar>(places);
    AddPlaces<NodeWarPortal>(places);
    AddPlaces<NodeWarExitArea>(places);
    AddPlaces<TreasureChest>(places);
    AddPlaces<EventBoard>(places);
    AddPlaces<PowerSource>(places);
    AddPlaces<ReturnScrollPoint>(places);
    if (places.empty()) return;
    const Vec3& place = places[std::size_t(_random.Below(0, int(places.size())))];
    story += "stands at " + std::to_string(place.x) + ' ' + std::to_string(place.z) + '\n';
    Hero()->transform().SetPosition(place);
    _scene.Run(_random.Range(0, 6));
}

/// Everything there falls with the next strike.
void RandomLife::StrikeHard() {
    if (CurrentScene::IsInLobby() || !Hero()) return;
    story += "strikes hard\n";
    // Those at or below a hundredth are left alone, or the blow would heal them: 0.004 would rise
    // to 0.01.
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster->actorStatus->GetHPRatio() > 0.01f) monster->actorStatus->SetHpRatio(0.01f);
}

void RandomLife::Fall() {
    if (CurrentScene::IsInLobby() || !Hero() || Hero()->actorStatus->IsDie()) return;
    story += "is about to fall\n";
    Hero()->actorStatus->SetHpRatio(0.0001f);
}

/// Along the road, as if he had walked it.
void RandomLife::Skip() {
    if (!IsOnRoad() || !IsFree() || Hero()->actorStatus->IsDie() || !CurrentScene::instance().waitSpawnFlag) return;
    if (ClientSaveData::instance().monsterAllKill() && !GatePillar::IsShown()) return;  // his reward still falls
    const int last = StageManager::instance().GetCurrentMaxStage(), here = StageManager::instance().playStage;
    if (here >= last) return;
    const int stage = _random.Between(here + 1, last);
    story += "comes to stage " + std::to_string(stage) + '\n';
    VisitStage(_scene, stage);
}

// ---- What happens to him

void RandomLife::BeKilled() {
    story += "killed\n";
    _scene.Kill();
    if (_random.Chance(0.3f)) {
        _scene.Run(_random.Range(0, 1));
        story += "killed again\n";
        _scene.Kill();
    }
    Arrive();
}

void RandomLife::LoseReply() {
    constexpr const char* kImportant[] = {"EnterGame",    "EndGame",      "UseReturnScroll",
                                          "EnterNodeWar", "EndNodeWar",   "OpenDailyBox",
                                          "OpenCharBox",  "PurchaseItem", "CompleteQuest"};
    const auto& calls = _scene.backend->executed();
    const std::string name = _random.Chance(0.5f) || calls.empty()
                                 ? kImportant[_random.Below(0, int(std::size(kImportant)))]
                                 : calls[std::size_t(_random.Below(0, int(calls.size())))].name;
    using enum Backend::Disturbance::eKind;
    // LostReply stands twice, so it is drawn half the time and the others a quarter each.
    constexpr Backend::Disturbance::eKind kKinds[] = {LostReply, LostReply, Error, Delay};
    Backend::Disturbance trouble{.kind = kKinds[_random.Below(0, 4)], .delayFrames = _random.Below(0, 200)};
    if (_random.Chance(0.5f)) trouble.errorCode = 1, trouble.responseCode = 500;  // one that ends no session
    // Indexed by the value of the kind, so the order has to follow that of the enumeration.
    constexpr const char* kNames[] = {"late: ", "no connection for ", "refused: ", "lost reply of "};
    story += kNames[int(trouble.kind)] + name + '\n';
    _scene.backend->Disturb(name, trouble);
}

void RandomLife::Sleep() {
    const int hours = _random.Between(1, 100);
    story += "sleeps for " + std::to_string(hours) + " hours\n";
    _scene.now += hours * 3600 * kSecond;
}

void RandomLife::CrossMidnight() {
    story += "midnight\n";
    // Counted from the day the clock shows now, leaving at most 2000 of its units until the next
    // UTC midnight, so the day turns while the game runs.
    _scene.now = UtcMidnight(UtcDateOf(_scene.now)) + kDay - _random.Between(0, 2000);
}

void RandomLife::LookAway() {
    story += "looks away\n";
    Foreground::Set(false);
    _scene.Run(_random.Range(0, 1.5f));
    if (_random.Chance(0.1f)) Sleep();
    Foreground::Set(true);
}

void RandomLife::Arrive() {
    const bool arrived = _scene.RunUntil(
        [this] {
            // Answered within the wait, since a start that asks something would otherwise stand
            // still until the time is up.
            AnswerConnection();
            return !LoadingCanvas::IsShown() && !TestScene::IsShown("TitleCanvas/Mask") && Hero();
        },
        120);
    EXPECT_TRUE(arrived) << "the game does not start after\n" << story;
}

/// Tries again, or starts over where the game says so.
void RandomLife::AnswerConnection() {
    // Only the question about reconnecting gets a yes; others are left standing, for a yes there
    // could start something he never chose.
    if (Dialogs::Ask() && TestScene::TextOf("YesNoCanvas/Panel/Message") == GetString("SystemUI_Reconnect"))
        _scene.Click("YesNoCanvas/Panel/Yes");
    if (Dialogs::Tell()) _scene.Click("OkCanvas/Panel/Yes");
}

// ---- What has to hold

/// Until nothing is under way: what was asked for is answered, a run that has ended is reported.
void RandomLife::Settle() {
    const auto isQuiet = [] {
        const ClientSaveData& save = ClientSaveData::instance();
        // A run that is won or lost while its enter flag is still saved has not been reported yet.
        const bool isOver =
            IsOnRoad() && !save.GetCachedEnterFlag().empty() && (save.won() || Hero()->actorStatus->IsDie());
        return !isOver && !Dialogs::Tell() && !WaitingNetworkCanvas::IsShow() && PlayerData::instance().IsLinked() &&
               !PlayerData::instance().IsWaitingRefreshDailyInfo();
    };
    // Set anew whenever something is under way, so five quiet seconds must come in one piece: busy
    // again at 13, it cannot end before 18. Unscaled, because the world may be slowed or stopped.
    double quietSince = Time::unscaledNow();
    const bool settled = _scene.RunUntil(
        [&] {
            AnswerConnection();
            if (PauseCanvas::IsShown()) _scene.Press(eKey::Escape);
            if (!isQuiet() || LoadingCanvas::IsShown()) quietSince = Time::unscaledNow();
            return Time::unscaledNow() - quietSince > 5;
        },
        120);
    EXPECT_TRUE(settled) << "it does not come to rest: " << WhatIsThere() << "after\n" << story;
}

/// Patiently: one thing a second. The back key closes most of what there is, the rest has a button.
void RandomLife::LookForAWayOut() {
    // The callers ask again and again while they wait; this lets one look a second through,
    // whichever of them asks.
    if (Time::unscaledNow() < _nextLook) return;
    _nextLook = Time::unscaledNow() + 1;
    _random.Chance(0.5f) ? Tap() : PressBack();
}

void RandomLife::ExpectAWayOn() {
    Settle();
    // Copied because the search for a way out adds deeds of its own; the message is to tell what
    // led here.
    const std::string before = story;
    const auto isFree = [this] {
        AnswerConnection();
        if (!CurrentScene::IsInLobby() || IsFree()) return true;
        LookForAWayOut();
        return false;
    };
    EXPECT_TRUE(_scene.RunUntil(isFree, 120)) << "the lobby holds him: " << WhatIsThere() << "after\n" << before;
    CheckLog();
}

/// Whoever is strong enough gets further. From the Flats there is always a way home.
void RandomLife::ExpectTheRoadLeadsOn() {
    const int stage = IsOnRoad() ? StageManager::instance().playStage : 0;
    const auto isFurther = [&] {
        return !IsOnRoad() || StageManager::instance().playStage != stage || CurrentScene::IsInLobby();
    };
    if (BattleManager::IsNodeWar() && !CurrentScene::IsInLobby()) {
        const auto isHome = [this] {
            AnswerConnection();
            if (!IsFree() && !PauseCanvas::IsShown()) LookForAWayOut();
            // Listed from the end of the way to its start: the pause button leads to Home, and
            // Home to a question. The first one found is the furthest along, so it alone is tapped
            // in this pass.
            for (const char* button : {"YesNoCanvas/Panel/Yes", "PauseCanvas/Panel/Home", "LobbyCanvas/Top/Pause"})
                if (const SceneObject* there = TestScene::Find(button)) {
                    Hand::Tap(Hand::PixelOf(*there));
                    break;
                }
            _scene.Run(0.5f);
            return CurrentScene::IsInLobby();
        };
        EXPECT_TRUE(_scene.RunUntil(isHome, 30)) << "the Flats hold him: " << WhatIsThere() << "after\n" << story;
    }
    if (!IsOnRoad()) return;
    const bool further = _player.PlayUntil(
        [&] {
            AnswerConnection();
            if (PauseCanvas::IsShown() || StackCanvas::IsStacked()) LookForAWayOut();
            // Strength is lent again at each check, since new monsters may have come, so that a
            // weak account doesn't fail where the road is open. A fallen hero isn't revived here.
            if (!isFurther() && !Hero()->actorStatus->IsDie()) {
                Hero()->actorStatus->SetHpRatio(1);
                for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
                    if (monster->actorStatus->GetHPRatio() > 0.01f) monster->actorStatus->SetHpRatio(0.01f);
            }
            return isFurther();
        },
        300);
    _player.StandStill();
    EXPECT_TRUE(further) << "stage " << stage << " holds him: " << WhatIsThere() << "after\n" << story;
    CheckLog();
}

/// What was on the way when the program was killed is there again once he goes on.
void RandomLife::ExpectTheRunGoesOn() {
    Settle();
    ClientSaveData& save = ClientSaveData::instance();
    const bool isTutorial = PlayerData::instance().highestPlayChapter == 0;
    if (!IsOnRoad() || isTutorial || save.GetCachedEnterFlag().empty() || Hero()->actorStatus->IsDie()) return;
    // Both sides are put through the same text: gold to a tenth, so that tiny float differences
    // hardly count, tools by number alone, and no perks the same as an empty list.
    const auto tell = [](int stage, float gold, int seals, const std::vector<std::string>& items,
                         const std::string& perks) {
        return fmt::format("stage {}, {:.1f} gold, {} seals, {} items, perks {}", stage, gold, seals, items.size(),
                           perks.empty() ? "[]" : perks);
    };
    // Taken from the save before the kill; afterwards it is compared with what the running
    // managers hold, not with the save again, which would prove nothing about them.
    const std::string saved =
        tell(save.stage(), save.dropGold(), save.dropSeal(), save.GetCachedDropItemList(), save.levelPackData());
    story += "killed on the road\n";
    _scene.Kill();
    Arrive();
    const auto takeUp = [this] {
        AnswerConnection();
        // Here any question gets a yes, unlike in AnswerConnection, since going on is what is
        // wanted.
        if (Dialogs::Ask()) _scene.Click("YesNoCanvas/Panel/Yes");
        return IsOnRoad() && !GatePillar::instance().processing() && ClientSaveData::instance().inProgressGame;
    };
    EXPECT_TRUE(_scene.RunUntil(takeUp, 30)) << "the run is lost: " << WhatIsThere() << "after\n" << story;
    // A failed expectation doesn't stop the test, so this keeps the comparison from reading a run
    // that isn't there.
    if (!IsOnRoad()) return;
    const DropManager& drops = DropManager::instance();
    EXPECT_EQ(tell(StageManager::instance().playStage, drops.GetStackedFloatDropGold(), drops.GetStackedDropSeal(),
                   drops.GetStackedDropEquipList(), LevelPackDataManager::instance().GetCachedLevelPackData()),
              saved)
        << "after\n"
        << story;
    CheckLog();
}

void RandomLife::ExpectTheSameAfterANewLogin() {
    Settle();
    // Read only after settling, or a booking still on its way would appear as a difference.
    const std::multiset<std::string> state = State();
    _scene.Kill();
    Arrive();
    EXPECT_EQ(Difference(state, State()), "") << "after\n" << story;
    CheckLog();
}
