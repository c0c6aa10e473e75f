#pragma once
#include <optional>
#include <set>

#include "engine/core/instances.h"

/// Whoever has never used something is called to it only when its turn has come: each visit to the Landing introduces
/// one such thing. Letters come first, before they pile up, then the most useful. The rest stands in its place and
/// works, and waits for another visit.
class Introductions final : public ProcessInstance<Introductions> {
public:
    /// Each keeps its number, under which it is remembered. Levels, all that a level lacks and tools that he has found
    /// are never new.
    enum eThing { Chest, Almanac, Tools, Mastery, Letters, HeroBox, Shop, Gifts };

    /// He knows it, or its turn has come. Whoever asks would like to call now.
    static bool MayCall(eThing thing);
    static bool IsKnown(eThing thing);
    /// It is what this visit introduces.
    static bool IsNew(eThing thing) { return instance()._newest == thing; }

    /// In each frame on the Landing. True when something may call that had to wait until now.
    bool Choose();
    /// He sets out: the next visit introduces something else.
    void OnLeaving();

private:
    std::set<eThing> _waiting;
    std::optional<eThing> _newest;
    bool _hasChosen = false;
    float _lookedFor = 0;
};
