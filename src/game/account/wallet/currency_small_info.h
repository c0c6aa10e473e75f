#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"

class Canvas;
class Fields;
class Text;

/// The player's Pearls and gold. Screens have it in their own corner, or share the bar of CurrencySmallInfoCanvas.
class CurrencySmallInfo final : public Component {
public:
    static void Describe(Fields& fields);

    static constexpr Vec2 kBelowIcon{0, -24};  ///< where the arrow of an explanation points to

    Ref<Text> diamondText;
    Ref<Text> goldText;
    Ref<SceneObject> diamondIconTransform;
    Ref<SceneObject> goldIconTransform;

    /// To be called whenever the wallet has changed.
    void RefreshInfo();
    void OnClickDiamondButton();
    void OnClickGoldButton();

    void OnEnabled() override { RefreshInfo(); }
};
