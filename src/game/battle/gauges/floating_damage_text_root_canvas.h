#pragma once
#include <set>
#include <unordered_map>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "game/basics/instance_pool.h"

class Actor;
class FloatingDamageText;

enum class eFloatingDamageType {
    Miss,
    Invincible,
    Headshot,
    Immortal,
    ReduceContinuousDamage,
    DefenseStrongDamage,
    PaybackSp,
    HealSpOnAttack,
    Critical,
};

/// Short words that pop up over actors: a miss, a critical hit. Those that come in quick succession fan out; over foes
/// each makes the one before it go, also that of a foe who stands close, and around the hero there is only one.
class FloatingDamageTextRootCanvas final : public SceneService<FloatingDamageTextRootCanvas> {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> floatingDamageTextPrefabList;
    std::vector<Vec3> positionAnimationTargetList;  // where the words of each template drift to

    void ShowText(eFloatingDamageType floatingDamageType, Actor& actor);
    /// What happens with every other blow is said now and then.
    void ShowRarely(eFloatingDamageType floatingDamageType, Actor& actor);

    /// One of them lies over a small sign at this pixel.
    bool Covers(const Vec2& pixel) const;

    void OnLateUpdate() override;

private:
    struct LastWord {
        double time = 0;
        int index = 0;
        Ref<FloatingDamageText> text;
    };
    LastWord& CountWord(const Actor& actor);
    bool IsWorthSaying(eFloatingDamageType floatingDamageType, const Actor& actor);

    InstancePool _instancePool;
    double _lastRareWord = -1e9;
    std::set<eFloatingDamageType> _saidOfHelp;   // on this walk
    std::unordered_map<int, LastWord> _dicLast;  // by the actor's instance id
};
