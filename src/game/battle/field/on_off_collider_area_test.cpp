/*
 * The lamp is tried in a small battle scene by moving the hero in and out of it and letting time
 * pass. Whether a monster is lit is read from its collider, which is enabled only while it can be
 * touched. The waiting times follow from 10 seconds of light and 3 of rest.
 */
#include "game/battle/field/on_off_collider_area.h"

#include <algorithm>

#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/physics/collider.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/gauges/floating_damage_text.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

/// Who hides in the dark can be touched only while the lamp burns, also when he comes later.
TEST(OnOffColliderArea, ShowsWhoHidesForAWhile) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -4});
    hero.playerAI->SetEnabled(false);  // he only looks
    const MonsterActor& monster = scene.AddMonster("DimKettlecrab", {9, 0, 9});
    const Ref<SceneObject> beacon = Instantiate(LoadNow("BeaconSpawn"), Vec3(0), kNoRotation);
    // He goes out again so that staying inside cannot relight the lamp unasked. His health is
    // filled because the monster is free to strike him during the long waits.
    const auto stepIn = [&] {
        hero.actorStatus->SetHpRatio(1);
        hero.transform().SetPosition(Vec3(0));
        scene.Frames(3);
        hero.transform().SetPosition({0, 0, -4});
        scene.Frames(3);
    };
    scene.Frames(3);
    EXPECT_FALSE(monster.GetCollider()->enabled());
    stepIn();
    EXPECT_TRUE(monster.GetCollider()->enabled());
    scene.Run(5);
    // It comes when about half the light is gone, and so was not there when the lamp was lit.
    const MonsterActor& late = scene.AddMonster("DimKettlecrab", {-9, 0, 9});
    scene.Frames(3);
    EXPECT_TRUE(late.GetCollider()->enabled());
    // Together with the 5 seconds before, this is just past 10. The latecomer must go dark with
    // the lamp and not 10 seconds after its own arrival.
    scene.Run(5.2f);
    EXPECT_FALSE(monster.GetCollider()->enabled());
    EXPECT_FALSE(late.GetCollider()->enabled());
    stepIn();
    EXPECT_FALSE(monster.GetCollider()->enabled()) << "it needs a moment";
    // The rest began before the last step in, so 3 more seconds surely see it over.
    scene.Run(3);
    stepIn();
    EXPECT_TRUE(monster.GetCollider()->enabled());

    // The next map has it again, and it burns no more.
    beacon->SetActive(false);
    // Longer than the light lasts, so what the monster was given before the lamp went off has run
    // out.
    scene.Run(10.2f);
    EXPECT_FALSE(monster.GetCollider()->enabled());
    beacon->SetActive(true);
    scene.Frames(3);
    // No rest is waited for here: switching the lamp off has cleared it.
    stepIn();
    EXPECT_TRUE(monster.GetCollider()->enabled());
}

/// For half a minute a player struck at somebody in the dark, and nothing told him that it was in vain.
TEST(OnOffColliderArea, SaysOfBlowsThatTheyAreInVainAndShowsTheLamp) {
    BattleScene scene;
    scene.AddHero("Actor0201", {4, 0, 4});
    // It stands still two units before the hero, whose own AI stays on and does the striking.
    scene.AddMonster("DimKettlecrab", {4, 0, 6}).EnableAI(false);
    const Ref<SceneObject> beacon = Instantiate(LoadNow("Beacon"), Vec3(0), kNoRotation);
    const SceneObject& mark = *beacon->Need<OnOffColliderArea>().soughtObject;
    const std::function<bool()> isSaid = [] {
        return std::ranges::any_of(FloatingDamageTextRootCanvas::instance().object().children(), [](const auto* word) {
            // Words that are switched off do not count, whatever text they hold.
            return word->activeSelf() &&
                   word->template Need<FloatingDamageText>().damageText->text == GetString("GameUI_Invincible");
        });
    };
    EXPECT_TRUE(scene.RunUntil(isSaid, 3));
    EXPECT_TRUE(mark.activeInHierarchy());
    // The middle of the lamp: once it burns nobody is sought, so the mark must go.
    BattleInstanceManager::instance().playerActor->transform().SetPosition(Vec3(0));
    scene.Frames(3);
    EXPECT_FALSE(mark.activeInHierarchy()) << "it burns";
}
