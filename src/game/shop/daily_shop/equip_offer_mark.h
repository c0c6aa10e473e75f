#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/showcase/hero_score.h"

class EquipGradeMark;
class Text;
struct EquipTableData;

/// How good a tool on a shelf is: its metal and stars, and what it does in a fight.
class EquipOfferMark final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<EquipGradeMark> gradeMark;
    Ref<Text> wayText;  ///< in which it fights along

    /// Answers what it usually makes of whoever leads, with powers like those of the one in use.
    HeroGrowth Show(const EquipTableData& row);
    void Hide();
};
