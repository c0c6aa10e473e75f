#pragma once
#include <span>

#include "engine/core/math.h"

class Collider;

/// One point at which two solid colliders touch.
struct Contact {
    Collider* own;
    Collider* other;
    Vec3 point;
    Vec3 normal;  // away from the other one
};

/// For components that feel solid contacts: of colliders on their own object, and of those below it when the object
/// carries their body. Everything is delivered after the step, also when an earlier listener has switched off one of
/// the two colliders meanwhile; but never to an inactive object.
class ContactListener {
public:
    virtual ~ContactListener() = default;
    /// Once for each pair of colliders, and again only after they were apart. All contacts are of that pair.
    virtual void OnContactBegin(std::span<const Contact> /*contacts*/) {}
    /// In every step from the first on.
    virtual void OnContactStay(std::span<const Contact> /*contacts*/) {}
};

/// The same for pairs of which one is a trigger and one has a body. Nothing ends by switching off: there is no exit
/// then.
class TriggerListener {
public:
    virtual ~TriggerListener() = default;
    virtual void OnTriggerEnter(Collider& /*other*/) {}
    /// In every step from the first on.
    virtual void OnTriggerStay(Collider& /*other*/) {}
    virtual void OnTriggerExit(Collider& /*other*/) {}
};
