#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

class Actor;
class MeshRenderer;

/// Nobody loses sight of his hero: he stands before all flashes and smoke, bosses open before him, and he shows through
/// whoever and whatever else hides him from the camera.
class ShowsThrough final : public Component {
public:
    /// Whether somebody is seen through where he stands before a hero. Of small ones too little would be left.
    static void Open(const SceneObject& cover, bool opens);

    /// Somebody who opens stands before him, and his feet are hard to find.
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
