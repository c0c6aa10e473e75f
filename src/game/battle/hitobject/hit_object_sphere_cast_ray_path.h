#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Actor;
class BoltRenderer;
class HitObject;
class LineRenderer;

/// The look of a thick ray. It lasts as long as the attacker stays in the animation that has fired it.
class HitObjectSphereCastRayPath final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<BoltRenderer> lightningBoltPathScript;
    Ref<SceneObject> lightningBoltPathEndTransform;

    void InitializeSignal(HitObject& hitObject, Actor& parentActor);
    void SetEndPosition(const Vec3& position);
    /// The attacker does something else now.
    bool CheckChangeState() const;
    /// Ends it and its hit object, after the last bolt has faded.
    void DisableRayPath();

    void OnUpdate() override;

private:
    std::vector<Ref<LineRenderer>> _listLineRenderer;
    bool _collected = false;
    Ref<HitObject> _hitObject;
    Ref<Actor> _parentActor;
    int _fullPathHash = 0;
    float _fadeOutRemainTime = 0;
};
