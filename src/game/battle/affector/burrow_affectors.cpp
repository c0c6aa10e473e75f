/*
 * Puts an actor underground, either for a timed attack phase in a fight or from the start until
 * told otherwise. BurrowAffector runs in steps: Update waits until the digging animation has
 * settled, counts down the attacks below, then waits for the rising animation and finalizes.
 * BurrowOnStartAffector has just a standby flag, which text messages switch. Both split the height
 * between the actor's transform and the animator's local offset, so the two have to change
 * together. The static functions find the affector through the AffectorProcessor and do nothing,
 * or answer false, if there is none.
 */
#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/gauges/die_dissolve.h"

namespace {

void SetHeight(const Actor& actor, float height) {
    const Vec3 position = actor.transform().position();
    actor.transform().SetPosition({position.x, height, position.z});
}

}  // namespace

// ---- Digs in during the fight

void BurrowAffector::Start(const HitParameter& /*hitParameter*/) {
    SetFloating(*_actor, true);
    HoldPose(_row.sValue1);
}

void BurrowAffector::Update() {
    if (!IsOwnerAlive()) return;
    switch (_step) {
        case DiggingIn:
            if (HasAnimatorSettledAt(BurrowAnimationPositionY)) GoBelow();
            break;
        case Below:
            UpdateBurrowAttack();
            break;
        case ComingUp:
            if (HasAnimatorSettledAt(-BurrowAnimationPositionY)) SetFinalized();
            break;
    }
}

/// The animation has moved the model out of the ground, or into it, by that much, and is not just on its way past.
bool BurrowAffector::HasAnimatorSettledAt(float height) {
    const Collider* collider = _actor->GetCollider();
    const float now = _actor->actionController->cachedAnimatorTransform().localPosition().y;
    // The exchange stands first so that every call stores the height, even when a later test
    // fails. Two calls in a row must read exactly the same value. A disabled collider also holds
    // the step back, while an actor without one is not delayed.
    return std::exchange(_lastAnimatorHeight, now) == now && std::abs(now - height) < 0.01f &&
           (!collider || collider->enabled());
}

void BurrowAffector::GoBelow() {
    _step = Below;
    // From here the actor's own height puts it below, so the offset left by the animation is
    // cleared.
    _actor->actionController->cachedAnimatorTransform().SetLocalPosition(Vec3(0));
    const Vec3 ground = Flat(_actor->transform().position());
    SetHeight(*_actor, s_BurrowPositionY);
    _mark = ShowEffect(_row.sValue3, ground, kNoRotation);
    if (_mark) Tween::JumpLocal(_mark, ground, 1, 0.5f);
    _remainAttackCount = _row.iValue2;
    _attackDelayRemainTime = _row.fValue3;
    _damageCountForCancel = 0;
}

// With iValue2 3, fValue3 1, fValue1 2 and fValue4 1.5, attacks come after about 1, 3 and 5
// seconds and the rise starts at about 6.5. Adding the next delay to the remainder, which is zero
// or below, keeps frame overshoot from piling up.
void BurrowAffector::UpdateBurrowAttack() {
    if (_attackDelayRemainTime > 0) {
        _attackDelayRemainTime -= Time::delta();
        if (_attackDelayRemainTime <= 0) {
            CrossFade(sValue4());
            if (--_remainAttackCount > 0)
                _attackDelayRemainTime += _row.fValue1;
            else
                _burrowEndRemainTime = _row.fValue4;
        }
    }
    // Zero means that the end is not being counted down yet, which holds until the last attack has
    // started.
    if (_burrowEndRemainTime <= 0) return;
    _burrowEndRemainTime -= Time::delta();
    if (_burrowEndRemainTime <= 0) ComeUp();
}

void BurrowAffector::ComeUp() {
    _step = ComingUp;
    if (_mark) _mark->SetActive(false);
    _mark = nullptr;
    // The actor stands at this height while the animation lifts the model by the opposite amount,
    // so the model ends at height 0.
    SetHeight(*_actor, BurrowAnimationPositionY);
    CrossFade(_row.sValue2);
}

