#pragma once
#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/core/math.h"

class LineRenderer;
struct SoundClip;

/// Light from a lens to where its object is: the hotter, the wider and the brighter.
class HeatRay final : public Component {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<LineRenderer>> lines;
    Ref<LineRenderer> halo;  // one of them, which also takes on the colour
    Ref<SceneObject> spot;   // where it arrives
    Color cold, hot;
    Vec2 width{0.5f, 1.5f};  // times that of its lines, when cold and when hot
    Asset<SoundClip> sound;  // of each hit: the hotter, the higher

    /// Both from 0 to 1. Without strength only the spot is left.
    void Shine(SceneObject& lens, float heat, float strength);

    /// One hit is heard.
    void Ring(float heat) const;

    void OnEnabled() override { _strength = 0; }
    void OnLateUpdate() override;

private:
    Ref<SceneObject> _lens;
    float _heat = 0;
    float _strength = 0;
};
