#pragma once
#include "engine/core/component.h"

class Actor;

/// On effects that say what somebody does or bears: it is over when he falls.
class EndsWithOwner final : public Component {
public:
    static void Watch(SceneObject& effect, Actor& owner);

    void OnUpdate() override;

private:
    Ref<Actor> _owner;
};
