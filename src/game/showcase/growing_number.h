#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/basics/widgets/count_down_number.h"

class Text;
class TweenAnimation;

/// What grows, and by how much. Of a score only the share is shown, such as "+30%": its points say little, as the same
/// step always means the same share however high it stands. A rate, such as "4.5% +0.7%", shows its gain running down
/// while it runs up.
class GrowingNumber final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> valueText;
    Ref<Text> gainText;
    Ref<TweenAnimation> tweenAnimation;  ///< draws the eye to it afterwards
    bool rate = false;                   ///< in percent, with decimals
    bool isLife = false;                 ///< a score of HP, not of attack

    void Show(float value, float gain);
    /// Of a score, when the percentage is known.
    void ShowShare(int percent);
    /// Within CountDownNumber::kSeconds.
    void Grow();
    void Highlight();

    void OnUpdate() override;

private:
    std::string Format(float value) const;
    void ShowValue(float value);  ///< nothing yet is not shown

    float _value = 0;
    float _gain = 0;
    CountDownNumber _countDown;
};
