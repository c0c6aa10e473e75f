#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/ui/draw/surface.h"

class Button;
class Graphic;
class Image;

/// Lets the image of a button show its state, together with the labels that stand on it.
class ButtonFace final : public Component {
public:
    static void Describe(Fields& fields);

    Asset<Surface> pressed, disabled, selected;
    /// How far it gives way under the finger.
    float sink = 4;
    /// Looks as if it was disabled and reacts all the same: what cannot be afforded. Its labels keep their colours, if
    /// they are not too dark for that.
    bool flat = false;

    void OnCreated() override;
    void OnEnabled() override;
    void OnLateUpdate() override;

private:
    enum class eState { Normal, Pressed, Disabled, Flat, Selected };
    struct Label {
        Ref<Graphic> graphic;
        Color color, dimmed;
        float outline;
    };

    eState FindState() const;
    void Show(eState state);
    void DimLabels(bool colors);
    void RestoreLabels();

    Asset<Surface> _normal;
    Ref<Button> _button;
    Ref<Image> _image;
    eState _state = eState::Normal;
    float _sunk = 0;
    std::vector<Label> _labels;
};
