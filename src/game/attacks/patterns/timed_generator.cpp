/*
 * Counts down an interval and calls the pattern's Fire until the count is used up, unless its
 * attacker ends or halts it before.
 */
#include "game/attacks/patterns/timed_generator.h"

#include "engine/core/game_time.h"

void TimedGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&TimedGenerator::interval>();
}

void TimedGenerator::Start() {
    _remainCreateCount = _initializedCreateCount;
    _fired = 0;
    // At 0 the first shot comes with the first update in which time passes.
    _remainIntervalTime = 0;
    if (_remainCreateCount == 0) Finish();
}

void TimedGenerator::OnUpdate() {
    if (!_parentActor) return Finish();
    if (minds() != eMinds::Nothing && CheckChangeState()) return Finish();
    if (minds() == eMinds::Everything) {
        if (moveType == eMoveType::None) {
            if (IsParentDead()) return Finish();
            // Halts the clock too, so no shots pile up during a stun.
            if (IsParentStunned()) return;
        }
        if (UpdateMove()) return Finish();
    }
    if (_remainCreateCount > 0) _remainIntervalTime -= Time::delta();
    if (_remainCreateCount > 0 && _remainIntervalTime < 0) {
        // Added and not set, so the time overshot counts towards the next shot. One update fires
        // once at most; a backlog is worked off in the updates after it.
        _remainIntervalTime += currentInterval();
        _remainCreateCount -= Fire();
        ++_fired;
    }
    // Zero or less, as Fire may use more than was left.
    if (FinishFired() && _remainCreateCount <= 0) Finish();
}
