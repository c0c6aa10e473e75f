#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "game/equip/equip_canvas_list_item.h"

class ScrollView;

/// Tools in rows, within the ScrollView beside it. Only those that are seen have cells, so that a full Loft opens as
/// fast as an empty one.
class EquipGrid final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> contentItemPrefab;
    Vec2 cellStep{108, 108};  // from one cell to the next
    Vec2 padding{8, 8};       // before the first one
    bool marksNew = true;     // not where they are given away

    /// Takes effect with the next Show.
    EquipCanvasListItem::ClickAction clickAction;
    /// Marks what is worn.
    bool showEquipped = false;

    /// `fromStart` leaves the list where it was scrolled to when it is false.
    void Show(std::vector<EquipDataPtr> items, bool fromStart = true);
    const std::vector<EquipDataPtr>& items() const { return _items; }
    /// These are marked as chosen, and no others.
    void Select(std::vector<EquipDataPtr> selected);
    /// The same tools have changed.
    void RefreshStatus();

    void OnEnabled() override { Arrange(); }
    void OnLateUpdate() override { Arrange(); }

private:
    struct Cell {
        Ref<EquipCanvasListItem> item;
        int shown = -1;  // its place among the items
    };

    /// Gives cells to the rows that are seen now.
    void Arrange();
    void CountColumns();
    void ShowItem(Cell& cell, int index);
    static void HideCell(Cell& cell);
    Cell& CellFor(int index);
    bool IsSelected(const EquipDataPtr& item) const;

    std::vector<EquipDataPtr> _items;
    std::vector<EquipDataPtr> _selected;
    int _columns = 1;          // as many as there is room for
    std::vector<Cell> _cells;  // an item has the cell at its place modulo their number
};
