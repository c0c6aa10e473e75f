/*
 * Counts cold on an actor and turns enough of it into ice. The first application becomes the
 * holder and later ones hand it their rows through Start or Renew, so count, slowness and ice live
 * in one place. Add leads to Freeze, which puts a second affector on the owner to hold it, until
 * Burst, Update or the owner's death ends that. After a thaw the holder stays on and swallows new
 * cold until its time is up.
 */
#include "game/battle/affector/cold_affector.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/monster_actor.h"
#include "game/looks/change_main_color.h"

namespace {

constexpr int kIce = 3;            // applications that make it
constexpr float kSeenFor = 0.15f;  // seconds before it can burst: shots that fly together would hide it
constexpr float kWarmFor = 3;      // seconds, enough to strike back
constexpr float kUsualRadius = 0.45f;
const Color kFrozen{0.55f, 0.85f, 1.25f, 1};

bool IsBoss(const Actor& actor) {
    return actor.IsMonsterActor() && static_cast<const MonsterActor&>(actor).bossMonster;
}

}  // namespace

float ColdAffector::GetSlowness(const AffectorProcessor& affectorProcessor) {
    const ColdAffector* own = affectorProcessor.First<ColdAffector>();
    return own ? own->_slowness : 0;
}

// Relies on the processor already listing this one, so that First finds either an older holder or
// itself. A latecomer finishes with its count still at 0, so its Undo does nothing and the
// holder's colour and speed stay.
void ColdAffector::Start(const HitParameter& hitParameter) {
    if (auto* held = _affectorProcessor->First<ColdAffector>(); held != this) {
        held->Add(_row, hitParameter);
        SetFinalized();
        return;
    }
    StartLoopEffect(_row.sValue3);
    Add(_row, hitParameter);
}

void ColdAffector::Add(const Row& row, const HitParameter& hitParameter) {
    if (_isWarm) return;
    _attackerInstanceId = hitParameter.statusStructForHitObject.actorInstanceId;
    if (isFrozen()) {
        if (row.iValue3 == 1 && Time::now() >= _frozenTime + kSeenFor) Burst();
        return;
    }
    // Set here and not by a renewable rule, since the returns above must leave the time of ice and
    // warmth as it is.
    EndIn(row.fValue1);
    // Capped, so that 2 + 2 still gives exactly 3, which the check for ice below needs.
    _count = std::min(_count + row.iValue1, kIce);
    _slowness = float(_count) * row.fValue2;
    ChangeMainColor::ChangeColor(_actor->object(), Lerp(Color{1, 1, 1, 1}, kFrozen, float(_count) / kIce));
    if (_count == kIce) Freeze(row);
    _actor->actorStatus->OnChangedStatus(eActorStatus::MoveSpeed);
}

void ColdAffector::Freeze(const Row& row) {
    // Outlives the ice: with fValue3 at 2 it thaws after 2 seconds and ends after 5, so a holder
    // is left to be warm.
    EndIn(row.fValue3 + kWarmFor);
    _frozenTime = Time::now();
    _thawTime = _frozenTime + row.fValue3;
    const eAffectorType hold = IsBoss(*_actor) ? eAffectorType::CannotMove : eAffectorType::CannotAction;
    _hold = _affectorProcessor->ExecuteAffectorValueWithoutTable(hold, Lasting(row.fValue3), nullptr, true);
    _ice = ShowFollowingEffect(row.sValue4.value_or(""));
    // An owner of radius 0.9 gets ice of twice the size.
    if (_ice) _ice->transform.SetLocalScale(Vec3(ColliderUtil::GetRadius(_actor->GetCollider()) / kUsualRadius));
}

void ColdAffector::Burst() {
    // Set before the hit, which may kill the owner: Ended would otherwise burst the same ice
    // again.
    _burst = true;
    if (Actor* attacker = BattleInstanceManager::instance().FindActorByInstanceId(_attackerInstanceId)) {
        const bool more = !_row.sValue2.empty() &&
                          DefaultContainerAffector::ContainsValue(*attacker->affectorProcessor, _row.sValue2);
        Row hit;
        hit.sValue1 = more ? _row.sValue2 : _row.sValue1;
        hit.iValue1 = hit.iValue2 = 1;  // also of the dead, and in the name of the attacker
        _affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CreateHitObject, hit, attacker);
    }
    if (IsOwnerAlive()) Thaw();
}

void ColdAffector::Thaw() {
    // Comes before _hold is cleared, because Undo reaches the hold through isFrozen.
    Undo();
    StopLoopEffect();
    _hold = nullptr;
    _isWarm = true;
    EndIn(kWarmFor);
}

void ColdAffector::Update() {
    if (isFrozen() && Time::now() >= _thawTime) Thaw();
}

void ColdAffector::Undo() {
    if (std::exchange(_count, 0) == 0) return;  // another one holds the cold, or all is put right
    _slowness = 0;
    if (_ice) _ice->SetActive(false);
    _ice = nullptr;
    if (isFrozen()) _hold->SetFinalized();
    ChangeMainColor::ResetColor(_actor->object());
    _actor->actorStatus->OnChangedStatus(eActorStatus::MoveSpeed);
}

void ColdAffector::Ended() {
    if (_actor && isFrozen() && !_burst && !IsOwnerAlive()) Burst();
}
