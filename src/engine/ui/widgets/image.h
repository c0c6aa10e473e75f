#pragma once
#include "engine/content/assets.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/draw/surface.h"

enum class eFill { None, Right, Left, Up, Down, Radial };

/// A panel, an icon, or an icon on a panel.
class Image : public Graphic {
public:
    static void Describe(Fields& fields);

    Asset<Surface> surface;
    Asset<Sprite> sprite;
    /// Between the edge of the area and the sprite.
    float padding = 0;
    /// Of the corners of a picture; on a surface it takes those of the surface.
    float radius = 0;
    /// Around the sprite; below 0: what the sprite itself says.
    float outline = -1;
    Color outlineColor = Color::Hex(0x12142B);

    /// From where to where it fills up.
    eFill fill = eFill::None;
    float fillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount) { _fillAmount = Clamp01(amount); }

    bool Refresh() override;

private:
    /// 1 once it is all there. A picture that has been missed comes softly instead of leaping into its hole.
    float ShareOfPicture();

    struct Drawn {
        const Surface* surface;
        const Sprite* sprite;
        Area area;
        float padding, radius, outline;
        Color outlineColor;
        eFill fill;
        float fillAmount;
        float shareOfPicture;
        int atlas, pictures;

        bool operator==(const Drawn&) const = default;
    };

    float _fillAmount = 1;
    Drawn _drawn{};
    double _missedSince = -1, _cameAt = -1;
};
