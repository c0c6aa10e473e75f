/*
 * Reads the edges of a map from four marker children and answers questions about places within
 * them. When switched on, a real floor makes itself the current ground, hands its rectangle to
 * Environment and tells the camera its edges. A fake one does none of this and just answers.
 * Navigation meshes are built within the same bounds.
 */
#include "game/battle/field/ground.h"

#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/environment.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"

void Ground::Describe(Fields& fields) {
    fields.Add<&Ground::quadRootObject, &Ground::fakeGround>();
}

void Ground::OnCreated() {
    if (!quadRootObject) return;
    const auto edge = [&](const char* name) {
        const SceneObject* found = quadRootObject->Find(name);
        if (!found) ThrowMissing(name);
        return found->transform.localPosition();
    };
    _bounds = {{edge("QuadLeft").x, -10, edge("QuadDown").z}, {edge("QuadRight").x, 10, edge("QuadUp").z}};
    // Keeps the size but centres it on this object, since the markers give places local to their
    // parent.
    if (fakeGround) _bounds = Bounds::Around(transform().position(), _bounds.size() * 0.5f);
    std::vector<Collider*> colliders;
    quadRootObject->GetAllInChildren(colliders);
    _colliderList.assign(colliders.begin(), colliders.end());
}

void Ground::OnEnabled() {
    if (fakeGround) return;
    BattleInstanceManager::instance().currentGround = this;
    Environment::floorFrom = {_bounds.min.x, _bounds.min.z};
    Environment::floorTo = {_bounds.max.x, _bounds.max.z};
    // The first time, OnStart tells the camera; later switch-ons do it here.
    if (_started) ShowCameraItsEdges();
}

void Ground::OnStart() {
    _started = true;
    if (!fakeGround) ShowCameraItsEdges();
}

void Ground::ShowCameraItsEdges() const {
    if (CustomFollowCamera::Exists())
        CustomFollowCamera::instance().OnLoadPlaneObject(_bounds.max.z, _bounds.min.z, _bounds.min.x, _bounds.max.x);
}

bool Ground::IsInQuadBound(const Vec3& position) const {
    // A size of zero means that no edges were read, and then every place counts as inside.
    return _bounds.size() == Vec3(0) || _bounds.Intersects({position, position});
}

Vec3 Ground::SamplePositionInQuadBound(const Vec3& position) const {
    if (IsInQuadBound(position)) return position;
    // With edges at x -8 and 8, a place at x 11 moves to 8; its height stays.
    return {std::clamp(position.x, _bounds.min.x, _bounds.max.x), position.y,
            std::clamp(position.z, _bounds.min.z, _bounds.max.z)};
}

Vec3 Ground::GetRandomPositionInQuadBound(float boundAdjust) const {
    // boundAdjust must be less than half the shorter side, or the lower limit passes the upper
    // one.
    return {Random::global().Range(_bounds.min.x + boundAdjust, _bounds.max.x - boundAdjust), 0,
            Random::global().Range(_bounds.min.z + boundAdjust, _bounds.max.z - boundAdjust)};
}

bool Ground::CheckQuadCollider(const Collider* collider) const {
    return std::find(_colliderList.begin(), _colliderList.end(), collider) != _colliderList.end();
}

void Ground::BakeNavMesh(int agentTypeID, bool useBoundAdjust) {
    const Bounds volume = useBoundAdjust ? _bounds.Grown(0.15f) : _bounds;
    // try_emplace keeps the first volume, so useBoundAdjust has no effect in later calls for the
    // same agent type, even after ClearNavMesh.
    Navigation::Build(agentTypeID, _dicNavMeshSurface.try_emplace(agentTypeID, volume).first->second);
}

void Ground::ClearNavMesh(int agentTypeID) {
    Navigation::Clear(agentTypeID);
}
