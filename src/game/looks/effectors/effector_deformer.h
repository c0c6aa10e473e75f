#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class EffectorVal;

/// Changes each child of its object by how near an effector is. Children that come later are left alone.
class EffectorDeformer : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> Effector;
    float rangeSmallest = 0;  ///< up to there the effect is at its strongest

    void SetEffector(const Ref<SceneObject>& effectorObject);
    const Ref<EffectorVal>& cachedEffector() const { return _theEffector; }

    void OnStart() override;
    void OnPhysicsStep() override;

protected:
    explicit EffectorDeformer(bool settles) : _settles(settles) {}

    struct Child {
        Ref<SceneObject> object;
        Vec3 position;
        Vec3 scale;
    };
    /// One step of the way: to its place under an effect of that strength, or back to rest.
    virtual void Move(const Child& child, bool affected, float strength, float recovery) = 0;

private:
    static constexpr float kSettleSpeed = 50;

    std::vector<Child> _children;
    Ref<EffectorVal> _theEffector;
    bool _settles;  // in the first step what is out of reach takes its place almost at once
};

/// Scales them.
class ObjectScaleEffectorDeformer final : public EffectorDeformer {
public:
    ObjectScaleEffectorDeformer() : EffectorDeformer(true) {}
    static void Describe(Fields& fields);

    float ScaleX = 0, ScaleY = 1, ScaleZ = 0;
    bool UseAsMultiplier = false;

private:
    void Move(const Child& child, bool affected, float strength, float recovery) override;
};

/// Moves them.
class ObjectTransformEffectorDeformer final : public EffectorDeformer {
public:
    ObjectTransformEffectorDeformer() : EffectorDeformer(false) {}
    static void Describe(Fields& fields);

    float TranslateX = 0, TranslateY = 1, TranslateZ = 0;

private:
    void Move(const Child& child, bool affected, float strength, float recovery) override;
};
