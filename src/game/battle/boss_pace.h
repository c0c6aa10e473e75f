#pragma once
#include <unordered_map>

#include "engine/core/instances.h"

class MonsterActor;

/// On a road that is not won yet a boss shows what he can do: at once, and again in each five seconds, its last one
/// loses no more than about an eighth of his HP, so that he stands for more than half a minute, and one in the middle a
/// seventh, for half a minute. Skills and tools that make somebody strike harder shorten that by their root, down to
/// twenty seconds. The very first boss would fall to one ultimate.
/// Whoever strikes him, he has some seconds for what is new from two thirds of his HP on, and for his finish.
/// Behind a great blow others still count, so his bar never stands still. Whoever has fallen on that road has seen it:
/// the harder he strikes when he comes back, the more they can lose. On Open Water, too, each level shows: who is ready
/// needs twenty seconds at least, who lacks two levels forty-five, and as soon as a fight drags he can lose ever more.
class BossPace final : public SceneService<BossPace> {
public:
    /// What is left of the damage to him.
    float Soften(float damage, const MonsterActor& boss);

private:
    struct Loss {
        float share = 0;  // of his HP, forgotten bit by bit
        double time = 0;
        std::size_t act = 0;  // of his fight
        double actAt = 0;     // when it began
        float leftThen = 1;
    };
    static float RoomWhileHeShowsMore(const MonsterActor& boss, Loss& lately, double now);

    std::unordered_map<int, Loss> _losses;  // by instance
};
