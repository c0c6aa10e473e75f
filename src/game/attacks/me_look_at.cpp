/*
 * Turns an actor, or one bone of its model, towards a point for as long as a span lasts. The start
 * of the span finds the actor and the bone and settles what is drawn or chosen once: the angle of
 * error, the random place and the monster with the most HP. Each later call asks FindPoint for the
 * point of that moment and turns some or all of the way to it; without a point the rotation is
 * left alone.
 */
#include "game/attacks/me_look_at.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/navigation/navigation.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/hitobject/nav_position.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

// The search starts from 0 HP and wants strictly more, so a monster without HP is not chosen and
// among equals the first in the list stays. The result is null if none qualifies.
MonsterActor* FindHighestMonster() {
    MonsterActor* highest = nullptr;
    float highestHp = 0;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster || !monster->countsAsEnemy()) continue;
        if (monster->actorStatus->GetHP() <= highestHp) continue;
        highestHp = monster->actorStatus->GetHP();
        highest = monster.Get();
    }
    return highest;
}

}  // namespace

void MeLookAt::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeLookAt::lookAtTarget, &MeLookAt::lookAtRandom, &MeLookAt::lookAtWorldPosition,
               &MeLookAt::lookAtHighestMonster, &MeLookAt::leftRightRandomAngle, &MeLookAt::lootAtTargetOffsetAngle,
               &MeLookAt::desireDistance, &MeLookAt::minimumDistance, &MeLookAt::worldPosition, &MeLookAt::lerpPower,
               &MeLookAt::boneName>();
}

void MeLookAt::OnRangeSignalStart(Animator& animator, const AnimatorStateInfo&) {
    if (!_actor) _actor = FindActor(animator);
    if (!_actor) return;
    if (!boneName.empty() && !_boneTransform)
        _boneTransform = animator.object().GetOrAdd<DummyFinder>()->FindTransform(boneName).object();
    // Drawn here and not while turning, since a new angle in each frame would make the actor
    // tremble.
    _randomAngle = Random::global().Range(-leftRightRandomAngle, leftRightRandomAngle);
    if (lookAtRandom) _randomPosition = GetRandomPosition();
    if (lookAtHighestMonster) _highestMonsterActor = FindHighestMonster();
}

void MeLookAt::OnRangeSignal(Animator&, const AnimatorStateInfo&) {
    Vec3 point;
    if (!_actor || !FindPoint(point)) return;
    Transform& turned = _boneTransform ? _boneTransform->transform : _actor->transform();
    const Vec3 forward = Flat(point - turned.position());
    // Right above or below the point there is no direction to turn to, so the rotation stays as it
    // is.
    if (forward == Vec3(0)) return;
    // The drawn error counts only when looking at the target: with a draw of -8 and an offset of 5
    // the yaw is -3, otherwise it is 5.
    const float yaw = (lookAtTarget ? _randomAngle : 0) + lootAtTargetOffsetAngle;
    const Quat rotation = LookRotation(AngleAxis(yaw, kUp) * forward);
    // Below 60 it covers a share of the remaining turn: a lerpPower of 30 in a frame of 1/60 s
    // gives 0.5, half of what is left.
    turned.SetRotation(lerpPower >= 60 ? rotation : Slerp(turned.rotation(), rotation, lerpPower * Time::delta()));
}

// Returns false when there is nothing to look at, and the caller must then not use the point. With
// lookAtTarget set, a missing target ends it even if another source is chosen as well.
bool MeLookAt::FindPoint(Vec3& point) const {
    if (lookAtTarget && _actor->targetingProcessor->GetTargetCount() == 0) return false;
    if (lookAtHighestMonster) {
        // The monster is not replaced during the span: once it has died, the actor keeps the
        // direction it had.
        if (!_highestMonsterActor || _highestMonsterActor->actorStatus->IsDie()) return false;
        point = _highestMonsterActor->transform().position();
        return true;
    }
    if (lookAtWorldPosition)
        point = worldPosition;
    else if (lookAtRandom)
        point = _randomPosition;
    else if (lookAtTarget)
        point = _actor->targetingProcessor->GetTargetPosition();
    return lookAtTarget || lookAtRandom || lookAtWorldPosition;
}

Vec3 MeLookAt::GetRandomPosition() const {
    const Vec3 position = _actor->transform().position();
    const int agentTypeID = GetAgentTypeID(*_actor);
    Vec3 candidate, found;
    for (int i = 0; i <= 400; ++i) {
        const Vec2 direction = Random::global().OnCircle() * desireDistance;
        candidate = Flat(position + Vec3(direction.x, 0, direction.y));
        if (BattleManager::IsNodeWar()) return candidate;
        // The search widens as tries fail: tries 0 to 20 look within 1 of the candidate, 21 to 41
        // within 2, and the last, 400, within 20.
        const int radius = 1 + i / 21;
        // The distance is measured to the place found, because sampling may have moved it closer
        // to the actor than the candidate was.
        if (Navigation::SamplePosition(candidate, float(radius), agentTypeID, found) &&
            Length(Flat(found - position)) >= minimumDistance)
            return found;
    }
    Log::Error("LookAtSignal RandomPosition Error. Not found valid random position.");
    return candidate;
}
