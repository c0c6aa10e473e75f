#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class MeshRenderer;

/// Gives the model of a tool the metal of its grade, so that all grades of a kind share one model.
class EquipMetal final : public Component {
public:
    /// Colours that those of the model are multiplied with.
    struct GradeLook {
        static void Describe(Fields& fields);

        Color metal, trim;
        bool gem = false;
    };
    static void Describe(Fields& fields);

    int grade = 0;
    std::vector<GradeLook> gradeLookList;
    std::vector<Ref<MeshRenderer>> metalRendererList;
    std::vector<Ref<MeshRenderer>> trimRendererList;
    Ref<SceneObject> gemObject;

    void OnCreated() override;
};
