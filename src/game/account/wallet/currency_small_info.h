#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "game/basics/widgets/count_down_number.h"

class Canvas;
class Fields;
class Text;

/// The player's Pearls and gold. Screens have it in their own corner, or share the bar of CurrencySmallInfoCanvas.
/// What comes in while it is in sight is counted up.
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

    void OnEnabled() override;
    void OnUpdate() override;

private:
    struct Sum {
        int amount = -1;
        int gain = 0;
        CountDownNumber left;
    };

    static void Refresh(Sum& sum, int amount);
    static void Show(const Sum& sum, Text& text, SceneObject& chip);

    Sum _pearls, _gold;
};
