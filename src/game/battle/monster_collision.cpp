/*
 * Turns a lasting contact into damage in one of two ways. A monster that has a bite, and isn't
 * rushing, shows a warning and strikes once UpdateBite finds the time come; otherwise the touch
 * hurts at once, if the interval has passed. Both ways share the stamp of the last hit and end in
 * ApplyCollisionDamage. UpdateBite has to be called again and again, since a bite once begun waits
 * in _bitten and holds back the next.
 */
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/movement_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/hitobject/me_attack_indicator.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/team.h"
#include "game/looks/wind_up.h"

// Hostile monsters hurt whom they touch, but not more often than once an interval.

void MonsterActor::OnContactStay(std::span<const Contact> contacts) {
    if (!countsAsEnemy() || cachedMonsterTableData().collisionDamageRate == 0) return;
    for (const Contact& contact : contacts) {
        if (!contact.other || contact.other->isTrigger()) continue;
        AffectorProcessor* touched = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(contact.other);
        const Actor* actor = touched ? touched->actor.Get() : nullptr;
        if (!actor || actor->IsMonsterActor() || actor->team->teamId() == Team::DefaultMonster) continue;
        // Left out before the interval is asked, so a roll through the monster doesn't use up its
        // hit.
        if (touched->IsContinuousAffectorType(eAffectorType::Roll)) continue;
        if (bite && !affectorProcessor->IsContinuousAffectorType(eAffectorType::Rush))
            BeginBite(*touched);
        else if (CheckCollisionStayInterval())
            ApplyCollisionDamage(*touched);
    }
}

/// One after the other, so that each bite can be told from the next.
void MonsterActor::BeginBite(AffectorProcessor& touched) {
    const bool isResting =
        _lastCollisionStayTime != 0 && Time::now() <= _lastCollisionStayTime + _collisionStayInterval;
    if (_bitten || isResting || WarnedGround::instance().IsFresh(touched.object().transform.position())) return;
    AttackIndicator* warning = bite->Show(*this);
    if (!warning) return;
    warning->SetLifeTime(bite->overrideLifeTime);
    WindUp::Show(object(), bite->overrideLifeTime);
    _bitten = &touched;
    _bitesAt = Time::now() + bite->overrideLifeTime;
}

void MonsterActor::UpdateBite() {
    if (!_bitten || Time::now() < _bitesAt) return;
    const Ref<AffectorProcessor> bitten = std::exchange(_bitten, nullptr);
    // The rest counts from the strike, even one that misses. With an interval of 2, a warning of 1
    // second shown at 10 strikes at 11, and the next can come after 13.
    ApplyCollisionStayInterval(0);
    const Vec3 way = Flat(bitten->object().transform.position() - transform().position());
    const bool isStopped =
        actorStatus->IsDie() || affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction);
    if (!isStopped && Length(way) < bite->areaRadius) ApplyCollisionDamage(*bitten);
}

bool MonsterActor::HasJustTouched() const {
    constexpr double kGoesBack = 2;  // seconds
    return _lastCollisionStayTime != 0 && Time::now() < _lastCollisionStayTime + kGoesBack;
}

// Asking also stamps the time, so a yes has to be followed by damage. Of several heroes in one
// call the first is hurt, and the others find the interval running.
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
    // The check adds the usual interval to this stamp, so the stamp is shifted to make up for it.
    // At 10, with an interval of 1 and an override of 3, it becomes 12, and touches hurt again
    // after 13.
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
