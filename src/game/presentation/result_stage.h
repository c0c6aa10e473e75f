#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// The place where the character stands after a run, seen by a camera of its own instead of the road.
class ResultStage final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> characterRoot;

    void ShowCharacter(const std::string& actorId);
};
