#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/scene_object.h"

/// Fills the gap between the owned characters and the others.
class CharacterListCanvasFakeItem final : public Component {
public:
    static void Describe(Fields& fields) { fields.Add<&CharacterListCanvasFakeItem::lineObject>(); }

    Ref<SceneObject> lineObject;

    void Initialize(bool showLine) { lineObject->SetActive(showLine); }
};
