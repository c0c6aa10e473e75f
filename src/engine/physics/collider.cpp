/*
 * Turns the local measures of a collider and its transform into one Shape in the world. Setters
 * that alter the shape end in ChangeShape, which refreshes the collider in ColliderPlaces while it
 * is enabled; enabling adds it there and disabling removes it. The base class also keeps whom the
 * collider ignores and which components listen to it.
 */
#include "engine/physics/collider.h"

#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider_places.h"
#include "engine/physics/contact_listener.h"

void Collider::Describe(Fields& fields) {
    fields.Add<&Collider::_isTrigger, &Collider::_center, &Collider::_face>();
}

void Collider::SetTrigger(bool isTrigger) {
    if (isTrigger == _isTrigger) return;
    _isTrigger = isTrigger;
    ChangeShape();
}

void Collider::SetCenter(const Vec3& center) {
    _center = center;
    ChangeShape();
}

Vec3 Collider::ContactNormal(const Vec3& found) const {
    return _face == Vec3(0) ? found : transform().TransformDirection(_face);
}

Body* Collider::body() const {
    return _body.Get();
}

Vec3 Collider::worldCenter() const {
    return transform().TransformPoint(_center);
}

void Collider::SetIgnored(const Collider& other, bool ignored) {
    // Erasing first keeps each id in the list once, so that a single call with false lifts it. The
    // entry is on this side only: calling it on the other collider does not remove it.
    std::erase(_ignored, other.instanceId());
    if (ignored) _ignored.push_back(other.instanceId());
}

const std::vector<Collider::Listener>& Collider::listeners() {
    // The newest component tells whether one was added since. Those that went are found out by their Ref.
    const SceneObject* upper = _body ? &_body->object() : &object();
    // The list is never empty here, as the collider itself, or its body, is a component of the
    // object.
    const auto newest = [](const SceneObject& at) { return std::uint64_t(at.components().back()->instanceId()); };
    // One id in each half: 5 on its own object and 9 on the body's give 5 << 32 | 9. Another body
    // above changes the key as well.
    const std::uint64_t looked = newest(object()) << 32 | newest(*upper);
    if (looked == _listenersOf) return _listeners;
    _listenersOf = looked;
    _listeners.clear();
    const auto look = [this](const SceneObject& at) {
        for (Component* component : at.components()) {
            auto* contact = dynamic_cast<ContactListener*>(component);
            auto* trigger = dynamic_cast<TriggerListener*>(component);
            if (contact || trigger) _listeners.push_back({component, contact, trigger});
        }
    };
    look(object());
    // With the body on the same object a second look would enter each listener twice.
    if (upper != &object()) look(*upper);
    return _listeners;
}

Collider& Collider::Duplicate() {
    auto& copy = static_cast<Collider&>(*object().Add(type()));
    // Copies the described fields only, so the ignored colliders do not come along. The refresh
    // after it is needed because the copy may already have been placed with its default measures.
    type().fields().Copy(static_cast<Object*>(&copy), static_cast<Object*>(this), CloneMap());
    copy.ChangeShape();
    return copy;
}

void Collider::OnEnabled() {
    ColliderPlaces::Add(*this);
}

void Collider::OnDisabled() {
    ColliderPlaces::Remove(*this);
}

void Collider::ChangeShape() {
    if (activeAndEnabled()) ColliderPlaces::Refresh(*this);
}

void BoxCollider::Describe(Fields& fields) {
    Collider::Describe(fields);
    fields.Add<&BoxCollider::_size>();
}

Shape BoxCollider::WorldShape() const {
    // A mirrored object has a negative scale, but half sizes must not be: size 2 at scale -3 gives
    // 3.
    return Shape::Box(worldCenter(), glm::abs(transform().scale() * _size) * 0.5f, transform().rotation());
}

void BoxCollider::SetSize(const Vec3& size) {
    _size = size;
    ChangeShape();
}

void SphereCollider::Describe(Fields& fields) {
    Collider::Describe(fields);
    fields.Add<&SphereCollider::_radius>();
}

Shape SphereCollider::WorldShape() const {
    const Vec3 scale = glm::abs(transform().scale());
    // A ball cannot be stretched, so the largest axis counts: radius 0.5 at scale (1, 3, 2) gives
    // 1.5.
    return Shape::Round(worldCenter(), Vec3(0), _radius * std::max({scale.x, scale.y, scale.z}));
}

void SphereCollider::SetRadius(float radius) {
    _radius = radius;
    ChangeShape();
}

void CapsuleCollider::Describe(Fields& fields) {
    Collider::Describe(fields);
    fields.Add<&CapsuleCollider::_radius, &CapsuleCollider::_height>();
}

Shape CapsuleCollider::WorldShape() const {
    const Vec3 scale = glm::abs(transform().scale());
    const float radius = _radius * std::max(scale.x, scale.z);
    // Half the line between the centres of the round ends. Height 2 and radius 0.5 leave 0.5 each
    // way; if the radius is more than half the height, 0 is left and the capsule becomes a ball.
    const float half = std::max(_height * scale.y * 0.5f - radius, 0.f);
    return Shape::Round(worldCenter(), transform().up() * half, radius);
}

void CapsuleCollider::SetRadius(float radius) {
    _radius = radius;
    ChangeShape();
}

void CapsuleCollider::SetHeight(float height) {
    _height = height;
    ChangeShape();
}

void MeshCollider::Describe(Fields& fields) {
    Collider::Describe(fields);
    fields.Add<&MeshCollider::_points, &MeshCollider::_triangles>();
}

Shape MeshCollider::WorldShape() const {
    _corners.clear();
    // Adding 2 on the left avoids an underflow with an empty list, and leaves out an unfinished
    // triangle at the end: 7 indexes make two.
    for (std::size_t i = 0; i + 2 < _triangles.size(); i += 3) {
        const auto missing = [this](int index) { return index < 0 || index >= int(_points.size()); };
        // A triangle with a bad index is dropped whole, so that the corners stay in threes.
        if (std::any_of(&_triangles[i], &_triangles[i] + 3, missing)) continue;
        for (std::size_t c = i; c < i + 3; ++c)
            _corners.push_back(transform().TransformPoint(center() + _points[std::size_t(_triangles[c])]));
    }
    return Shape::Mesh(_corners);
}

void MeshCollider::SetMesh(std::vector<Vec3> points, std::vector<int> triangles) {
    _points = std::move(points);
    _triangles = std::move(triangles);
    ChangeShape();
}
