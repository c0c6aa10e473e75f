#pragma once
#include "game/battle/hitobject/hit_parameter.h"

class Actor;
class SceneObject;

/// What is seen of a blow on whom it strikes: a stronger attack has to be seen without a number.
class Impact {
public:
    /// `damage` is what the blow was worth, `left` the health that there was.
    Impact(Actor& struck, const HitParameter& hit, float damage, float left, bool critical);

    /// He flashes and staggers, and the air shows how hard it was.
    void Show() const;
    /// Creatures that fall fly off, the further the stronger the blow, and break if there was strength to spare.
    void ThrowOff() const;

    static void ShowBlink(SceneObject& struck, const HitParameter& hit, float power = 1);

private:
    void ShowBlow() const;
    void ThrowBack() const;
    void StopStriker() const;

    Actor& _struck;
    const HitParameter& _hit;
    float _share;    // of all his health
    float _surplus;  // what would have felled him again, in the same measure
    bool _critical;
    bool _isBoss;
};
