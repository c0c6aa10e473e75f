#include "engine/core/game_time.h"
#include "engine/physics/collider.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/movement_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/team.h"

// Hostile monsters hurt whom they touch, but not more often than once an interval.

void MonsterActor::OnContactStay(std::span<const Contact> contacts) {
    if (!countsAsEnemy() || cachedMonsterTableData().collisionDamageRate == 0) return;
    for (const Contact& contact : contacts) {
        if (!contact.other || contact.other->isTrigger()) continue;
        AffectorProcessor* touched = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(contact.other);
        const Actor* actor = touched ? touched->actor.Get() : nullptr;
        if (!actor || actor->IsMonsterActor() || actor->team->teamId() == Team::DefaultMonster) continue;
        if (touched->IsContinuousAffectorType(eAffectorType::Roll)) continue;
        if (CheckCollisionStayInterval()) ApplyCollisionDamage(*touched);
    }
}

bool MonsterActor::CheckCollisionStayInterval() {
    if (_lastCollisionStayTime == 0) {
        ApplyCollisionStayInterval(0);
        return true;
    }
    if (Time::now() <= _lastCollisionStayTime + _collisionStayInterval) return false;
    _lastCollisionStayTime = Time::now();
    return true;
}

void MonsterActor::ApplyCollisionStayInterval(float overrideDuration) {
    if (_collisionStayInterval == 0)
        _collisionStayInterval =
            BattleInstanceManager::instance().GetCachedGlobalConstantFloat("CollisionDamageInterval");
    _lastCollisionStayTime = Time::now();
    if (overrideDuration != 0) _lastCollisionStayTime += overrideDuration - _collisionStayInterval;
}

void MonsterActor::ApplyCollisionDamage(AffectorProcessor& touched) {
    AffectorValueLevelTableData row;
    row.fValue1 = cachedMonsterTableData().collisionDamageRate;
    eAffectorType type = eAffectorType::CollisionDamage;
    if (const auto* rush = affectorProcessor->First<RushAffector>()) {
        type = eAffectorType::BaseDamage;
        row.fValue1 *= rush->GetCollisionDamageRate();
        row.fValue4 = 1;
    }
    touched.ExecuteAffectorValueWithoutTable(type, row, this);
}
