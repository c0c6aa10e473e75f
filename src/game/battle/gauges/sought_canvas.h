#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// On the ring of whatever the player has been told to strike or to reach.
class Sought final : public Component {
public:
    static void Describe(Fields&) {}

    void OnEnabled() override;
};

/// As long as nothing of what he seeks is in the picture, an arrow at its edge leads to the nearest.
class SoughtCanvas final : public SceneService<SoughtCanvas> {
public:
    static void Describe(Fields& fields) { fields.Add<&SoughtCanvas::arrow>(); }

    Ref<SceneObject> arrow;

    void Add(const Sought& sought) { _sought.emplace_back(&sought); }

    void OnLateUpdate() override;

private:
    std::vector<Ref<const Sought>> _sought;
};
