#include "game/battle/elbow_room.h"

#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

// Bodies alone would let them stand 0.9 metres apart.
TEST(ElbowRoom, ThoseWhoComeTogetherStayOneByOne) {
    BattleScene scene;
    scene.AddHero("Actor0201", {0, 0, -9}).EnableAI(false);
    std::vector<MonsterActor*> puddles;
    for (int i = 0; i < 4; ++i)
        puddles.push_back(&scene.AddMonster("Puddle", {0.9f * float(i % 2), 0, 6 + 0.9f * float(i / 2)}));
    scene.Run(4.5f);
    for (std::size_t i = 0; i < puddles.size(); ++i)
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_GT(Length(puddles[i]->transform().position() - puddles[j]->transform().position()), 1.2f);
}

TEST(ElbowRoom, ThoseWhoHaveLandedOnOneSpotPart) {
    BattleScene scene;
    scene.AddHero("Actor0201", {0, 0, -9}).EnableAI(false);
    std::vector<MonsterActor*> skips;
    for (int i = 0; i < 6; ++i)
        skips.push_back(&scene.AddMonster("Mudskip", {0.1f * float(i), 0, 6 + 0.05f * float(i * i)}));
    for (MonsterActor* skip : skips) skip->EnableAI(false);
    scene.Run(1.2f);
    for (std::size_t i = 0; i < skips.size(); ++i)
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_GT(Length(skips[i]->transform().position() - skips[j]->transform().position()), 1.1f);
}
