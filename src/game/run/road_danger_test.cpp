/*
 * Plays a fight in which others may join only once a single foe is left. The helper enters a map
 * with two strong foes, waits, fells all but one and returns the ids of whoever stands there
 * afterwards. The test wants strikers from afar in chapter 4, and nobody in the fog of chapter 9.
 */
#include <algorithm>

#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/gate_pillar.h"
#include "game/run/visit_testing.h"

namespace {

/// Who strikes from afar as soon as somebody stands alone before two strong ones, and fells one of them.
std::vector<std::string> WhoComesLater(int chapter, bool fog) {
    constexpr const char* kTwoStrongOnes = "Canal4D";
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, chapter, fog);
    VisitMap(scene, kTwoStrongOnes, 2);
    const auto& foes = BattleInstanceManager::instance().GetLiveMonsterList();
    EXPECT_TRUE(scene.RunUntil([&] { return foes.size() >= 2; }, 5));
    ActorStatus& hero = *BattleInstanceManager::instance().playerActor->actorStatus;
    // The comma makes the condition false on every frame, so the whole time passes, and the hero
    // is healed all along to outlast it.
    const auto wait = [&](float seconds) { scene.RunUntil([&] { return hero.SetHpRatio(1), false; }, seconds); };
    const std::size_t atFirst = foes.size();
    wait(1.5f);
    EXPECT_EQ(foes.size(), atFirst) << "nobody comes while the fight is on";
    while (foes.size() > 1) {
        foes.front()->actorStatus->AddHP(-1e9f);
        scene.Frames(1);
    }
    EXPECT_EQ(BattleToastCanvas::IsShown(), !fog) << "the first time in a life it is said";
    const std::string last = foes.empty() ? "" : foes.front()->actorId;
    wait(4);
    std::vector<std::string> later;
    // Whoever shares the id of the last foe is left out, so a newcomer of the same kind would not
    // be counted.
    for (const Ref<MonsterActor>& foe : foes)
        if (foe->actorId != last) later.push_back(foe->actorId);
    EXPECT_FALSE(GatePillar::IsShown()) << "somebody is left";
    return later;
}

}  // namespace

TEST(RoadDanger, OthersComeWhenAFightSeemsWon) {
    const std::vector<std::string> later = WhoComesLater(4, false);
    EXPECT_GE(std::ranges::count(later, "Boater"), 1);
    EXPECT_GE(std::ranges::count(later, "GaslightMoth"), 1);
    EXPECT_TRUE(WhoComesLater(9, true).empty()) << "in fog nobody does";
}
