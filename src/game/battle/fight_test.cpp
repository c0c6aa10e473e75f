#include "engine/content/load.h"
#include "engine/input/input.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

/// Plays with one finger as somebody does who lets the hero fight by himself: to where he can strike, no more.
class Player {
public:
    explicit Player(PlayerActor& hero) : _hero(hero) {
        Screen::SetSizeWithoutWindow({720, 1280});
        SceneObject::Create("Camera")->Add<Camera>();
        Instantiate(LoadNow("ScreenJoystick"));
    }
    void Steer() {
        const Vec3 position = _hero.transform().position();
        Vec3 way(0);
        float nearest = 100;
        for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
            const Vec3 there = Flat(monster->transform().position() - position);
            if (Length(there) >= nearest) continue;
            nearest = Length(there);
            way = nearest > 5 ? Normalize(there) : Vec3(0);
        }
        const bool walks = way != Vec3(0);
        if (walks && !_down) Input::Feed({0, Touch::ePhase::Down, kThumb});
        if (walks) Input::Feed({0, Touch::ePhase::Move, kThumb + Vec2(way.x, way.z) * 100.f});
        if (!walks && _down) Input::Feed({0, Touch::ePhase::Up, kThumb});
        _down = walks;
    }

private:
    static constexpr Vec2 kThumb{360, 300};

    PlayerActor& _hero;
    bool _down = false;
};

bool AllDead() {
    return BattleInstanceManager::instance().GetLiveMonsterList().empty();
}

}  // namespace

TEST(Fight, ThePlayerOnlyWalksAndFiveMonstersOfThreeKindsAreCleared) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -6});
    Player player(hero);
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
