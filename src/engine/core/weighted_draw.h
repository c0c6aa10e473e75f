#pragma once
#include <algorithm>
#include <utility>
#include <vector>

#include "engine/core/random.h"

/// Draws one of several things, each as often as it weighs in comparison with the others.
template <class T>
class WeightedDraw {
public:
    void Clear() { _entries.clear(); }
    /// What weighs nothing is never drawn.
    void Add(T item, float weight) {
        if (weight > 0) _entries.push_back({std::move(item), sum() + weight});
    }
    bool empty() const { return _entries.empty(); }
    float sum() const { return empty() ? 0 : _entries.back().sum; }

    /// Null when there is nothing to draw; then no random number is used up.
    const T* Draw() const {
        if (empty()) return nullptr;
        const float drawn = Random::global().Range(0, sum());
        const auto found = std::lower_bound(_entries.begin(), _entries.end(), drawn,
                                            [](const Entry& entry, float value) { return entry.sum < value; });
        return &found->item;
    }

private:
    struct Entry {
        T item;
        float sum;  // of the weights up to and with this one
    };
    std::vector<Entry> _entries;
};
