#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/routine.h"
#include "game/account/equip_data.h"

class EquipGrid;
class EquipListStatusInfo;

/// Lets the player pick tools of a grid: one, or up to twenty. What was touched last is explained for a moment.
class EquipPick final : public Component {
public:
    static constexpr int MAX_SELECT_COUNT = 20;

    static void Describe(Fields& fields);

    Ref<EquipGrid> grid;
    Ref<EquipListStatusInfo> materialSmallStatusInfo;  ///< missing where nobody has to choose with care

    /// Another set was picked.
    Action changed;
    // These may be missing.
    std::function<bool()> isFull;                                ///< whoever takes them wants no more than are picked
    std::function<bool(const EquipDataPtr& equipData)> canPick;  ///< refuses a tool in its own words

    /// Nothing is picked at first.
    void Show(std::vector<EquipDataPtr> items, bool multiSelectMode = true, bool showEquipped = false);
    /// In the order in which they were picked.
    const std::vector<EquipDataPtr>& picked() const { return _picked; }
    bool multiSelectMode() const { return _multiSelectMode; }
    /// "3 / 20"
    std::string GetCountText() const;
    /// In words; as long as nothing is picked, how full the Loft is.
    std::string GetCountOrInventoryText() const;

    /// Picks as many as it may of these grades, from the start of the grid, but none that beats what is in use.
    void OnAutoSelect(const std::vector<int>& listGrade, bool includeEnhanced);
    void Clear();
    /// They do not exist any more.
    void RemoveFromGrid(const std::vector<EquipDataPtr>& items);

    void OnUpdate() override;
    void OnDisabled() override;

private:
    void OnClickListItem(const EquipDataPtr& equipData);
    bool CanPick(const EquipDataPtr& equipData) const;
    bool HasEnough() const;
    void Explain(const EquipDataPtr& equipData);
    void Change();

    bool _multiSelectMode = true;
    std::vector<EquipDataPtr> _picked;
    float _showRemainTime = 0;
};
