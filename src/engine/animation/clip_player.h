#pragma once
#include <array>
#include <vector>

#include "engine/animation/clip.h"

struct AnimatorController;

/// What an animator shows at the moment.
struct ShownClip {
    const Clip* clip = nullptr;       // none: standing and walking
    const Clip* otherClip = nullptr;  // for every second play
    float normalizedTime = 0;
    float speed = 1;
    unsigned play = 0;  // another number for each play
};

/// Lays clips over each other: standing and walking below, the one that is shown on top of it, hits added, and what is
/// left of the last pose fading away.
class ClipPlayer {
public:
    void Bind(const AnimatorController& controller, std::size_t parts);
    /// Adds a short clip on top of everything.
    void AddOnce(const Clip* clip);
    /// Bridges from the pose as it is, although the clip goes on.
    void Bridge(float seconds);
    /// Who appears anew has no pose to come from.
    void Forget() { _fresh = true; }

    /// `pace` is the speed over the ground in metres a second; distance drives the walk, so that feet do not slide.
    void Update(const ShownClip& shown, float delta, float pace, std::vector<PartOffset>& pose);

private:
    struct Added {
        const Clip* clip = nullptr;
        float time = 0;
    };

    static void Add(const Clip& clip, float time, float weight, std::vector<PartOffset>& pose);
    float BlendWalk(float delta, float pace, std::vector<PartOffset>& pose);
    static void Lay(const ShownClip& shown, bool walking, std::vector<PartOffset>& pose);
    void FadeGap(float delta, std::vector<PartOffset>& pose);

    const Clip* _idle = nullptr;
    const Clip* _walk = nullptr;
    float _idleTime = 0;
    float _steps = 0;  // loops of the walk
    std::array<Added, 3> _added;
    std::vector<PartOffset> _last;
    std::vector<PartOffset> _gap;  // from the new pose to the last one, at the moment of the change
    unsigned _play = 0;
    float _gapLeft = 0;
    float _gapLength = 1;
    bool _fresh = false;
    bool _changed = false;
};
