#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class MeshRenderer;

/// Gives the model of a tool the metal of its grade, so that all grades of a kind share one model.
class EquipMetal final : public Component {
public:
    enum class eGrade { Rough, Sound, Fine, Proud, Storied };
    /// Colours that those of the model are multiplied with.
    struct GradeLook {
        static void Describe(Fields& fields);

        Color metal, trim;
        bool gem = false;
    };
    static void Describe(Fields& fields);

    eGrade grade = eGrade::Rough;
    std::vector<GradeLook> gradeLookList;  ///< by eGrade
    std::vector<Ref<MeshRenderer>> metalRendererList;
    std::vector<Ref<MeshRenderer>> trimRendererList;
    Ref<SceneObject> gemObject;

    void OnCreated() override;
};
