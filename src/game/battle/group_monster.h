#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class MonsterActor;

/// Several monsters that come, and go back to their pool, together. They can share one supply of health.
class GroupMonster final : public Component {
public:
    static void Describe(Fields& fields);

    bool shareCurrentHp = false;
    float shareCurrentHpInterval = 0;  // seconds between two levellings; 0: never

    std::vector<Ref<MonsterActor>> listMonsterActor;

    void InitializeGroup();
    void ReinitializeGroup();
    void InitializeCommon() { _shareCurrentHpRemainTime = shareCurrentHpInterval; }
    /// A member was switched off; the group follows when it was the last.
    void CheckAllDisable();
    /// No other member that counts is alive. Bosses do not count for the others.
    bool IsLastAliveMonster(const MonsterActor& monsterActor) const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void UpdateShareCurrentHp();

    bool _started = false;
    std::vector<Vec3> _listPosition;
    std::vector<Quat> _listRotation;
    bool _reservedDisable = false;
    float _shareCurrentHpRemainTime = 0;
};
