#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class EquipGradeMark;
class Text;
struct EquipTableData;

/// How good a tool on a shelf is: its stars, its score, and an arrow where it can be better than the worn one.
class EquipOfferMark final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<EquipGradeMark> gradeMark;
    Ref<Text> scoreText;
    Ref<SceneObject> betterObject;

    /// Answers how much the best roll adds to the score of what is worn; 0 or less adds nothing.
    int Show(const EquipTableData& row);
};
