/*
 * Effects that change an actor's numbers for a while. Their settings sit in table rows, and static
 * readers such as GetValue walk an actor's processor and add up what it carries. The others write
 * straight into shared state, such as the time scale or the player AI's range, and Undo takes that
 * back.
 */
#include "game/battle/affector/status_affectors.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/movement/base_character_controller.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/fire_description.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

// ---- One status kind

AffectorValueLevelTableData ChangeActorStatusAffector::Adding(eActorStatus status, float value, float seconds) {
    Row row = Lasting(seconds);
    row.iValue1 = int(status);
    row.fValue2 = value;
    return row;
}

std::shared_ptr<AffectorBase> ChangeActorStatusAffector::Add(Actor& actor, eActorStatus status, float value) {
    return actor.affectorProcessor->ExecuteAffectorValueWithoutTable(kType, Adding(status, value), &actor, true);
}

// Several of the same kind add up: rows of 10 and 15 give 25, none gives 0.
float ChangeActorStatusAffector::GetValue(const AffectorProcessor& affectorProcessor, eActorStatus eType) {
    float value = 0;
    affectorProcessor.ForEach<ChangeActorStatusAffector>([&](const ChangeActorStatusAffector& own) {
        if (own._row.iValue1 == int(eType)) value += own._row.fValue2;
    });
    return value;
}

void ChangeActorStatusAffector::OnDamage(AffectorProcessor& affectorProcessor) {
    affectorProcessor.ForEach<ChangeActorStatusAffector>([](ChangeActorStatusAffector& own) {
        // A count of 0 stops at the first test, so hits never end that one. With 2, the first hit
        // leaves 1 and the second reaches 0 and goes on to the end.
        if (own._onDamageRemainCount <= 0 || --own._onDamageRemainCount > 0) return;
        own.SetFinalized();
        // Called by hand, as SetFinalized alone does not tell ActorStatus that the bonus is gone.
        own.Ended();
    });
}

void ChangeActorStatusAffector::Start(const HitParameter& /*hitParameter*/) {
    _onDamageRemainCount = _row.iValue2;
    ShowStartEffect();
    _actor->actorStatus->OnChangedStatus(eActorStatus(_row.iValue1));
}

void ChangeActorStatusAffector::Renew(const Row& row, const HitParameter& /*hitParameter*/) {
    _onDamageRemainCount = row.iValue2;
    // Renewals in quick succession refill the hits but don't pile up start effects.
    if (Time::now() > _effectShowTime + 0.25) ShowStartEffect();
}

void ChangeActorStatusAffector::ShowStartEffect() {
    _effectShowTime = Time::now();
    ShowEffect(sValue4(), _actor->transform().position(), _actor->transform().rotation(),
               _row.iValue3 == 1 ? &_actor->object() : nullptr);
}

/// Not when somebody else ends it: he is about to put a stronger one in its place, and HP would follow twice.
void ChangeActorStatusAffector::Ended() {
    if (_actor) _actor->actorStatus->OnChangedStatus(eActorStatus(_row.iValue1));
}

// ---- The whole world

void TimeSlowAffector::Start(const HitParameter& /*hitParameter*/) {
    _remainTime = _row.fValue1;
    _slowed = true;
    // Changes the speed of everything, so SetOwnTime must then take the owner out of it.
    Time::SetScale(_row.fValue2);
    SetOwnTime(true);
    StartLoopEffect(_row.sValue3);
}

void TimeSlowAffector::Renew(const Row& row, const HitParameter& /*hitParameter*/) {
    _remainTime = row.fValue1;
}

/// By a pause, which comes very close to 0 for some characters.
bool TimeSlowAffector::IsWorldStopped() const {
    // Strictly less: the affector's own speed, say 0.25, is not a stop, but a pause at 0.000001
    // is.
    return Time::scale() < _row.fValue2;
}

void TimeSlowAffector::Update() {
    if (!_slowed) return SetFinalized();  // its owner was swapped out meanwhile
    if (IsWorldStopped()) return;
    // Real time, since rules() turns the usual timing off. In scaled time 2 seconds at speed 0.25
    // would last 8.
    _remainTime -= Time::unscaledDelta();
    SetAttackTime(true);  // it may have begun only now
    if (_remainTime < 0) SetFinalized();
}

void TimeSlowAffector::Undo() {
    // A second call does nothing, so it can't reset a time scale set by somebody else since.
    if (!std::exchange(_slowed, false)) return;
    // Ending during a pause must not set the world going again.
    if (!IsWorldStopped()) Time::SetScale(1);
    SetOwnTime(false);
}

/// The owner moves, turns and attacks as fast as ever.
void TimeSlowAffector::SetOwnTime(bool on) {
    _actor->actionController->animator->unscaledTime = on;
    if (BaseCharacterController* controller = _actor->baseCharacterController.Get()) {
        // Saved before the next line overwrites it, as this is the only copy to go back to.
        if (on) _angularSpeed = controller->angularSpeed;
        controller->angularSpeed = on ? 7200 : _angularSpeed;
    }
    SetAttackTime(on);
}

void TimeSlowAffector::SetAttackTime(bool on) {
    // The cooltime may not exist yet, hence the null check and the repeated call from Update.
    if (Cooltime* attack = _actor->cooltimeProcessor->GetCooltime("Attack")) attack->useUnscaledTime = on;
}

// ---- The player alone

float DropAdjustAffector::GetValue(const AffectorProcessor& affectorProcessor, eDropAdjustType eType) {
    // Indexed by eDropAdjustType, so both must keep the same order: ItemDropRate is 1 and reads
    // fValue3.
    static constexpr float Row::*kSlots[] = {&Row::fValue2, &Row::fValue3, &Row::fValue4};
    return affectorProcessor.Sum<DropAdjustAffector>(kSlots[eType]);
}

void AddAttackRangeAffector::Start(const HitParameter& /*hitParameter*/) {
    ShowStartEffect();
    Resume();
}

// Also the second half of Start. Coming back after a swap restores loop and range without the
// start effect.
void AddAttackRangeAffector::Resume() {
    StartLoopEffect(_row.sValue3);
    SetRange(_row.fValue2);
}

void AddAttackRangeAffector::Renew(const Row& /*row*/, const HitParameter& /*hitParameter*/) {
    // Hides the earlier start effect, so that two don't overlap.
    if (_startEffect) _startEffect->SetActive(false);
    ShowStartEffect();
}

void AddAttackRangeAffector::Undo() {
    SetRange(0);
}

void AddAttackRangeAffector::SetRange(float range) {
    // The cast is valid only after this check; for other actors the range does nothing.
    if (_actor->IsPlayerActor()) static_cast<PlayerActor&>(*_actor).playerAI->addAttackRange = range;
}

void AddAttackRangeAffector::OnTurnBack(Actor& thrower, Transform& thrown) {
    // Only the first one carried counts. Without one, or without a description for its sValue1,
    // nothing is struck.
    const auto* own = thrower.affectorProcessor->First<AddAttackRangeAffector>();
    const Asset<MeHitObject> meHit = own ? DescriptionOf(own->FindPreloadObject(own->_row.sValue1), thrower) : nullptr;
    if (meHit) HitObject::InitializeHit(thrown, *meHit, thrower, thrown);
}

void AddAttackRangeAffector::ShowStartEffect() {
    _startEffect = ShowEffect(sValue4(), _actor->transform().position(), kNoRotation);
}
