#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/basics/widgets/count_down_number.h"

class Text;
class TweenAnimation;

/// A value and what it will gain, such as "130 +24". When it grows, the gain runs down while the value runs up. What a
/// score gains says little by itself, so the line below tells what it means.
class GrowingNumber final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> valueText;
    Ref<Text> gainText;
    Ref<TweenAnimation> tweenAnimation;  ///< draws the eye to it afterwards
    bool rate = false;                   ///< in percent, with decimals
    Ref<Text> meaningText;
    std::string meaningId;  ///< text about the percentage
    bool isLife = false;    ///< a score of HP, not of attack

    void Show(float value, float gain);
    /// Within CountDownNumber::kSeconds.
    void Grow() { _countDown.Start(_gain * Steps()); }
    void Highlight();

    void OnUpdate() override;

private:
    std::string Format(float value) const;
    void ShowMeaning();
    void ShowValue(float value);  ///< nothing yet is not shown
    /// In which it is counted.
    float Steps() const { return rate ? 100 : 1; }

    float _value = 0;
    float _gain = 0;
    CountDownNumber _countDown;
};
