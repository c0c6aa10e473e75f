/*
 * Holds the settings of a body and enters it in the list of `SolidWorld` while it is enabled.
 * Settings that concern its colliders are passed on to ColliderPlaces only in that time, since
 * OnEnabled refreshes them anyway.
 */
#include "engine/physics/body.h"

#include "engine/core/main_loop.h"
#include "engine/physics/bodies_in_picture.h"
#include "engine/physics/collider_places.h"
#include "engine/physics/physics.h"
#include "engine/physics/solid_world.h"

void Body::Describe(Fields& fields) {
    fields.Add<&Body::_kind, &Body::_mass, &Body::_useGravity, &Body::_canTurn, &Body::_detectCollisions>();
}

void Body::SetKind(eBodyKind kind) {
    if (kind == _kind) return;
    _kind = kind;
    if (activeAndEnabled()) ColliderPlaces::RefreshBelow(object());
}

void Body::SetCanTurn(bool canTurn) {
    _canTurn = canTurn;
    if (activeAndEnabled()) ColliderPlaces::RefreshBelow(object());
}

void Body::SetMass(float mass) {
    // AddImpulse divides by the mass, so it must stay above 0.
    _mass = std::max(mass, 0.0001f);
}

void Body::SetDetectCollisions(bool detect) {
    if (detect == _detectCollisions) return;
    _detectCollisions = detect;
    if (activeAndEnabled()) ColliderPlaces::RefreshBelow(object());
}

void Body::AddLocalImpulse(const Vec3& impulse) {
    AddImpulse(transform().TransformDirection(impulse));
}

void Body::AddExplosionImpulse(float force, const Vec3& center, float radius, float upwards) {
    const float distance = Length(transform().position() - center);
    if (distance >= radius) return;
    // `upwards` bends only the direction; the strength follows the true distance. Force 10 at
    // distance 1 of radius 4 gives 7.5. A radius of 0 has already returned above, before the
    // division.
    const Vec3 away = Normalize(transform().position() - center + kUp * upwards);
    AddImpulse(away * (force * (1 - distance / radius)));
}

void Body::OnEnabled() {
    // Runs once for the whole program, not once for each body, or a frame would do this work
    // several times.
    [[maybe_unused]] static const bool s_joined = [] {
        MainLoop::Add(eFrameWork::PhysicsSolve, &Physics::Step);
        MainLoop::Add(eFrameWork::IntoPicture, &BodiesInPicture::Enter);
        MainLoop::Add(eFrameWork::OutOfPicture, &BodiesInPicture::Leave);
        return true;
    }();
    _place = SolidWorld::bodies().size();
    SolidWorld::bodies().push_back(this);
    ColliderPlaces::RefreshBelow(object());
}

void Body::OnDisabled() {
    _push = Vec3(0);
    auto& bodies = SolidWorld::bodies();
    // The last body takes the freed place, so removal moves no others but does change the order.
    // It also holds when this body is the last.
    bodies.back()->_place = _place;
    bodies[_place] = bodies.back();
    bodies.pop_back();
    _velocity = _angularVelocity = _way = Vec3(0);
    _timeLeft = 0;
    if (object().activeInHierarchy()) ColliderPlaces::RefreshBelow(object());
}
