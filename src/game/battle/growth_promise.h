#pragma once
#include <string>

#include "engine/core/instances.h"
#include "game/battle/foe_ahead.h"

/// What whoever buys strength is promised: the best of what is true of his next walk, and never the same as last time.
/// "2 hits, not 3" at each level would say that nothing changes.
class GrowthPromise final : public ProcessInstance<GrowthPromise> {
public:
    enum eKind { None, Look, OneHit, Boss, FewerHits, Stand };  ///< the best one first
    struct Words {
        eKind kind = None;
        std::string text;
    };

    Words Choose(const FoeAhead::Hero& before, const FoeAhead::Hero& after) const;
    /// He has bought it for that.
    void Remember(eKind kind) { _last = kind; }

private:
    static std::string Tell(eKind kind, const FoeAhead::Hero& before, const FoeAhead::Hero& after);

    eKind _last = None;
};
