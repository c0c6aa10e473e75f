#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <vector>

#include "engine/physics/shape.h"

class Collider;

/// Finds the colliders near a place. A fight is flat, so that a grid on the ground is enough. The grid repeats itself:
/// far away places share cells, which costs a comparison and saves all limits.
class ColliderGrid {
public:
    struct Entry {
        Bounds bounds;
        Collider* collider;  // null: a free place
        mutable unsigned visit;
        int cells[4];  // least and most x, least and most z
        Shape shape;
    };

    ColliderGrid();
    int Add(Collider& collider, const Shape& shape);
    void Move(int place, const Shape& shape);
    void Remove(int place);
    const Entry& operator[](int place) const { return _entries[std::size_t(place)]; }

    template <class F>
    void ForEach(F use) const {
        for (const Entry& entry : _entries)
            if (entry.collider) use(entry);
    }
    /// Visits every collider whose bounds meet these.
    template <class F>
    void Near(const Bounds& bounds, F visit) const {
        ++_visit;
        for (const int place : _large) Visit(place, bounds, visit);
        const int left = CellOf(bounds.min.x), right = std::min(CellOf(bounds.max.x), left + kCells - 1);
        VisitCells(left, right, CellOf(bounds.min.z), CellOf(bounds.max.z), bounds, visit);
    }

    /// Visits those whose bounds come near a ball on its way.
    template <class F>
    void Along(const Vec3& from, const Vec3& way, float radius, F visit) const {
        const Vec3 to = from + way;
        const Bounds bounds = Bounds{glm::min(from, to), glm::max(from, to)}.Grown(radius);
        const int left = CellOf(bounds.min.x), right = CellOf(bounds.max.x);
        if (right - left < 2 || right - left >= kCells || std::fabs(way.x) < 0.01f) return Near(bounds, visit);
        ++_visit;
        for (const int place : _large) Visit(place, bounds, visit);
        // Column by column, each as far as the way crosses it.
        for (int x = left; x <= right; ++x) {
            const float enter = std::clamp((float(x) * kCellSize - radius - from.x) / way.x, 0.f, 1.f);
            const float leave = std::clamp((float(x + 1) * kCellSize + radius - from.x) / way.x, 0.f, 1.f);
            const float a = from.z + way.z * enter, b = from.z + way.z * leave;
            VisitCells(x, x, CellOf(std::min(a, b) - radius), CellOf(std::max(a, b) + radius), bounds, visit);
        }
    }

private:
    static constexpr int kCells = 32;  // each way
    static constexpr float kCellSize = 2;
    static constexpr int kMostCells = 64;  // what covers more is looked at by every search

    static constexpr float kFarthest = 1e6f;  // cells; farther away, and without a number, is as far

    static int CellOf(float at) {
        const float cells = std::min(kFarthest, std::max(-kFarthest, at * (1 / kCellSize)));
        const int whole = int(cells);
        return whole - (cells < float(whole));  // rounds down, without a call
    }
    std::vector<int>& CellAt(int x, int z) { return _cells[(x & (kCells - 1)) * kCells + (z & (kCells - 1))]; }
    const std::vector<int>& CellAt(int x, int z) const { return const_cast<ColliderGrid*>(this)->CellAt(x, z); }
    template <class F>
    void ForEachList(const Entry& entry, F use) {
        const auto& c = entry.cells;
        const auto cells = std::int64_t(c[1] - c[0] + 1) * (c[3] - c[2] + 1);
        if (cells > kMostCells) return use(_large);
        for (int x = c[0]; x <= c[1]; ++x)
            for (int z = c[2]; z <= c[3]; ++z) use(CellAt(x, z));
    }
    void Place(int place, const Shape& shape);

    template <class F>
    void VisitCells(int left, int right, int near, int far, const Bounds& bounds, F& visit) const {
        far = std::min(far, near + kCells - 1);
        for (int x = left; x <= right; ++x)
            for (int z = near; z <= far; ++z)
                for (const int place : CellAt(x, z)) Visit(place, bounds, visit);
    }
    template <class F>
    void Visit(int place, const Bounds& bounds, F& visit) const {
        const Entry& entry = _entries[std::size_t(place)];
        if (!entry.bounds.Intersects(bounds) || entry.visit == _visit) return;
        entry.visit = _visit;
        visit(entry);
    }

    std::vector<Entry> _entries;
    std::vector<int> _free;
    std::vector<int> _large;
    std::vector<int> _cells[kCells * kCells];
    mutable unsigned _visit = 0;
};
