#include "engine/input/virtual_axes.h"
#include "engine/render/scene/camera.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

/// Steers a hero as a player does who lets him fight by himself: to where he can strike, no more.
class Player {
public:
    explicit Player(PlayerActor& hero) : _hero(hero) {
        SceneObject::Create("Camera")->Add<Camera>();
        VirtualAxes::Register("Horizontal");
        VirtualAxes::Register("Vertical");
    }
    void Steer() const {
        const Vec3 position = _hero.transform().position();
        Vec3 way(0);
        float nearest = 100;
        for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
            const Vec3 there = Flat(monster->transform().position() - position);
            if (Length(there) >= nearest) continue;
            nearest = Length(there);
            way = nearest > 5 ? Normalize(there) : Vec3(0);
        }
        VirtualAxes::Set("Horizontal", way.x);
        VirtualAxes::Set("Vertical", way.z);
    }

private:
    PlayerActor& _hero;
};

bool AllDead() {
    return BattleInstanceManager::instance().GetLiveMonsterList().empty();
}

}  // namespace

TEST(Fight, ThePlayerOnlyWalksAndFiveMonstersOfThreeKindsAreCleared) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -6});
    const Player player(hero);
    const std::pair<const char*, Vec3> monsters[] = {{"Puddle", {-2, 0, 3}},
                                                     {"Puddle", {2, 0, 3}},
                                                     {"Kettlecrab", {0, 0, 6}},
                                                     {"Spitreed", {-2, 0, 7}},
                                                     {"Spitreed", {3, 0, 7}}};
    for (const auto& [address, position] : monsters) scene.AddMonster(address, position);
    scene.Frames(2);
    EXPECT_TRUE(scene.RunUntil(
        [&] {
            player.Steer();
            return AllDead();
        },
        60));
    EXPECT_FALSE(hero.actorStatus->IsDie());
    EXPECT_LT(hero.actorStatus->GetHPRatio(), 1) << "they fought back";
}
