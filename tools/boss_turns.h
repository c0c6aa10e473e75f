/*
 * Keeps, in the order in which they are noted, the moments at which a boss began something that
 * strikes, and prints them in one line that marks what came again too soon.
 */
#pragma once
#include <algorithm>
#include <cstdio>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/animation/animator.h"
#include "game/attacks/effect_signals.h"
#include "game/attacks/hit_signals.h"

/// What a boss did when: a fight in which the same comes again and again seems longer than it is.
class BossTurns {
public:
    void Note(float seconds, const AnimatorState& deed) {
        const bool strikes = std::ranges::any_of(deed.behaviours, [](const StateBehaviourRecipe& behaviour) {
            return dynamic_cast<const MeHitObjectSignal*>(behaviour.original.get()) ||
                   dynamic_cast<const MeAttackIndicatorSignal*>(behaviour.original.get());
        });
        if (strikes || deed.name == "Rouse") _turns.emplace_back(seconds, deed.name);
    }

    void Print() const {
        constexpr float kSoon = 10;                         // seconds
        std::map<std::string, std::pair<int, float>> seen;  // how often, and when last
        int soon = 0, most = 0;
        std::string mostly;
        std::printf("  turns");
        for (const auto& [seconds, name] : _turns) {
            // A name not seen yet starts with zero times, so its first turn never counts as soon.
            // Noted at 3, 9 and 25 seconds, the second gets a "!" because 6 is less than 10, and
            // the third none after 16.
            auto& [times, last] = seen[name];
            const bool isSoon = times > 0 && seconds - last < kSoon;
            std::printf(" %.0f %s%s", seconds, name.c_str(), isSoon ? "!" : "");
            soon += isSoon;
            last = seconds;
            // On a tie the name that got there first stays.
            if (++times > most) most = times, mostly = name;
        }
        std::printf(", %d of %d soon again, %s %d times", soon, int(_turns.size()), mostly.c_str(), most);
    }

private:
    std::vector<std::pair<float, std::string>> _turns;
};
