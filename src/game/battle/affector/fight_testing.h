#pragma once
#include "data/stage_rows.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

/// A fight of any characters and monsters of the tables, also of those that have no template yet. Nobody does anything
/// by himself.
class TestFight : public BattleScene {
public:
    using Row = AffectorValueLevelTableData;

    TestFight();

    PlayerActor& AddPlayer(const std::string& actorId = "Actor0201", const std::string& model = "Pell");
    MonsterActor& AddMonster(const std::string& monsterId = "Puddle", const Vec3& position = {0, 0, 5});

    /// Puts an effect on somebody, as level packs do.
    static std::shared_ptr<AffectorBase> Give(Actor& actor, eAffectorType type, const Row& row, bool managed = true);
    /// Brings a status value to that number and HP to its maximum.
    static void SetStatus(Actor& actor, eActorStatus status, float value);
    /// As if its animation said so.
    static void SetState(Actor& actor, eMecanimState state, bool on = true);

    StageTableData stage;  ///< monsters have 1000 HP and 100 attack, times those of their kind

private:
    template <class T>
    T& AddActor(SceneObject& prototype, const std::string& actorId, const std::string& model, const Vec3& position);
};

/// A row that was written in the table: unlike one that was built in code it has an empty last text.
AffectorValueLevelTableData TableRow(float fValue1 = 0, float fValue2 = 0, float fValue3 = 0, float fValue4 = 0);
/// A hit of the given strength; the attacker may be null.
HitParameter HitOf(const Actor* attacker, float attack);
