/*
 * Names the three orders for tools in the sequence of eSortType, whose Amount equals their count,
 * 3.
 */
#pragma once
#include "game/showcase/sort_button.h"

/// Sorts tools.
class EquipSortButton final : public SortButton {
public:
    enum eSortType { Grade, Attack, Enhance, Amount };

protected:
    std::vector<std::string> GetSortNames() const override {
        return {"GameUI_OrderByGrade", "GameUI_OrderByAttack", "GameUI_OrderByEnhance"};
    }
};
