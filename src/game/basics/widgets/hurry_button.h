#pragma once
#include "engine/ui/widgets/button.h"

/// Lies over the screen while something is only celebrated: a tap makes it all run faster, until the button is gone.
/// When it comes back soon, the player has seen how it goes, and no tap is needed.
class HurryButton final : public Button {
public:
    static void Describe(Fields& fields) { Button::Describe(fields); }

    /// For those who know by themselves when somebody wants to get on, or when it is over.
    static void Hurry(bool isHurried);
    static bool IsHurried();

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void DoClick() override;

private:
    static constexpr double kSoon = 15;  // seconds

    double _goneAt = -kSoon;
};
