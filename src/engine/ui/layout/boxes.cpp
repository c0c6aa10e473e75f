/*
 * Sets out children inside a Rect, in one line or in rows of cells, and sizes that Rect to them on
 * request. Both Arrange methods first collect the active children, which also gives them the
 * lengths their LayoutElement asks for. Then they measure, resize the own Rect and place the
 * children last, since places count from its final area. Places run from the upper left corner
 * with y down, and PutAt turns them into the upward y of Rect.
 */
#include "engine/ui/layout/boxes.h"

#include <cmath>
#include <numeric>

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/rect.h"

namespace {

// Goes through Grow, so the edge that the Rect hangs on stays put. The tolerance keeps rounding
// noise from laying out everything below anew each frame.
void SetLength(Rect& rect, int axis, float length) {
    Vec2 size = rect.size();
    if (std::abs(size[axis] - length) <= 0.01f) return;
    size[axis] = length;
    rect.Grow(size);
}

float LengthOfParent(const SceneObject& object, int axis) {
    const Rect* parent = object.parent() ? Rect::Around(*object.parent()) : nullptr;
    return parent ? parent->size()[axis] : 0;
}

// Hands out one shared list that the next call empties, so a caller must be done with it before
// another layout arranges.
std::vector<Rect*>& ActiveChildren(const SceneObject& object) {
    static std::vector<Rect*> s_children;  // its memory is kept from frame to frame
    s_children.clear();
    for (const SceneObject* child : object.children()) {
        Rect* rect = child->activeSelf() ? child->Get<Rect>() : nullptr;
        if (!rect) continue;
        if (const auto* element = child->Get<LayoutElement>()) {
            if (element->ignored) continue;
            // The larger of the two wins; with both at -1 the child keeps its size.
            const float width = std::max(element->minWidth, element->preferredWidth);
            const float height = std::max(element->minHeight, element->preferredHeight);
            if (width >= 0) SetLength(*rect, 0, width);
            if (height >= 0) SetLength(*rect, 1, height);
        }
        s_children.push_back(rect);
    }
    return s_children;
}

// The upper left corner of a child, from that of its parent, x to the right and y down.
void PutAt(Rect& child, const Area& parent, const Vec2& corner) {
    // Areas count from the pivot. With a parent from -50 to 50, a corner at 10 and a child from
    // -20 to 20, x becomes -50 + 10 + 20 = -20, which puts the left edge on -40.
    const Vec2 wanted(parent.min.x + corner.x - child.area().min.x, parent.max.y - corner.y - child.area().max.y);
    const Vec2 now(child.transform().localPosition());
    // Below a hundredth of a unit nobody sees it, and a cell that stays is not drawn anew.
    if (glm::distance(wanted, now) > 0.01f) child.SetAnchoredPosition(child.anchoredPosition() + wanted - now);
}

}  // namespace

void Box::Describe(Fields& fields) {
    fields.Add<&Box::padding, &Box::spacing, &Box::align, &Box::alignAcross, &Box::fit, &Box::fillsList, &Box::share,
               &Box::stretch>();
}

