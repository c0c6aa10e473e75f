#pragma once
#include "engine/core/component.h"
#include "engine/core/ref.h"

class Fields;

/// The languages that the game has texts for.
class SelectLanguageCanvas final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> buttonObject;
    Ref<SceneObject> gridRootTransform;

    void OnStart() override;
};
