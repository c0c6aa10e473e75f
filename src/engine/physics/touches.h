#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/ref.h"
#include "engine/physics/contact_listener.h"

/// Who touched whom in a step, compared with the step before, so that each listener hears of beginning, staying and
/// end.
class Touches {
public:
    /// The normal points to a, away from b.
    void AddContact(Collider& a, Collider& b, const Vec3& point, const Vec3& normal);
    void AddTrigger(Collider& a, Collider& b);
    /// Whether the two had contact in the last step.
    bool HadContact(const Collider& a, const Collider& b) const;

    /// After the step. Listeners may do whatever they like.
    void Deliver();

private:
    struct Touch {
        std::uint64_t pair;  // the lives of both, the older one first
        int order;           // contacts of one pair keep theirs
        bool isTrigger;
        Collider *a, *b;  // during this step; whatever is destroyed lasts until the end of the frame
        Ref<Collider> refA, refB;
        Vec3 point, normal;

        auto key() const { return std::pair(pair, isTrigger); }
    };
    void Add(Collider& a, Collider& b, const Vec3& point, const Vec3& normal, bool isTrigger);
    void Tell(std::span<const Touch> touches, bool isNew);
    void TellContacts(std::span<const Touch> touches, bool ofA, bool isNew);
    static std::uint64_t PairOf(const Collider& a, const Collider& b);

    std::vector<Touch> _now, _before;
    std::vector<Contact> _contacts;
};
