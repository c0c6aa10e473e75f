/*
 * Measures in unscaled time how long its object has been enabled, and demands 1.5 seconds more
 * from a row of taps that began before that.
 */
#include "engine/ui/events/comes_unasked.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"

void ComesUnasked::Describe(Fields& fields) {
    fields.AddOptional<&ComesUnasked::seconds>();
}

bool ComesUnasked::IsMeant(double rowBegan) const {
    constexpr double kPatience = 1.5;  // whoever still taps by then means it
    const double shownFor = Time::unscaledNow() - _shownAt;
    return shownFor >= seconds + (rowBegan < _shownAt ? kPatience : 0);
}

void ComesUnasked::OnEnabled() {
    _shownAt = Time::unscaledNow();
}
