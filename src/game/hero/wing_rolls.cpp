/*
 * Draws random wing looks and powers by the weights in the tables; nothing is kept between calls.
 */
#include "game/hero/wing_rolls.h"

#include "engine/core/weighted_draw.h"
#include "game/basics/table_data_manager.h"

int GetWingLookId(int exceptLookId) {
    WeightedDraw<int> looks;
    for (const WingLookTableData& row : TableDataManager::instance().wingLookTable.dataArray)
        if (row.wingLookId != exceptLookId) looks.Add(row.wingLookId, row.weight);
    const int* look = looks.Draw();
    return look ? *look : 0;
}

std::array<int, 4> GetWingPowerId() {
    std::array<int, 4> grades{};
    // Each round offers only types still at grade 0, so no type is graded twice: after {0,0,0,2},
    // rows of type 3 are left out.
    for (int left = Random::global().Between(1, int(grades.size())); left > 0; --left) {
        WeightedDraw<const WingPowerTableData*> powers;
        for (const WingPowerTableData& row : TableDataManager::instance().wingPowerTable.dataArray)
            if (row.wingType >= 0 && row.wingType < int(grades.size()) && grades[std::size_t(row.wingType)] == 0)
                powers.Add(&row, row.weight);
        // With no row left to draw, the round leaves the grades as they are.
        if (const auto* drawn = powers.Draw()) grades[std::size_t((*drawn)->wingType)] = (*drawn)->grade;
    }
    return grades;
}
