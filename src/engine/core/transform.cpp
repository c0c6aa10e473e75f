/*
 * Computes places in the world only when somebody asks. The setters store local values and call
 * Touch, which marks this transform and everything below as dirty; matrix and rotation call Clean,
 * which first has the parent cleaned. So a clean transform has only clean ones above it, and Touch
 * and ShiftInPicture may stop at a dirty one. Watched transforms are also gathered in s_moved
 * until TakeMoved hands them over.
 */
#include "engine/core/transform.h"

#include "engine/core/scene_object.h"

namespace {

std::vector<Ref<SceneObject>> s_moved;

}  // namespace

const Transform* Transform::parent() const {
    const SceneObject* above = _object->parent();
    return above ? &above->transform : nullptr;
}

void Transform::Touch() {
    if (_dirty) return;  // then everything below is dirty as well
    _dirty = true;
    ++_version;
    // Reached only from the clean state: after TakeMoved, the place has to be read before a
    // further write lists the object again.
    if (_watched && !_listed) {
        _listed = true;
        s_moved.emplace_back(*_object);
    }
    for (SceneObject* child : _object->children()) child->transform.Touch();
}

void Transform::TakeMoved(std::vector<Ref<SceneObject>>& moved) {
    moved.clear();
    // The swap passes the caller's emptied buffer back for reuse. Objects gone by now remain as
    // empty references.
    moved.swap(s_moved);
    for (const auto& object : moved)
        if (object) object->transform._listed = false;
}

void Transform::ShiftInPicture(const Vec3& way) {
    if (_dirty) return;  // computed from what is above it, once somebody asks
    // Only the computed matrix changes, not the local position, so the next Clean drops the shift.
    _matrix[3] += Vec4(way, 0);
    ++_version;
    for (SceneObject* child : _object->children()) child->transform.ShiftInPicture(way);
}

void Transform::Clean() const {
    _dirty = false;
    static const Mat4 s_world(1);
    const Transform* above = parent();
    const Mat4& frame = above ? above->matrix() : s_world;
    // Valid only because the line before called matrix, which cleans the parent's _rotation too.
    const Quat& turned = above ? above->_rotation : kNoRotation;
    // The product of both matrices without what is 0 in every one of them: a fight needs thousands in each frame.
    const auto into = [&frame](const Vec3& v) { return frame[0] * v.x + frame[1] * v.y + frame[2] * v.z; };
    // Under a parent at (10, 0, 0) with scale 2, a local (1, 0, 0) becomes (2, 0, 0) and then (12,
    // 0, 0).
    const Vec4 place = into(_localPosition) + frame[3];
    if (_localRotation == kNoRotation && _localScale == Vec3(1)) {  // most parts are only put somewhere
        _matrix = {frame[0], frame[1], frame[2], place};
        _rotation = turned;
        return;
    }
    const glm::mat3 axes = glm::mat3_cast(_localRotation);
    _matrix = {into(axes[0] * _localScale.x), into(axes[1] * _localScale.y), into(axes[2] * _localScale.z), place};
    _rotation = turned * _localRotation;
}

const Mat4& Transform::matrix() const {
    if (_dirty) Clean();
    return _matrix;
}

const Quat& Transform::rotation() const {
    if (_dirty) Clean();
    return _rotation;
}

Vec3 Transform::scale() const {
    const Transform* above = parent();
    return above ? above->scale() * _localScale : _localScale;
}

void Transform::SetLocalPosition(const Vec3& position) {
    _localPosition = position;
    Touch();
}

void Transform::SetLocalRotation(const Quat& rotation) {
    _localRotation = rotation;
    Touch();
}

void Transform::SetLocalScale(const Vec3& scale) {
    _localScale = scale;
    Touch();
}

void Transform::SetLocalPlace(const Vec3& position, const Quat& rotation, const Vec3& scale) {
    _localPosition = position;
    _localRotation = rotation;
    _localScale = scale;
    Touch();
}

void Transform::SetPosition(const Vec3& position) {
    const Transform* above = parent();
    SetLocalPosition(above ? above->InverseTransformPoint(position) : position);
}

void Transform::SetRotation(const Quat& rotation) {
    const Transform* above = parent();
    // For a unit quaternion the conjugate is the inverse, so this undoes the product in Clean.
    SetLocalRotation(above ? glm::conjugate(above->rotation()) * rotation : rotation);
}

void Transform::SetPose(const Vec3& position, const Quat& rotation) {
    SetPosition(position);
    SetRotation(rotation);
}

void Transform::SetForward(const Vec3& direction) {
    // The limit is for the squared length: anything up to a millionth long counts as no direction.
    if (SquaredLength(direction) > 1e-12f) SetRotation(LookRotation(direction));
}

Vec3 Transform::InverseTransformPoint(const Vec3& point) const {
    return glm::inverse(glm::mat3(matrix())) * (point - position());
}
