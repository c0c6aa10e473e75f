#pragma once
#include <vector>

#include "engine/core/curve.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"

/// On effects: the whole picture takes part in what happens here. Curves over seconds of real time, each optional.
class Moment final : public Component {
public:
    static void Describe(Fields& fields);

    Curve pace;     // how fast the world goes, 1 as usual
    Curve towards;  // how far the camera looks from the hero to here, 0 to 1
    Curve closer;   // by which part it comes closer
    Curve rush;     // blur away from the middle, little of it while somebody can still strike
    Curve split;    // colours apart at the edges, little of it then, too
    /// A fight that still goes on keeps its pace and its camera: nobody loses control or sight in danger.
    bool onlyWhenOver = false;
    /// It lasts as long as the effect: its last values hold, and an early end lets go of them.
    bool holds = false;
    float light = 1;          // of the map …
    Color tint;               // … and its colour …
    float lightSeconds = 0;   // … for so long
    bool darkAtOnce = false;  ///< nobody shall be seen before the light is back

    void OnEnabled() override;
    float duration() const;
};

/// On the main camera: plays the moments. Of several at once the strongest counts.
class MomentCamera final : public SceneInstance<MomentCamera> {
public:
    void Play(const Moment& moment);

    void OnUpdate() override;

private:
    struct Playing {
        Curve pace, towards, closer, rush, split;
        Vec3 place{0};
        Ref<SceneObject> held;
        bool holds = false;
        bool dims = false;  // the light waits for its end
        float mostBlur = 1, splits = 1;
        float time = 0, duration = 0, fade = 1;
    };
    std::vector<Playing> _playing;
};
