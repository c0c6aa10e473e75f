#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class PlayerActor;
class TrailRenderer;

/// What a hero wears once his player has brought him far enough: its children are seen from then on, wherever he is.
class Honour final : public Component {
public:
    static void Describe(Fields& fields);

    int level = 0;    // power level …
    int mastery = 0;  // … and steps of Mastery that it takes

    /// How far he has come, for what grows with him: each level counts, the first ones most, and each step of Mastery.
    static float RankOf(const std::string& actorId);
    /// Until he wears the next one. 0: levels bring him no more.
    static int LevelsToNext(const PlayerActor& hero);

    void OnEnabled() override;
    void OnUpdate() override;

private:
    bool IsEarned() const;
};

/// Hangs on a hero's shots: the further he has come, the larger they are, and the longer and wider their golden trail.
class HonourTrail final : public Component {
public:
    static void Describe(Fields& fields);

    float secondsForEach = 0.025f;
    float widthForEach = 0.04f;
    float sizeForEach = 0.06f;

    void OnEnabled() override;
};
