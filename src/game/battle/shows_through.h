#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

class Actor;
class MeshRenderer;

/// Nobody loses sight of his hero: he stands before all flashes and smoke, and shows through whoever and whatever hides
/// him from the camera, paler there, so that one sees who of them stands behind.
class ShowsThrough final : public Component {
public:
    /// Whether somebody is seen through where he stands before a hero. Of small ones too little would be left.
    static void Open(const SceneObject& cover, bool opens);

    /// He stands before him, and his feet are hard to find.
    bool IsBehindBoss() const;

    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    bool IsHidden();
    Vec3 FindMiddle();

    Ref<SceneObject> _torso;
    std::vector<Ref<MeshRenderer>> _parts;
    Ref<Actor> _cover;
    bool _hidden = false;
};
