#pragma once
#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/core/math.h"

class LineRenderer;
struct SoundClip;

/// Light from a lens to where its object is. Its heat is seen in steps, each with a colour and a width of its own.
class HeatRay final : public Component {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<LineRenderer>> lines;
    Ref<LineRenderer> halo;  // one of them, which also takes on the colour
    Ref<SceneObject> spot;   // where it arrives
    std::vector<Color> colors{{}};
    std::vector<float> widths{1};         // times that of its lines
    std::vector<Ref<SceneObject>> marks;  // what each step after the first adds there
    Asset<SoundClip> sound;               // of each hit: the hotter, the higher

    /// Both from 0 to 1. Without strength only the spot is left.
    void Shine(SceneObject& lens, float heat, float strength);

    /// One hit is heard.
    void Ring(float heat) const;

    void OnEnabled() override;
    void OnLateUpdate() override;

private:
    void ShowMarks() const;

    Ref<SceneObject> _lens;
    std::size_t _step = 0;
    float _swell = 0;  // for a moment after each step
    float _strength = 0;
};
