#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class Slider;
class Text;

/// How many Pearls the next box still takes, as long as it surely holds somebody new.
class BoxGoal final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> wordsText;
    Ref<Slider> gauge;
    Ref<Text> alsoText;  ///< in the place of the gauge: where some lie ready, or at first that nobody sells them

    /// False when he can pay for it, or when there is nobody to save for.
    bool Refresh();
    /// To Pearls that lie ready, else to the box.
    void OnClick();
};
