#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class EquipGradeMark;
struct EquipTableData;

/// How good a tool on a shelf is: its stars.
class EquipOfferMark final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<EquipGradeMark> gradeMark;

    /// Answers how much attack it usually brings to whoever leads, with powers like those of the one in use.
    int Show(const EquipTableData& row);
};
