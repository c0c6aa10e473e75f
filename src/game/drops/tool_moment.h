#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

class SoftShape;
struct EquipTableData;

/// A tool that somebody has just won or bought: before all else, large and turning, until it flies to him. It takes no
/// touch, and real time.
class ToolMoment final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> turningObject;
    Ref<SoftShape> light;  ///< of its grade
    float height = 0;      ///< of the picture

    /// Around this pixel. `arrived` follows when it is with its owner.
    static void Show(const EquipTableData& row, const Vec2& pixel, const Ref<SceneObject>& owner, Action arrived = {});

private:
    Routine FlyTo(Ref<SceneObject> owner, Action arrived);

    inline static Ref<SceneObject> s_shown;
};
