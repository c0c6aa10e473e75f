/*
 * Keeps the lists of the grid in step with where each collider lies. A place is an index into
 * `_entries` that holds through every Move until Remove, after which Add hands it out again. The
 * cells noted in an entry must match the lists that hold it, since Move and Remove find those
 * lists through them.
 */
#include "engine/physics/collider_grid.h"

ColliderGrid::ColliderGrid() {
    for (auto& cell : _cells) cell.reserve(16);  // so that a fight that moves on allocates nothing
}

int ColliderGrid::Add(Collider& collider, const Shape& shape) {
    if (_free.empty()) {
        _free.push_back(int(_entries.size()));
        _entries.emplace_back();
    }
    const int place = _free.back();
    _free.pop_back();
    _entries[std::size_t(place)].collider = &collider;
    _entries[std::size_t(place)].visit = 0;
    Place(place, shape);
    return place;
}

void ColliderGrid::Place(int place, const Shape& shape) {
    Entry& entry = _entries[std::size_t(place)];
    entry.shape = shape;
    entry.bounds = shape.bounds;
    entry.cells[0] = CellOf(shape.bounds.min.x);
    entry.cells[1] = CellOf(shape.bounds.max.x);
    entry.cells[2] = CellOf(shape.bounds.min.z);
    entry.cells[3] = CellOf(shape.bounds.max.z);
    // An entry 40 cells long wraps round and stands twice in some lists; std::erase later takes
    // out both.
    ForEachList(entry, [&](std::vector<int>& list) { list.push_back(place); });
}

void ColliderGrid::Move(int place, const Shape& shape) {
    Entry& entry = _entries[std::size_t(place)];
    const Bounds& to = shape.bounds;
    // Cells are 2 wide, so going from 0.5 to 1.5 on to 0.9 to 1.9 changes no list.
    if (CellOf(to.min.x) == entry.cells[0] && CellOf(to.max.x) == entry.cells[1] &&
        CellOf(to.min.z) == entry.cells[2] && CellOf(to.max.z) == entry.cells[3]) {
        entry.shape = shape;
        entry.bounds = to;
        return;
    }
    // Has to come before Place, which overwrites the old cells.
    ForEachList(entry, [&](std::vector<int>& list) { std::erase(list, place); });
    Place(place, shape);
}

void ColliderGrid::Remove(int place) {
    Entry& entry = _entries[std::size_t(place)];
    ForEachList(entry, [&](std::vector<int>& list) { std::erase(list, place); });
    entry.collider = nullptr;
    _free.push_back(place);
}
