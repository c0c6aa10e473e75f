// How long it takes from the last foe of a road, or from the hero's fall, to the next fight, and what one sees or waits
// for on the way, for somebody who touches whatever leads on as soon as it is there.
//
//     build/release/ways_back ROAD [won|lost [ACCOUNT]]
#include <cstdio>

#include "engine/core/game_time.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/hand.h"
#include "game/basics/current_scene.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/gate_pillar.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

const std::vector<Ref<MonsterActor>>& Foes() {
    return BattleInstanceManager::instance().GetLiveMonsterList();
}

/// Gauges and numbers come and go and hold up nobody.
std::string WhatIsShown() {
    // The line serves twice: it is what gets printed, and isBack compares it whole with the last
    // one to notice a change. It is never empty, as it starts with the place.
    std::string shown = CurrentScene::IsInLobby() ? "Landing:" : "Road:";
    for (const Canvas* canvas : Canvas::all()) {
        const std::string& name = canvas->object().name;
        if (canvas->object().activeInHierarchy() && canvas->activeAndEnabled() &&
            name.find("Gauge") == std::string::npos && shown.find(' ' + name) == std::string::npos)
            shown += ' ' + name;
    }
    if (GatePillar::IsShown()) shown += GatePillar::instance().processing() ? " post opens" : " post stands";
    return shown;
}

// Used both to find the fight that gets ended and to recognise the next one. It asks for living
// foes but not for a living hero, so it can hold right after he has fallen.
bool Fights() {
    return !CurrentScene::IsInLobby() && StageManager::Exists() && StageManager::instance().playStage > 0 &&
           !BattleInstanceManager::instance().experienceActor && !BattleResultCanvas::IsShown() && !Foes().empty();
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("ways_back ROAD [won|lost [ACCOUNT]]"), 1;
    const bool isWon = count < 3 || std::string(arguments[2]) == "won";
    TestScene scene(count > 3 ? arguments[3] : "new");
    RoadPlayer player(scene);
    EnterRun(scene);
    OpenChapter(scene, std::stoi(arguments[1]), false);
    // A won road is ended at its last stage, a lost one at stage 5.
    VisitStage(scene, isWon ? StageManager::instance().GetCurrentMaxStage() : 5);
    if (!player.PlayUntil(&Fights, 20)) return std::puts("nobody is there"), 1;
    scene.Run(1);
    // Whoever has to fall loses exactly the health he has left. The loop over the foes walks a
    // copy, because Foes() hands out the manager's own list, which may change while they fall.
    if (isWon)
        for (const Ref<MonsterActor>& foe : std::vector(Foes())) foe->actorStatus->AddHP(-foe->actorStatus->GetHP());
    else
        BattleInstanceManager::instance().playerActor->actorStatus->AddHP(
            -BattleInstanceManager::instance().playerActor->actorStatus->GetHP());

    // Unscaled time, so that slowed or halted game time does not shorten the wait.
    const double began = Time::unscaledNow();
    std::string before;
    bool isOver = false;
    const auto isBack = [&] {
        const std::string shown = WhatIsShown();
        if (shown != before) std::printf("%5.1f  %s\n", Time::unscaledNow() - began, (before = shown).c_str());
        // Once the result has been seen this stays true. Without it a lost fight would count as
        // the next one at once, since its foes still stand.
        isOver |= BattleResultCanvas::IsShown();
        // Until the result shows, every check also taps at three tenths of the width and half the
        // height, on a screen of 1000 by 500 at (300, 250). Afterwards the player alone leads on.
        if (!isOver) Hand::Tap(Vec2(Screen::size()) * Vec2(0.3f, 0.5f));
        return isOver && Fights();
    };
    const bool isThere = player.PlayUntil(isBack, 90);
    std::printf("%5.1f  %s\n", Time::unscaledNow() - began, isThere ? "foes" : "nobody");
}
