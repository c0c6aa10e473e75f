#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/basics/widgets/count_down_number.h"

class Text;
class TweenAnimation;

/// A value and what it will gain, such as "2,152 +33". When it grows, the gain runs down while the value runs up to
/// what every page shows from then on.
class GrowingNumber final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> valueText;
    Ref<Text> gainText;
    Ref<TweenAnimation> tweenAnimation;  ///< draws the eye to it afterwards
    bool rate = false;                   ///< in percent, with decimals; else a score

    void Show(float before, float after);
    /// Within CountDownNumber::kSeconds.
    void Grow() { _countDown.Start(float(_gain)); }
    void Highlight();

    void OnUpdate() override;

private:
    void ShowStillToCome(int gain);
    std::string Format(int steps) const;
    float StepsOfOne() const { return rate ? 100 : 1; }

    // In the smallest steps that are shown, so that they always add up.
    int _after = 0;
    int _gain = 0;
    CountDownNumber _countDown;
};
