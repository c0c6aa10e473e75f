#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class PlayerActor;

/// Which colour a hero is known by: what he earns is dyed in it, or everybody would soon look alike from behind.
class OwnColor final : public Component {
public:
    static void Describe(Fields& fields);

    Color color;
};

/// What is seen of a hero once his player has brought him far enough: its children, from then on and wherever he is. On
/// shots and hits it belongs to whoever fights. Levels with such a look have its name: `HeroUI_Look_10`.
class Honour final : public Component {
public:
    static void Describe(Fields& fields);

    int level = 0;      // power level …
    int mastery = 0;    // … and steps of Mastery that it takes
    std::string knack;  ///< of this run, without which nobody sees it
    std::string bone;   ///< of his model, which carries it in his colour; none: it goes along with him

    /// How far he has come, for what grows with him: each level counts, the first ones most, and each step of Mastery.
    static float RankOf(const std::string& actorId);
    /// The last level up to `level` that brings a look; 0 when none behind `before` does.
    static int FindLook(int before, int level);
    static std::string NameOfLook(int level);

    void OnEnabled() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void Show(const PlayerActor* hero);
    void Dye(const Color& color);

    Ref<PlayerActor> _wearer;
    Ref<OwnColor> _ownColor;
};

/// Hangs on a hero's shots: the further he has come, and the more damage this walk has given him, the larger they are,
/// and the longer and wider their trail. Its colour is that of the best tool. What it carries unfolds on the way, so
/// that it never covers the hero. Foes and warnings stay in sight: of many shots two lead, and the others are small and
/// without trails.
class HonourTrail final : public Component {
public:
    static void Describe(Fields& fields);

    float secondsForEach = 0.03f;
    float widthForEach = 0.05f;
    float sizeForEach = 0.07f;
    std::vector<Color> gradeColors;
    bool great = false;  ///< shots of an ultimate are large however many there are

    void OnEnabled() override;
    void OnLateUpdate() override;

private:
    bool Lead();
    float SizeBehindLeaders() const;
    float SeenSize() const;

    double _start = 0;
    Vec3 _way{0};
    float _size = 1;
    float _seenSize = 0;
    float _unfolded = 0;
};
