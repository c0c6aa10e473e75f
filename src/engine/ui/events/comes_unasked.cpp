#include "engine/ui/events/comes_unasked.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"

void ComesUnasked::Describe(Fields& fields) {
    fields.AddOptional<&ComesUnasked::seconds>();
}

bool ComesUnasked::isSeen() const {
    return Time::unscaledNow() - _shownAt >= seconds;
}

void ComesUnasked::OnEnabled() {
    _shownAt = Time::unscaledNow();
}
