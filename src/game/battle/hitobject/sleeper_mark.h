#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/scene_object.h"

/// What lies under a sleeping target. Whoever has learnt to strike sleepers is told how only when he waits. The fight
/// doesn't: who neither strikes nor goes away soon has awake foes before him.
class SleeperMark final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> help;
    Ref<SceneObject> word;

    void OnCreated() override { _over = word->transform.localPosition(); }
    void OnEnabled() override;
    void OnUpdate() override;

private:
    static void WakeAll();
    void LeaveHeroFree(const Vec3& hero) const;

    float _waited = 0;
    Vec3 _over{0};
};
