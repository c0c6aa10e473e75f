#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class MonsterActor;

/// Under a monster whose fall ends a fight: whoever has it within reach strikes it first. The ring goes when it falls.
class WantedMark final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> ring;

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    Ref<MonsterActor> _bearer;
};
