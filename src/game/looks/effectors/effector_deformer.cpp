/*
 * Moves or scales the children of an object by their distance to an effector. OnStart records the
 * rest pose of each child; OnPhysicsStep turns distance into strength and calls Move, which the
 * derived classes fill in. Without an effector that has an EffectorVal the steps do nothing.
 */
#include "game/looks/effectors/effector_deformer.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "game/looks/effectors/effector_val.h"

void EffectorDeformer::Describe(Fields& fields) {
    fields.AddOptional<&EffectorDeformer::Effector>();
    fields.Add<&EffectorDeformer::rangeSmallest>();
}

void EffectorDeformer::SetEffector(const Ref<SceneObject>& effectorObject) {
    Effector = effectorObject;
    _theEffector = Effector ? Effector->Get<EffectorVal>() : nullptr;
}

void EffectorDeformer::OnStart() {
    if (!Effector) Log::Warning("{} has no effector yet: nothing moves it", object().name);
    SetEffector(Effector);
    for (SceneObject* child : object().children())
        _children.push_back({child, child->transform.position(), child->transform.localScale()});
}

void EffectorDeformer::OnPhysicsStep() {
    if (!_theEffector) return;
    const EffectorVal& effector = *_theEffector;
    const Vec3 middle = Effector->transform.position();
    const float reach = effector.EffectorDistance;
    for (const Child& child : _children) {
        if (!child.object) continue;
        // Measured from the rest position: from the current one, a moved child would change its
        // own strength.
        const float distance = Length(child.position - middle);
        // With rangeSmallest 1, reach 3 and distance 2 the place on the curve is 0.5.
        const float place = InverseLerp(rangeSmallest, reach, distance);
        const float strength = effector.FallOffCurve.empty() ? 1 : effector.FallOffCurve.Evaluate(place);
        const bool outside = distance > reach;
        const float speed = outside && _settles ? kSettleSpeed : effector.EffectorRecoverySpeed;
        // Inside the reach a child is affected, outside it goes back to rest; Inverted swaps the
        // two.
        Move(child, outside == effector.Inverted, strength, Clamp01(speed * Time::kStep));
    }
    // Reached only with an effector, so the fast settling waits for the first step that has one.
    _settles = false;
}

void ObjectScaleEffectorDeformer::Describe(Fields& fields) {
    EffectorDeformer::Describe(fields);
    fields.Add<&ObjectScaleEffectorDeformer::ScaleX, &ObjectScaleEffectorDeformer::ScaleY,
               &ObjectScaleEffectorDeformer::ScaleZ, &ObjectScaleEffectorDeformer::UseAsMultiplier>();
}

void ObjectScaleEffectorDeformer::Move(const Child& child, bool affected, float strength, float recovery) {
    const Vec3 amount(ScaleX, ScaleY, ScaleZ);
    Vec3 target = child.scale;
    // Scale 2 on each axis, amount (0, 1, 0) and strength 0.5 give (0, 1, 0) as a multiplier, and
    // (2, 2.5, 2) when added.
    if (affected) target = UseAsMultiplier ? strength * child.scale * amount : child.scale + strength * amount;
    Transform& transform = child.object->transform;
    transform.SetLocalScale(Lerp(transform.localScale(), target, recovery));
}

void ObjectTransformEffectorDeformer::Describe(Fields& fields) {
    EffectorDeformer::Describe(fields);
    fields.Add<&ObjectTransformEffectorDeformer::TranslateX, &ObjectTransformEffectorDeformer::TranslateY,
               &ObjectTransformEffectorDeformer::TranslateZ>();
}

void ObjectTransformEffectorDeformer::Move(const Child& child, bool affected, float strength, float recovery) {
    const Vec3 way = affected ? strength * Vec3(TranslateX, TranslateY, TranslateZ) : Vec3(0);
    Transform& transform = child.object->transform;
    // Starts from the current position but aims from the rest one, so offsets do not add up from
    // step to step.
    transform.SetPosition(Lerp(transform.position(), child.position + way, recovery));
}
