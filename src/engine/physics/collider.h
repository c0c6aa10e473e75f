#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/physics/shape.h"

class Body;
class ContactListener;
class TriggerListener;
struct Solid;

enum class eColliderKind { Box, Sphere, Capsule, Character, Mesh };

/// Gives its object a shape that can be touched and found. Alone it stands still, as walls do; with a `Body` on its
/// object or above it moves with that.
class Collider : public Component {
public:
    static void Describe(Fields& fields);

    virtual eColliderKind kind() const = 0;
    /// Lets everything through and tells `TriggerListener`s about it.
    bool isTrigger() const { return _isTrigger; }
    void SetTrigger(bool isTrigger);
    const Vec3& center() const { return _center; }
    void SetCenter(const Vec3& center);
    /// The one that it moves with, or null.
    Body* body() const;
    /// As long as this is set, the two pass through each other. Triggers do not care. It outlasts switching off.
    void SetIgnored(const Collider& other, bool ignored);
    bool Ignores(const Collider& other) const { return HasIgnored(other) || other.HasIgnored(*this); }
    /// For a wall with one outer side: contacts report the normal of that side, wherever they strike. (0, 0, 0) for
    /// none.
    void SetFace(const Vec3& localDirection) { _face = localDirection; }
    Vec3 ContactNormal(const Vec3& found) const;

    struct Listener {
        Ref<Component> component;
        ContactListener* contact;
        TriggerListener* trigger;
    };
    /// The components that hear what this touches.
    const std::vector<Listener>& listeners();

    /// Where it is now, switched off or not.
    virtual Shape WorldShape() const = 0;
    Bounds bounds() const { return WorldShape().bounds; }

    /// Another one of the same kind, measures and switches on the same object.
    Collider& Duplicate();

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    /// After a change of its measures.
    void ChangeShape();
    Vec3 worldCenter() const;

private:
    friend class ColliderPlaces;
    friend class SolidWorld;
    friend class Touches;

    bool HasIgnored(const Collider& other) const {
        return !_ignored.empty() && std::find(_ignored.begin(), _ignored.end(), other.instanceId()) != _ignored.end();
    }

    bool _isTrigger = false;
    Vec3 _center{0};
    Vec3 _face{0};

    Ref<Body> _body;
    int _place = -1;  // in the grid
    bool _placedSolid = false;
    unsigned _life = 0;  // another number each time it is switched on
    Collider* _nextOnObject = nullptr;
    Solid* _solid = nullptr;
    std::vector<int> _ignored;  // by instance id
    std::vector<Listener> _listeners;
    std::uint64_t _listenersOf = 0;  // the components that were looked through
};

class BoxCollider final : public Collider {
public:
    static void Describe(Fields& fields);
    eColliderKind kind() const override { return eColliderKind::Box; }
    Shape WorldShape() const override;
    const Vec3& size() const { return _size; }
    void SetSize(const Vec3& size);

private:
    Vec3 _size{1};
};

class SphereCollider final : public Collider {
public:
    static void Describe(Fields& fields);
    eColliderKind kind() const override { return eColliderKind::Sphere; }
    Shape WorldShape() const override;
    float radius() const { return _radius; }
    void SetRadius(float radius);

private:
    float _radius = 0.5f;
};

/// Upright; the height includes both round ends.
class CapsuleCollider : public Collider {
public:
    static void Describe(Fields& fields);
    eColliderKind kind() const override { return eColliderKind::Capsule; }
    Shape WorldShape() const override;
    float radius() const { return _radius; }
    float height() const { return _height; }
    void SetRadius(float radius);
    void SetHeight(float height);

private:
    float _radius = 0.5f;
    float _height = 2;
};

/// The capsule of a character; the same shape, told apart by its kind.
class CharacterCollider final : public CapsuleCollider {
public:
    eColliderKind kind() const override { return eColliderKind::Character; }
};

/// Any surface of triangles, for things that stand still.
class MeshCollider final : public Collider {
public:
    static void Describe(Fields& fields);
    eColliderKind kind() const override { return eColliderKind::Mesh; }
    Shape WorldShape() const override;
    void SetMesh(std::vector<Vec3> points, std::vector<int> triangles);

private:
    std::vector<Vec3> _points;
    std::vector<int> _triangles;         // three indexes for each
    mutable std::vector<Vec3> _corners;  // in the world
};