void Box::Arrange() {
    Rect* own = Rect::Around(object());
    if (!own) return;
    const std::vector<Rect*>& children = ActiveChildren(object());
    const int along = axis(), across = 1 - along;
    const Vec2 before(padding.x, padding.y), after(padding.z, padding.w);

    static std::vector<float> s_lengths;
    s_lengths.clear();
    float length = spacing * std::max(float(children.size()) - 1, 0.f), width = 0;
    for (const Rect* child : children) {
        s_lengths.push_back(child->size()[along]);
        length += s_lengths.back();
        width = std::max(width, child->size()[across]);
    }
    if (fit) {
        const float least = fillsList ? LengthOfParent(object(), along) : 0;
        if (!share) SetLength(*own, along, std::max(length + before[along] + after[along], least));
        // Those anchored to both ends have followed, but it is they who say how long this is.
        for (std::size_t i = 0; i < children.size(); ++i) SetLength(*children[i], along, s_lengths[i]);
        if (!stretch) SetLength(*own, across, width + before[across] + after[across]);
    }
    const Vec2 room = own->size() - before - after;
    // Read in the last loop alone, so its value does not matter when there are no children.
    const float each = (room[along] - spacing * float(children.size() - 1)) / float(children.size());
    for (Rect* child : children) {
        const auto* element = child->Get<LayoutElement>();
        if (!element || !element->fill) continue;
        // The first child with `fill` takes what is left, or gives up what is lacking: 50 + 500 -
        // 150 = 400. After that length equals the room, and a second one gets nothing more.
        SetLength(*child, along, child->size()[along] + room[along] - length);
        length = room[along];
    }
    Vec2 at = before;
    // Children that are too long start at the beginning and run over the end, as the leftover is
    // not let below 0.
    if (!share) at[along] += std::max(room[along] - length, 0.f) * align;
    for (Rect* child : children) {
        if (share) SetLength(*child, along, each);
        if (stretch) SetLength(*child, across, room[across]);
        at[across] = before[across] + (room[across] - child->size()[across]) * alignAcross;
        PutAt(*child, own->area(), at);
        at[along] += child->size()[along] + spacing;
    }
}

void Grid::Describe(Fields& fields) {
    fields.Add<&Grid::padding, &Grid::cellSize, &Grid::spacing, &Grid::columns, &Grid::align, &Grid::share, &Grid::fit,
               &Grid::fillsList>();
}

void Grid::Arrange() {
    Rect* own = Rect::Around(object());
    if (!own) return;
    const std::vector<Rect*>& children = ActiveChildren(object());
    const float room = own->width() - padding.x - padding.z;
    float step = cellSize.x + spacing.x;
    // A row of n cells has n - 1 gaps, so one gap is added to the room: 210 wide with cells of 100
    // and gaps of 10 gives 220 / 110 = 2. The 0.01 saves a column from rounding, and the bounds
    // keep the divisor and the count at 1 or more.
    int inRow = columns > 0 ? columns : std::max(1, int((room + spacing.x + 0.01f) / std::max(step, 1.f)));
    if (share && !children.empty()) {
        // Rounds up twice: 6 cells with room for 5 need 2 rows, which makes 3 in a row. A wider
        // step then fills the room.
        const int count = int(children.size()), rows = (count + inRow - 1) / inRow;
        inRow = (count + rows - 1) / rows;
        step = (room + spacing.x) / float(inRow);
    }
    // Reckoned with a full row, so a last row with fewer cells begins at the same left edge.
    const float left = padding.x + (room - float(inRow) * step + spacing.x) * align;
    static std::vector<float> heights;  // its memory is kept from frame to frame
    heights.clear();
    for (std::size_t i = 0; i < children.size(); ++i) {
        if (int(i) % inRow == 0) heights.push_back(0);
        heights.back() = std::max(heights.back(), CellHeight(*children[i]));
    }
    // Counts a gap after each row. The next line takes the last one off, and its bound covers a
    // grid without rows.
    const float length = std::accumulate(heights.begin(), heights.end(), spacing.y * float(heights.size()));
    const float needed = padding.y + padding.w + std::max(length - spacing.y, 0.f);
    // What the parent has over goes above the rows: in 300, one row of 100 without padding starts
    // at 200.
    const float free = fillsList ? std::max(LengthOfParent(object(), 1) - needed, 0.f) : 0;
    if (fit) SetLength(*own, 1, needed + free);
    float top = padding.y + free;
    for (int i = 0; i < int(children.size()); ++i) {
        const int column = i % inRow;
        if (i > 0 && column == 0) top += heights[std::size_t(i / inRow - 1)] + spacing.y;
        SetLength(*children[i], 0, step - spacing.x);
        SetLength(*children[i], 1, heights[std::size_t(i / inRow)]);
        PutAt(*children[i], own->area(), {left + float(column) * step, top});
    }
}

float Grid::CellHeight(const Rect& child) const {
    const auto* element = child.Get<LayoutElement>();
    return element && element->preferredHeight >= 0 ? element->preferredHeight : cellSize.y;
}
