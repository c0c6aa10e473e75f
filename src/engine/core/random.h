#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string>

#include "engine/core/math.h"

/// Random numbers whose row is the same on every machine. What happens in the game is drawn from `Random::global()`,
/// what only looks different from `Random::looks()`, so that a picture never changes a fight. Rules that must come out
/// alike each day have a generator with their own seed.
class Random {
public:
    explicit Random(std::uint64_t seed = 1) { SetSeed(seed); }
    static Random& global();
    static Random& looks();

    void SetSeed(std::uint64_t seed);
    /// The whole state as text, to go on from later.
    std::string State() const;
    /// False, and nothing changed, when the text is no state.
    bool SetState(const std::string& state);

    /// 0 to 1, both included.
    float Value();
    /// Both ends included. Ends in the wrong order are taken as they are meant.
    float Range(float from, float to);
    /// from to to - 1; from when there is nothing between.
    int Below(int from, int to);
    /// from to to, both included.
    int Between(int from, int to);
    bool Chance(float chance) { return Value() < chance || chance >= 1; }

    Vec2 InsideCircle();
    Vec2 OnCircle();
    Vec3 OnSphere();

    template <class T>
    void Shuffle(std::span<T> items) {
        for (int i = int(items.size()) - 1; i > 0; --i) std::swap(items[i], items[Between(0, i)]);
    }

private:
    std::uint64_t Next();

    std::array<std::uint64_t, 2> _state;
};