// Clears offset and height together. After a full rise they cancel out, so the model does not
// jump; after an earlier end this brings it back to the ground.
void BurrowAffector::Undo() {
    if (_mark) _mark->SetActive(false);
    _mark = nullptr;
    _actor->actionController->cachedAnimatorTransform().SetLocalPosition(Vec3(0));
    SetHeight(*_actor, 0);
    SetFloating(*_actor, false);
}

void BurrowAffector::Finish() {
    WakeUp();
    // The same number is the hit count that cancels the burrow, so only a burrow that damage can
    // cut short ends with Invincible.
    if (_row.iValue3 <= 0) return;
    _affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::Invincible, Lasting(1), _actor.Get());
}

// Counts digging in and coming up as well, whereas CheckBurrow is true only in the step below.
bool BurrowAffector::IsDugIn(const AffectorProcessor& affectorProcessor) {
    return affectorProcessor.First<BurrowAffector>() || BurrowOnStartAffector::CheckBurrow(affectorProcessor);
}

bool BurrowAffector::CheckBurrow(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<BurrowAffector>();
    return own && own->_step == Below;
}

bool BurrowAffector::CheckDie(AffectorProcessor& affectorProcessor) {
    auto* own = affectorProcessor.First<BurrowAffector>();
    if (!own || own->_step != Below) return false;
    // The mark is taken out of the affector first, so that a later Undo does not switch it off
    // while it dissolves.
    if (const Ref<SceneObject> mark = std::exchange(own->_mark, nullptr)) {
        DieDissolve::ShowDieDissolve(*mark, false);
        DieAshParticle::ShowParticle(*mark, false, 0.5f);
    }
    own->_actor->object().SetActive(false);
    return true;
}

void BurrowAffector::OnDamage(AffectorProcessor& affectorProcessor) {
    auto* own = affectorProcessor.First<BurrowAffector>();
    if (!own || own->_step != Below || own->_row.iValue3 <= 0) return;
    // Testing for equality triggers this once per stay: with iValue3 3 the third hit counts, and a
    // fourth does not restart the countdown.
    if (++own->_damageCountForCancel != own->_row.iValue3) return;
    own->_attackDelayRemainTime = 0;
    // A tiny positive rest lets the next update run ComeUp by the usual path; zero would read as
    // no countdown. Clearing the attack delay drops the attacks still due.
    own->_burrowEndRemainTime = 0.001f;
}

// ---- Waits below from the beginning

void BurrowOnStartAffector::Start(const HitParameter& /*hitParameter*/) {
    _actor->actionController->animator->SetEnabled(true);
    SetStandby(true);
}

void BurrowOnStartAffector::SetStandby(bool standby) {
    _standby = standby;
    // The model keeps its height, so that its animation shows where it waits.
    _actor->actionController->cachedAnimatorTransform().SetLocalPosition(standby ? Vec3(0, 5, 0) : Vec3(0));
    SetHeight(*_actor, standby ? BurrowAffector::s_BurrowPositionY : 0);
}

void BurrowOnStartAffector::SendInfo(const std::string& arg) {
    if (!IsOwnerAlive()) return;
    if (arg == "burrowOn") SetStandby(true);
    // Without the standby check, a repeated message would reset the height of an actor that is
    // already up.
    if (arg == "burrowOff" && _standby) SetStandby(false);
}

bool BurrowOnStartAffector::CheckBurrow(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<BurrowOnStartAffector>();
    if (!own) return false;
    const Collider* collider = own->_actor->GetCollider();
    // After standby has ended, a disabled collider still counts as burrowed. Without a collider
    // the flag alone decides.
    return own->_standby || (collider && !collider->enabled());
}

void BurrowOnStartAffector::CheckDie(AffectorProcessor& affectorProcessor) {
    if (const auto* own = affectorProcessor.First<BurrowOnStartAffector>())
        own->_actor->actionController->animator->SetEnabled(false);
}

// Start switches the animator on and CheckDie switches it off, so it is enabled again here
// whatever happened between.
void BurrowOnStartAffector::Undo() {
    if (_standby) SetStandby(false);
    _actor->actionController->animator->SetEnabled(true);
}
