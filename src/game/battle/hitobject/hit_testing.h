#pragma once
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

/// A hero in the middle of the arena and monsters that stand where they are put; hits are fired without an animation.
class HitScene : public BattleScene {
public:
    HitScene();

    /// It does nothing by itself and does not die.
    MonsterActor& AddTarget(const Vec3& position);
    void AddWall(const Vec3& center, const Vec3& size) const;

    /// Straight ahead; ends with its first contact.
    static std::shared_ptr<MeHitObject> Shot();
    /// Strikes once whoever is in this sector.
    static std::shared_ptr<MeHitObject> Area(float radius, float angle);
    HitObject* Fire(const std::shared_ptr<const MeHitObject>& meHit) { return Fire(meHit, hero); }
    static HitObject* Fire(const std::shared_ptr<const MeHitObject>& meHit, Actor& attacker);

    /// Runs on, and answers in how many frames each of the targets was hurt, in the order in which they were added.
    std::vector<int> Hits(float seconds);
    /// Hit objects that are out.
    static int Live();

    PlayerActor& hero;

private:
    std::vector<MonsterActor*> _targets;
};
