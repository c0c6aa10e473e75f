/*
 * Plays battles and reads the static Environment settings to see that a hero's effects give way to
 * foes, crowds and red ground. The light tests compare mostly with values measured earlier in the
 * same scene, so they hold when the brightness is tuned a little. Their waits are longer than the
 * fades in OwnLights; whoever lengthens a fade has to lengthen the waits as well.
 */
#include "game/battle/own_lights.h"

#include <set>

#include "engine/physics/collider.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

namespace {

const SceneObject& RootOf(const SceneObject& object) {
    return object.parent() ? RootOf(*object.parent()) : object;
}

}  // namespace

// Ice on a boss hid him and what he was about to do.
TEST(OwnLights, NothingThatSkillsBringHidesAnybody) {
    BattleScene scene;
    std::set<std::string> known, loose;
    PlayerActor& hero = scene.AddHero("Actor1002", {0, 0, -3});
    for (const Vec3& place : {Vec3(0), Vec3(1.5f, 0, 1), Vec3(-1.5f, 0, 1), Vec3(0, 0, 3)}) {
        MonsterActor& monster = scene.AddMonster("Kettlecrab", place);
        scene.Frames(1);
        // The foes are to last through ten seconds of every skill, so their limit is raised first
        // and their health then filled up to it.
        ChangeActorStatusAffector::Add(monster, eActorStatus::MaxHpAddRate, 300);
        monster.actorStatus->SetHpRatio(1);
    }
    const auto look = [](std::set<std::string>& found) {
        for (const Renderer* renderer : Renderer::All()) {
            const SceneObject& root = RootOf(renderer->object());
            // Fighters and walls are what others have to see.
            const bool stands = root.Get<Actor>() || root.GetInChildren<Collider>();
            const bool isSolid = dynamic_cast<const MeshRenderer*>(renderer);
            // Solid meshes have to be on a layer that is drawn behind, all else on one that
            // yields. The shift below picks the bit of the object's own layer.
            const unsigned layers = isSolid ? Environment::layersBehind : Environment::yieldingLayers;
            if (!stands && !(layers >> renderer->object().layer & 1)) found.insert(root.name);
        }
    };
    // What is there before the first skill is no skill's doing, and is taken out again by the name
    // of its root.
    look(known);
    for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
        hero.skillProcessor->AddLevelPack(row.levelPackId, false, 0);
    // A hundred looks over ten seconds, since an effect that lives briefly would be missed by a
    // single look at the end.
    for (int i = 0; i < 100; ++i) {
        scene.Run(0.1f);
        hero.actorStatus->SetHpRatio(1);
        look(loose);
    }
    for (const std::string& name : known) loose.erase(name);
    // Joined into one string so that a failure tells the names.
    std::string names;
    for (const std::string& name : loose) names += name + " ";
    EXPECT_EQ(names, "");
}

// Sparks of ten blows on a bright floor made a tangle of every crowd.
TEST(OwnLights, TheMoreFoesTheQuieterAreThePlaceAndHisSparks) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Run(1.5f);
    const float alone = Environment::lightBudget;
    EXPECT_EQ(Environment::quiet, 0);
    std::vector<Ref<MonsterActor>> foes;
    // Five foes make a full crowd, (5 - 1) / 4 = 1, and at z = 9 they start well outside the reach
    // of 3 that counts as pressing.
    for (int i = 0; i < 5; ++i) foes.emplace_back(&scene.AddMonster("Puddle", {float(2 * i - 4), 0, 9}));
    scene.Run(1.5f);
    EXPECT_EQ(Environment::quiet, 1);
    const float inCrowd = Environment::lightBudget;
    EXPECT_LT(inCrowd, alone * 0.7f);
    const float yielding = Environment::yieldsAround;
    EXPECT_GT(yielding, 0.3f) << "his toys lie about him";
    for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
        if (row.kind == "Number") hero.skillProcessor->AddLevelPack(row.levelPackId, false, 0);
    scene.Run(0.1f);
    // In a full crowd 13 packs or more raise the budget from 0.09 to 0.4, over four times as much.
    EXPECT_GT(Environment::lightBudget, 3 * inCrowd) << "late in a walk his skills are seen";
    // Seen from the origin the outermost are now 2.5 away, so all five press him and the yielding
    // goes from 0.5 towards 0.75.
    for (std::size_t i = 0; i < foes.size(); ++i) foes[i]->transform().SetPosition({float(i) - 2, 0, 1.5f});
    scene.Run(0.3f);
    EXPECT_GT(Environment::yieldsAround, yielding * 1.3f) << "they stand around him";
    for (const Ref<MonsterActor>& foe : foes) foe->actorStatus->AddHP(-1e9f);
    scene.Run(1.5f);
    EXPECT_EQ(Environment::quiet, 0);
}

TEST(OwnLights, StepBackWhileSomethingIsAboutToStrike) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    hero.EnableAI(false);
    MonsterActor& foe = scene.AddMonster("Kettlecrab", {0, 0, 4});
    scene.Run(0.1f);
    const float usual = Environment::lightBudget;
    EXPECT_EQ(Environment::yieldsAround, 0);
    ASSERT_TRUE(scene.RunUntil([] { return WarnedGround::instance().IsAny(); }, 8));
    // Longer than the 0.2 seconds of the fade. Full danger then gives 0.65, and red ground near
    // cuts the budget to 0.4 of the usual.
    scene.Run(0.3f);
    EXPECT_GT(Environment::yieldsAround, 0.5f) << "most of all around him";
    EXPECT_LT(Environment::lightBudget, usual / 2);
    EXPECT_GT(Environment::paleLights, 0.9f) << "golden rings were louder than red ground";
    foe.actorStatus->AddHP(-1e9f);
    scene.Run(3);
    EXPECT_EQ(Environment::yieldsAround, 0);
}
