/*
 * Lays tools out in a scrolled grid with just enough cells for the rows in view. Show takes the
 * items, sets the height of the content and hides the old cells; Arrange, which also runs at each
 * late update, works out the visible range and hands cells to it. Cells are made at the first need
 * and then reused as the list scrolls. The selection is kept apart from the cells, so it survives
 * when a tool scrolls out of sight.
 */
#include "game/equip/equip_grid.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/scene.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/scroll_view.h"
#include "game/account/time_space_data.h"

void EquipGrid::Describe(Fields& fields) {
    fields.Add<&EquipGrid::contentItemPrefab, &EquipGrid::cellStep, &EquipGrid::padding, &EquipGrid::marksNew>();
}

void EquipGrid::Show(std::vector<EquipDataPtr> items, bool fromStart) {
    _items = std::move(items);
    // A tool that has left the list can't stay chosen.
    std::erase_if(_selected, [this](const EquipDataPtr& item) {
        return std::find(_items.begin(), _items.end(), item) == _items.end();
    });
    // The same place may now hold another tool. Hidden cells have no place, so Arrange fills them
    // anew.
    for (Cell& cell : _cells) HideCell(cell);
    CountColumns();
    ScrollView& view = Need<ScrollView>();
    // Rounds up: 11 items in 5 columns give (11 + 4) / 5 = 3 rows.
    const int rows = (int(_items.size()) + _columns - 1) / _columns;
    view.content->SetHeight(2 * padding.y + float(rows) * cellStep.y);
    fromStart ? view.ScrollToStart() : view.SetOffset(view.offset());
    if (object().activeInHierarchy()) Arrange();
}

void EquipGrid::CountColumns() {
    // At least one, as the rows are found by dividing by it. A width of 560 with a step of 108
    // gives 5.
    const int columns = std::max(int(Need<Rect>().width() / cellStep.x), 1);
    if (std::exchange(_columns, columns) == columns) return;
    // The number of cells is a multiple of the columns, so a new width makes them useless; CellFor
    // builds others.
    for (const Cell& old : _cells) Destroy(&old.item->object());
    _cells.clear();
}

void EquipGrid::HideCell(Cell& cell) {
    cell.shown = -1;
    cell.item->object().SetActive(false);
}

void EquipGrid::Arrange() {
    const ScrollView& view = Need<ScrollView>();
    const float top = view.offset().y - padding.y, height = Need<Rect>().height();
    const int count = int(_items.size());
    // With a step of 108, 5 columns and top at 216, the first item is 2 * 5 = 10. For a height of
    // 400 the end is ceil(616 / 108) * 5 = 30, or the number of items if that is less.
    const int first = std::clamp(int(std::floor(top / cellStep.y)) * _columns, 0, count);
    const int end = std::clamp(int(std::ceil((top + height) / cellStep.y)) * _columns, first, count);
    for (int i = first; i < end; ++i)
        if (Cell& cell = CellFor(i); cell.shown != i) ShowItem(cell, i);
    // Comes after the loop above, so that a cell which has just been given a new item isn't hidden
    // first.
    for (Cell& cell : _cells)
        if (cell.shown >= 0 && (cell.shown < first || cell.shown >= end)) HideCell(cell);
}

EquipGrid::Cell& EquipGrid::CellFor(int index) {
    if (_cells.empty()) {
        // One row more than fits, since two of them can be cut.
        const int rows = int(Need<Rect>().height() / cellStep.y) + 2;
        const ScrollView& view = Need<ScrollView>();
        for (int i = 0; i < rows * _columns; ++i) {
            const Ref<SceneObject> cell = Instantiate(contentItemPrefab, &view.content->object());
            cell->SetActive(false);
            cell->Need<Rect>().SetAnchors({0, 1}, {0, 1});
            _cells.push_back({Ref<EquipCanvasListItem>(cell->Get<EquipCanvasListItem>())});
        }
    }
    // The visible range is never longer than the number of cells, so no two items in view share
    // one.
    return _cells[std::size_t(index) % _cells.size()];
}

void EquipGrid::ShowItem(Cell& cell, int index) {
    cell.shown = index;
    const EquipDataPtr& item = _items[std::size_t(index)];
    const int row = index / _columns;
    const Vec2 place = padding + Vec2(float(index % _columns), float(row)) * cellStep;
    Rect& rect = *cell.item->Get<Rect>();
    // The place is that of the upper left corner, with y running down, hence the minus and the
    // half sizes. Item 7 in 5 columns is in row 1, column 2, and with the default step and padding
    // its corner is at 224, 116.
    rect.SetAnchoredPosition({place.x + rect.width() / 2, -place.y - rect.height() / 2});
    cell.item->object().SetActive(true);
    cell.item->Initialize(item, clickAction);
    cell.item->ShowAlarm(marksNew && item->newEquip);
    cell.item->ShowSelectObject(IsSelected(item));
    cell.item->equippedText->SetActive(showEquipped && TimeSpaceData::instance().IsEquipped(*item));
}

bool EquipGrid::IsSelected(const EquipDataPtr& item) const {
    return std::find(_selected.begin(), _selected.end(), item) != _selected.end();
}

void EquipGrid::Select(std::vector<EquipDataPtr> selected) {
    _selected = std::move(selected);
    for (const Cell& cell : _cells)
        if (cell.shown >= 0) cell.item->ShowSelectObject(IsSelected(cell.item->equipData));
}

void EquipGrid::RefreshStatus() {
    for (const Cell& cell : _cells)
        if (cell.shown >= 0) cell.item->RefreshStatus();
}
