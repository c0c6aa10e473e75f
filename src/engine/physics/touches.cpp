/*
 * Gathers the touches of one step, sorts them by pair and kind, and walks them alongside the
 * sorted list of the step before. A key found only in the new list has just begun, a trigger found
 * only in the old one has ended. Deliver then turns the new list into the old one, which is what
 * HadContact searches until the next delivery.
 */
#include "engine/physics/touches.h"

#include <algorithm>

#include "engine/core/scene_object.h"
#include "engine/core/tick_lists.h"
#include "engine/physics/collider.h"

namespace {

/// Calls the listeners of a collider that are there and switched on.
template <class L, class F>
void CallListeners(Collider& collider, L* Collider::Listener::*kind, const char* callback, F call) {
    const auto& listeners = collider.listeners();
    // An index stays usable when a callback makes the list longer, where an iterator would not.
    for (std::size_t i = 0; i < listeners.size(); ++i) {
        L* listener = listeners[i].*kind;
        Component* component = listeners[i].component.Get();
        if (listener && component && component->activeAndEnabled())
            CallGuarded(*component, callback, [&] { call(*listener); });
    }
}

}  // namespace

// The smaller life goes into the upper half, so both orders give one key: lives 7 and 3 become 3
// << 32 | 7 either way.
std::uint64_t Touches::PairOf(const Collider& a, const Collider& b) {
    return std::uint64_t(std::min(a._life, b._life)) << 32 | std::max(a._life, b._life);
}

void Touches::AddContact(Collider& a, Collider& b, const Vec3& point, const Vec3& normal) {
    Add(a, b, point, normal, false);
}

void Touches::AddTrigger(Collider& a, Collider& b) {
    Add(a, b, Vec3(0), Vec3(0), true);
}

void Touches::Add(Collider& a, Collider& b, const Vec3& point, const Vec3& normal, bool isTrigger) {
    // A pair without listeners on either side is not kept at all, so HadContact answers false for
    // it too.
    if (a.listeners().empty() && b.listeners().empty()) return;
    _now.push_back({PairOf(a, b), int(_now.size()), isTrigger, &a, &b, a, b, point, normal});
}

bool Touches::HadContact(const Collider& a, const Collider& b) const {
    // The false asks for contacts only; a trigger of the same pair has a key of its own. The
    // binary search needs the order by key in which Deliver leaves the list.
    const std::pair key(PairOf(a, b), false);
    const auto at = std::lower_bound(_before.begin(), _before.end(), key,
                                     [](const Touch& touch, const auto& wanted) { return touch.key() < wanted; });
    return at != _before.end() && at->key() == key;
}

void Touches::Deliver() {
    // The sort is not stable by itself, so the order number keeps contacts of one pair as they
    // were added.
    std::sort(_now.begin(), _now.end(), [](const Touch& left, const Touch& right) {
        return left.key() != right.key() ? left.key() < right.key() : left.order < right.order;
    });
    auto old = _before.begin();
    const auto tellEnd = [](const Touch& touch) {
        // These touches are from the step before, so the refs are asked before the plain pointers
        // are used. Contacts have no callback for their end.
        if (!touch.isTrigger || !touch.refA || !touch.refB) return;
        if (!touch.refA->activeAndEnabled() || !touch.refB->activeAndEnabled()) return;
        CallListeners(*touch.a, &Collider::Listener::trigger, "OnTriggerExit",
                      [&](TriggerListener& listener) { listener.OnTriggerExit(*touch.b); });
        CallListeners(*touch.b, &Collider::Listener::trigger, "OnTriggerExit",
                      [&](TriggerListener& listener) { listener.OnTriggerExit(*touch.a); });
    };
    // Each round takes a run of equal keys. With 1, 2, 4 before and 2, 2, 3 now, 1 ends, 2 stays
    // with two touches, 3 is new, and 4 ends after the loop.
    for (std::size_t first = 0; first < _now.size();) {
        const auto key = _now[first].key();
        std::size_t last = first + 1;
        while (last < _now.size() && _now[last].key() == key) ++last;
        for (; old != _before.end() && old->key() < key; ++old) tellEnd(*old);
        const bool isNew = old == _before.end() || old->key() != key;
        while (old != _before.end() && old->key() == key) ++old;
        Tell(std::span(_now).subspan(first, last - first), isNew);
        first = last;
    }
    for (; old != _before.end(); ++old) tellEnd(*old);
    _before.swap(_now);
    _now.clear();
}

void Touches::Tell(std::span<const Touch> touches, bool isNew) {
    // All touches of the span share one key, so the first speaks for their kind.
    if (!touches[0].isTrigger) {
        TellContacts(touches, true, isNew);
        TellContacts(touches, false, isNew);
        return;
    }
    // Several trigger touches of one pair count as one. A new one hears enter and then stay in the
    // same step.
    for (const auto& [own, other] : {std::pair(touches[0].a, touches[0].b), std::pair(touches[0].b, touches[0].a)}) {
        if (isNew)
            CallListeners(*own, &Collider::Listener::trigger, "OnTriggerEnter",
                          [&](TriggerListener& listener) { listener.OnTriggerEnter(*other); });
        CallListeners(*own, &Collider::Listener::trigger, "OnTriggerStay",
                      [&](TriggerListener& listener) { listener.OnTriggerStay(*other); });
    }
}

void Touches::TellContacts(std::span<const Touch> touches, bool ofA, bool isNew) {
    Collider& own = ofA ? *touches[0].a : *touches[0].b;
    if (own.listeners().empty()) return;
    _contacts.clear();
    for (const Touch& touch : touches) {
        // Contacts of one pair may have been found from either side.
        const bool same = touch.a == &own;
        Collider& other = same ? *touch.b : *touch.a;
        // The normal has to point to the collider that is told: where that is b, (0, 1, 0) becomes
        // (0, -1, 0) before the other collider gets to adjust it.
        _contacts.push_back({&own, &other, touch.point, other.ContactNormal(same ? touch.normal : -touch.normal)});
    }
    if (isNew)
        CallListeners(own, &Collider::Listener::contact, "OnContactBegin",
                      [&](ContactListener& listener) { listener.OnContactBegin(_contacts); });
    CallListeners(own, &Collider::Listener::contact, "OnContactStay",
                  [&](ContactListener& listener) { listener.OnContactStay(_contacts); });
}
