#pragma once
#include <vector>

#include "engine/core/math.h"
#include "engine/core/ref.h"

class SceneObject;

/// Where a scene object stands, relative to its parent and in the world. Everything computed is kept until something
/// above it moves.
class Transform {
public:
    explicit Transform(SceneObject& object) : _object(&object) {}
    Transform(const Transform&) = delete;

    SceneObject& object() const { return *_object; }

    const Vec3& localPosition() const { return _localPosition; }
    const Quat& localRotation() const { return _localRotation; }
    const Vec3& localScale() const { return _localScale; }
    void SetLocalPosition(const Vec3& position);
    void SetLocalRotation(const Quat& rotation);
    void SetLocalScale(const Vec3& scale);
    void SetLocalPlace(const Vec3& position, const Quat& rotation, const Vec3& scale);

    Vec3 position() const { return Vec3(matrix()[3]); }
    const Quat& rotation() const;
    /// Exact as long as nothing above is stretched and turned at once.
    Vec3 scale() const;
    void SetPosition(const Vec3& position);
    void SetRotation(const Quat& rotation);
    void SetPose(const Vec3& position, const Quat& rotation);
    /// From here to the world.
    const Mat4& matrix() const;

    Vec3 forward() const { return rotation() * kForward; }
    Vec3 right() const { return rotation() * kRight; }
    Vec3 up() const { return rotation() * kUp; }
    /// No direction leaves the rotation as it is.
    void SetForward(const Vec3& direction);
    void LookAt(const Vec3& point) { SetForward(point - position()); }
    /// Moves along its own axes.
    void MoveLocal(const Vec3& way) { SetPosition(position() + rotation() * way); }
    /// Turns about one of its own axes.
    void TurnLocal(const Vec3& axis, float degrees) { SetLocalRotation(_localRotation * AngleAxis(degrees, axis)); }

    /// A point here, with scale, seen from the world; and back.
    Vec3 TransformPoint(const Vec3& point) const { return Vec3(matrix() * Vec4(point, 1)); }
    Vec3 InverseTransformPoint(const Vec3& point) const;
    /// Turned and moved, never scaled.
    Vec3 TransformPointUnscaled(const Vec3& point) const { return position() + rotation() * point; }
    /// Turned only; and back.
    Vec3 TransformDirection(const Vec3& direction) const { return rotation() * direction; }
    Vec3 InverseTransformDirection(const Vec3& direction) const { return glm::conjugate(rotation()) * direction; }
    /// Turned and scaled.
    Vec3 TransformVector(const Vec3& vector) const { return Vec3(matrix() * Vec4(vector, 0)); }

    /// Grows whenever the place in the world may have changed since it was last read.
    unsigned version() const { return _version; }
    /// A watched transform is listed in `TakeMoved` once it was written, however often. Physics watches its bodies.
    void SetWatched(bool watched) { _watched = watched; }
    static void TakeMoved(std::vector<Ref<SceneObject>>& moved);
    /// Moves it with everything below for the picture alone: as soon as it is written, it is where it was written to.
    void ShiftInPicture(const Vec3& way);

private:
    friend class SceneObject;
    void Touch();
    void Clean() const;
    const Transform* parent() const;

    SceneObject* _object;
    Vec3 _localPosition{0};
    Quat _localRotation = kNoRotation;
    Vec3 _localScale{1};
    mutable Mat4 _matrix{1};
    mutable Quat _rotation = kNoRotation;
    mutable bool _dirty = true;
    bool _watched = false;
    bool _listed = false;
    unsigned _version = 0;
};
