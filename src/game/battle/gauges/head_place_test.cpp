/*
 * Puts monsters and heroes before a camera, lets a HeadPlace follow them and measures how much of
 * their faces reaches above the place it gives. Several looks are taken some frames apart and the
 * middle one is judged, so that a single odd pose decides nothing.
 */
#include "game/battle/gauges/head_place.h"

#include "engine/core/scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/gauges/battle_hud_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/words_in_sight_testing.h"

TEST(HeadPlace, NobodysGaugeLiesOnHisFace) {
    BattleScene scene;
    AddCamera();
    const Ref<SceneObject> gauge = SceneObject::Create("Gauge");
    for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray) {
        if (row.boss) continue;
        MonsterActor& monster = scene.AddMonster(row.monsterId, Vec3(0));
        HeadPlace place;
        place.Follow(monster);
        std::vector<float> above;  // the share of his face that lies above the place of his gauge
        for (int look = 0; look < 5; ++look) {
            scene.Frames(6);
            place.Apply(gauge->transform);
            // Starting at 0, a face wholly below the gauge counts as not covered. One 50 pixels
            // tall that reaches 10 above it counts as 0.2.
            above.push_back(0);
            for (const Area& face : FacesOf(monster.object()))
                above.back() = std::max(above.back(), (face.max.y - gauge->transform.position().y) / face.size().y);
        }
        std::ranges::sort(above);
        constexpr float kHat = 0.28f;  // or a crown, or a crest
        // The middle of five sorted looks is the third, so two of them may exceed the limit.
        EXPECT_LT(above[above.size() / 2], kHat) << row.monsterId;
        Destroy(&monster.object());
    }
}

// Since heroes grew by a fifth theirs lay on brims and crowns.
TEST(HeadPlace, AHerosGaugeLiesAboveHisHat) {
    std::vector<std::string> heroes;
    {
        // This scene ends with the block, before the loop below builds one for each hero; the
        // addresses are kept as strings and outlive it.
        BattleScene scene;
        for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
            heroes.push_back(row.prefabAddress);
    }
    for (const std::string& address : heroes) {
        BattleScene scene;
        AddCamera();
        const PlayerActor& hero = scene.AddHero(address);
        const Ref<SceneObject> gauge = SceneObject::Create("Gauge");
        HeadPlace place;
        place.Follow(hero);
        std::vector<float> over;  // pixels of his hat over the place of his gauge
        for (int look = 0; look < 9; ++look) {
            scene.Frames(6);
            place.Apply(gauge->transform);
            // Starting at 0 as above would never let the result fall below 0, and the strict
            // comparison at the end would fail for each hero.
            over.push_back(-1e9f);
            for (const Area& head : FacesOf(hero.object()))
                over.back() = std::max(over.back(), head.max.y - gauge->transform.position().y);
        }
        std::ranges::sort(over);
        EXPECT_LT(over[over.size() / 2], 0) << address;
    }
}
