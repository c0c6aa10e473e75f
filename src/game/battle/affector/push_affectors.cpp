// Pushes, drifts, turns and rolls.

#include "engine/core/game_time.h"
#include "engine/core/routine.h"
#include "engine/input/virtual_axes.h"
#include "engine/physics/body.h"
#include "engine/render/scene/camera.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/affector/movement_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/thrown_back.h"

namespace {

// The kinds that iValue1 of a row names by number, 0 to 3, so their order must stay.
enum eForce { AwayFromHit, AwayFromAttacker, OwnAxes, TowardsOthers };
constexpr float kTick = 0.05f;
constexpr float kArmsLength = 1.5f;

void Push(Body& body, int kind, const Vec3& force) {
    if (kind == OwnAxes)
        body.AddLocalImpulse(force);
    else
        body.AddImpulse(force);
}

/// At once, and then as long as the time lasts.
Routine AddForceProcess(Ref<Body> body, int kind, Vec3 force, float remainTime) {
    float tickRemainTime = 0;
    do {
        // The body may be destroyed between two frames.
        if (!body) co_return;
        if (tickRemainTime <= 0) {
            // Adding the tick instead of setting it carries the overrun of a long frame into the
            // next wait. With 0.12 s in all, 0.07 and then 0.02 are left, which is below a tick:
            // two pushes.
            tickRemainTime += kTick;
            Push(*body, kind, force);
            remainTime -= kTick;
        }
        co_await NextFrame();
        tickRemainTime -= Time::delta();
    } while (remainTime >= kTick);
}

/// From a monster to the middle of all others that are so near.
Vec3 WayToOthers(const Actor& owner, float radius) {
    Vec3 sum(0);
    int count = 0;
    for (const Ref<MonsterActor>& other : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!other || other.Get() == &owner || other->actorStatus->IsDie()) continue;
        const Vec3 way = Flat(other->transform().position() - owner.transform().position());
        if (Length(way) > radius) continue;
        sum += way;
        ++count;
    }
    // The mean of the ways: others 4 m to the left and 2 m to the right give 1 m to the left. With
    // nobody near it is zero, and no division takes place.
    return count > 0 ? sum / float(count) : sum;
}

/// Of each of the pushes, so that all of them together lead no further than that.
float ForceOver(const AffectorValueLevelTableData& row, float distance) {
    // Must count as AddForceProcess does: 0.12 s hold floor(2.4) = 2 pushes, and even less than a
    // tick holds one. A way of 3 m then becomes 1.5 m per push, each taken to move the body for
    // one step.
    const float pushes = row.iValue3 == 1 ? std::max(std::floor(row.fValue4 / kTick), 1.f) : 1;
    return std::max(distance, 0.f) / (Time::kStep * pushes);
}

Vec3 ForceOf(const AffectorValueLevelTableData& row, const HitParameter& hitParameter, const Actor& owner) {
    if (row.iValue1 == AwayFromHit) return -hitParameter.contactNormal * row.fValue1;
    if (row.iValue1 == OwnAxes) return {row.fValue2, 0, row.fValue3};
    if (row.iValue1 == TowardsOthers) {
        const Vec3 way = WayToOthers(owner, row.fValue2);
        return Normalize(way) * std::min(row.fValue1, ForceOver(row, Length(way)));  // none goes past them
    }
    const Actor* attacker =
        BattleInstanceManager::instance().FindActorByInstanceId(hitParameter.statusStructForHitObject.actorInstanceId);
    if (row.iValue1 != AwayFromAttacker || !attacker) return Vec3(0);
    const Vec3 way = owner.transform().position() - attacker->transform().position();
    // A monster that is hauled in stays where it can be seen and struck.
    const float most = owner.IsMonsterActor() ? ForceOver(row, Length(way) - kArmsLength) : -row.fValue1;
    // A negative fValue1 hauls in. From 4 m away a monster may come 2.5 m nearer, which limits the
    // pull; within 1.5 m the limit is 0 and nothing pulls. Others are not limited, as -most is
    // then fValue1 itself.
    return Normalize(way) * std::max(row.fValue1, -most);
}

}  // namespace

