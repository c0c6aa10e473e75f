#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/core/math.h"
#include "engine/core/tween.h"

class Fields;

/// What a TweenAnimation changes on its object.
enum class eTweenProperty {
    None,      // only the event `value`
    Position,  // anchored position, or the local one outside of the interface; from where it stands in the template
    Scale,     // times that of the template
    Rotation,  // about z, in degrees, from that of the template
    Turn,      // the same about y, for things that stand in the world
    Alpha,     // of its CanvasGroup, else of its graphic
    Color,
    Fill,
};

/// A movement that a template brings along: `from` one value `to` another. Screens find several on one object by their
/// `id`, and play them.
class TweenAnimation final : public Component {
public:
    static void Describe(Fields& fields);

    std::string id;
    eTweenProperty property = eTweenProperty::Alpha;
    /// Position x, y, z; scale of the axes; rotation, alpha and fill in the first. What is flat and comes out of
    /// nothing, from a scale of 0, 0, 1, is nearly as large as at its end as soon as it is seen.
    Vec3 from{0};
    Vec3 to{1};
    Color fromColor, toColor;
    float duration = 0.3f;
    float delay = 0;
    eEase ease = eEase::OutQuad;
    /// -1: for ever.
    int loops = 1;
    /// Every second time backwards.
    bool pingPong = false;
    /// In real time, also while the fight stands still.
    bool unscaled = true;
    /// From its start on.
    bool autoplay = true;
    /// Each time the object is switched on.
    bool restartWhenShown = false;

    Event<float> value;
    Event<> complete;

    void Restart();
    /// On from where it stands.
    void Play() { PlayTowards(1); }
    void PlayBackwards() { PlayTowards(0); }
    void Pause();
    void Resume();
    void TogglePause();
    /// Back to the start, and still.
    void Rewind();
    /// To the end, with its event.
    void Complete();
    bool isPlaying() const { return !_tween.IsDone() && !_paused; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;
    void OnDestroyed() override { _tween.Kill(); }

private:
    void PlayTowards(float end);
    void Show(float progress);

    Tween _tween;
    float _progress = 0;
    bool _paused = false;
    bool _started = false;
    Vec3 _restPosition{0}, _restScale{1};
    Quat _restRotation = kNoRotation;
};
