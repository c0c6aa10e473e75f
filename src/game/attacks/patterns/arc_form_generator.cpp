/*
 * Fires one arc of shots in the first update and, if both a count and a delay are left for it, a
 * second arc later. Start resets the state, and OnUpdate carries it on until Finish.
 */
#include "game/attacks/patterns/arc_form_generator.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/hitobject/hit_object.h"

namespace {
constexpr float kForwardOfCenter = 0.5f;
}  // namespace

void ArcFormGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&ArcFormGenerator::betweenAngle, &ArcFormGenerator::delayedAdditionalCreateCount,
               &ArcFormGenerator::delay>();
}

void ArcFormGenerator::Start() {
    _createdInitialArcForm = false;
    if (_initializedCreateCount == 0) Finish();
}

void ArcFormGenerator::OnUpdate() {
    if (CheckChangeState()) return Finish();
    if (!std::exchange(_createdInitialArcForm, true)) {
        CreateArcForm(_initializedCreateCount);
        _additionalCreateCount = delayedAdditionalCreateCount;
        _remainDelayTime = delay;
        // Gets copies of the two fields, filled just before, and the test for a second arc has to
        // come after it.
        ArcFormHitObjectAffector::GetInfo(*_parentActor->affectorProcessor, _additionalCreateCount, _remainDelayTime);
        if (_additionalCreateCount <= 0 || _remainDelayTime <= 0) Finish();
        return;
    }
    if (IsParentDead()) return Finish();
    // A stun halts the countdown without ending the pattern: 1 s of stun puts the second arc off
    // by 1 s.
    if (IsParentStunned()) return;
    _remainDelayTime -= Time::delta();
    if (_remainDelayTime > 0) return;
    CreateArcForm(_additionalCreateCount);
    Finish();
}

void ArcFormGenerator::CreateArcForm(int count) {
    // Each shot is turned first and moved second, so it starts half a metre out along its own way.
    for (int i = 0; i < count; ++i)
        if (HitObject* shot =
                Generate(transform().position(), Turned(FanAngle(i, count, yaw(), betweenAngle), true), true))
            shot->transform().MoveLocal({0, 0, kForwardOfCenter});
}