void SetBodyVelocity(const Actor& actor, const Vec3& velocity) {
    if (Body* body = actor.GetRigidbody()) body->SetVelocity(velocity);
}

float SpeedFactor(const Actor& actor) {
    return 1 + actor.actorStatus->GetValue(eActorStatus::MoveSpeedAddRate);
}

void AddForceAffector::ExecuteAffector(const Row& row, const HitParameter& hitParameter) {
    Body* body = IsOwnerAlive() ? _actor->GetRigidbody() : nullptr;
    if (!body || StandFastAffector::Stands(*_affectorProcessor)) return;
    if (row.iValue2 == 1) body->SetVelocity(Vec3(0));
    if (_actor->IsMonsterActor()) ThrownBack::instance().LeaveAlone(static_cast<MonsterActor&>(*_actor));
    // Reckoned once for the whole series, so later pushes do not follow a change of place; only
    // those along its own axes turn with the body.
    const Vec3 force = ForceOf(row, hitParameter, *_actor);
    if (row.iValue3 == 1)
        Scheduler::Run(AddForceProcess(body, row.iValue1, force, row.fValue4));
    else
        Push(*body, row.iValue1, force);
}

void VelocityAffector::Start(const HitParameter& /*hitParameter*/) {
    _endRemainTime = _row.fValue1;
}

void VelocityAffector::Renew(const Row& row, const HitParameter& hitParameter) {
    _row = row;
    Start(hitParameter);
}

void VelocityAffector::FixedUpdateAffector() {
    // Comes before the clock, so a stun puts the end off, whereas a root lets the time run out
    // while the owner stands.
    if (IsStunned()) return SetBodyVelocity(*_actor, Vec3(0));
    // A time of 0 or less sets no end here.
    if (_endRemainTime > 0) {
        _endRemainTime -= Time::kStep;
        if (_endRemainTime <= 0) return SetFinalized();
    }
    const Body* body = _actor->GetRigidbody();
    if (!body || !body->detectCollisions()) return;  // it jumps, or is away
    const Vec3 velocity = _actor->transform().TransformDirection({_row.fValue2, 0, _row.fValue3});
    SetBodyVelocity(*_actor, IsRooted() ? Vec3(0) : velocity * SpeedFactor(*_actor));
}

void VelocityAffector::Undo() {
    SetBodyVelocity(*_actor, Vec3(0));
}

void RotateAffector::Update() {
    // An fValue2 of 90 over 2 s turns it by 45 a second; a time of 0 would divide by zero.
    if (_row.fValue1 != 0) _actor->transform().TurnLocal(kUp, _row.fValue2 / _row.fValue1 * Time::delta());
}

void RollAffector::Start(const HitParameter& /*hitParameter*/) {
    _moveDirection = _actor->transform().forward();
}

void RollAffector::Update() {
    const Vec3 stick(VirtualAxes::Get("Horizontal"), 0, VirtualAxes::Get("Vertical"));
    const Camera* camera = Camera::main();
    // The stick is read relative to the camera's level heading; when it is at rest, the last
    // direction holds.
    if (camera && SquaredLength(stick) > 0)
        _moveDirection = LookRotation(Flat(camera->transform().forward())) * Normalize(stick);
    _actor->transform().SetForward(_moveDirection);
}

void RollAffector::FixedUpdateAffector() {
    // SpeedFactor is not applied, so a slowed owner rolls at full speed.
    SetBodyVelocity(*_actor, IsStunned() || IsRooted() ? Vec3(0) : _actor->transform().forward() * _row.fValue2);
}

void RollAffector::Undo() {
    SetBodyVelocity(*_actor, Vec3(0));
}
