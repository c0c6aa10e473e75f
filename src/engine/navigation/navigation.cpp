/*
 * Makes walkable meshes from the colliders that stand still and answers questions on them by agent
 * type. Build gathers the obstacles, sorts them and turns them into a key; a mesh kept under the
 * same key is used again, otherwise a new one is made. The meshes in use belong to the scene,
 * while the kept ones and the agent types outlive it. Questions about a type without a mesh end at
 * once.
 */
#include "engine/navigation/navigation.h"

#include <cstring>
#include <map>
#include <string>

#include "engine/core/instances.h"
#include "engine/core/registration.h"
#include "engine/navigation/navigation_exclusion.h"
#include "engine/navigation/navigation_mesh.h"
#include "engine/physics/collider.h"
#include "engine/physics/collider_places.h"

namespace {

constexpr std::size_t kMostKept = 12;

struct Kept {
    // Compared byte for byte, so the slightest change of an obstacle, the volume or the type's
    // sizes asks for a new mesh.
    std::string key;  // all that the mesh was made from
    std::shared_ptr<const NavigationMesh> mesh;
};

/// The meshes in use end with the scene.
struct CurrentMeshes final : SceneService<CurrentMeshes> {
    // Shared with the kept ones, so a mesh in use lives on when it is dropped from there.
    std::map<int, std::shared_ptr<const NavigationMesh>> byType;
};

std::map<int, NavigationAgentType> s_types;
std::vector<Kept> s_kept;  // the one used last is the last

/// What has a body may be somewhere else soon.
bool StandsStill(const Collider& collider) {
    const auto* exclusion = collider.object().GetInParents<NavigationExclusion>();
    // An exclusion has the last word: with exclude off, even a thing with a body becomes an
    // obstacle.
    return exclusion ? !exclusion->exclude : !collider.body();
}

std::vector<Shape> FindObstacles(const Bounds& volume) {
    ColliderPlaces::Follow();
    std::vector<Shape> obstacles;
    ColliderPlaces::solid().Near(volume, [&](const ColliderGrid::Entry& entry) {
        if (StandsStill(*entry.collider)) obstacles.push_back(entry.shape);
    });
    // In an order that does not depend on which map came first.
    std::sort(obstacles.begin(), obstacles.end(), [](const Shape& a, const Shape& b) {
        // Compares the lowest x first and goes on to the next value only when the earlier ones are
        // equal. KeyOf writes the shapes in this order, so the same map in another order would
        // otherwise miss its kept mesh.
        const auto key = [](const Shape& s) {
            return std::array{s.bounds.min.x, s.bounds.min.z, s.bounds.min.y,
                              s.bounds.max.x, s.bounds.max.z, s.bounds.max.y};
        };
        return key(a) < key(b);
    });
    return obstacles;
}

std::string KeyOf(const std::vector<Shape>& obstacles, const Bounds& volume, const NavigationAgentType& type) {
    std::string key;
    const auto add = [&key](const auto& value) { key.append(reinterpret_cast<const char*>(&value), sizeof value); };
    add(volume);
    // The sizes go in and not the id, so two types with equal sizes share one mesh.
    add(type);
    for (const Shape& shape : obstacles) {
        add(shape.kind);
        add(shape.radius);
        add(shape.center);
        add(shape.half);
        add(shape.rotation);
        for (const Vec3& corner : shape.corners) add(corner);
    }
    return key;
}

const NavigationMesh* MeshOf(int agentTypeId) {
    if (!CurrentMeshes::Exists()) return nullptr;
    const auto& meshes = CurrentMeshes::instance().byType;
    const auto found = meshes.find(agentTypeId);
    return found == meshes.end() ? nullptr : found->second.get();
}

}  // namespace

void Navigation::DefineAgentType(int agentTypeId, const NavigationAgentType& type) {
    // A mesh that is already built stays as it is until the next Build of this type.
    s_types[agentTypeId] = type;
}

void Navigation::Build(int agentTypeId, const Bounds& volume) {
    const auto defined = s_types.find(agentTypeId);
    const NavigationAgentType type = defined == s_types.end() ? NavigationAgentType() : defined->second;
    const std::vector<Shape> obstacles = FindObstacles(volume);
    std::string key = KeyOf(obstacles, volume, type);
    const auto known = std::find_if(s_kept.begin(), s_kept.end(), [&](const Kept& kept) { return kept.key == key; });
    if (known != s_kept.end()) {
        // Moves the mesh to the end and keeps the order of the others: A B C D with B found
        // becomes A C D B.
        std::rotate(known, known + 1, s_kept.end());
    } else {
        // The first is the one unused for longest.
        if (s_kept.size() == kMostKept) s_kept.erase(s_kept.begin());
        s_kept.push_back({std::move(key), std::make_shared<NavigationMesh>(obstacles, volume, type)});
    }
    // Both branches leave the wanted mesh at the end.
    CurrentMeshes::instance().byType[agentTypeId] = s_kept.back().mesh;
}

void Navigation::Clear(int agentTypeId) {
    // The mesh remains among the kept ones, so building the same map again needs no new work.
    if (CurrentMeshes::Exists()) CurrentMeshes::instance().byType.erase(agentTypeId);
}

bool Navigation::HasMesh(int agentTypeId) {
    return MeshOf(agentTypeId);
}

bool Navigation::SamplePosition(const Vec3& point, float radius, int agentTypeId, Vec3& found) {
    const NavigationMesh* mesh = MeshOf(agentTypeId);
    return mesh && mesh->SamplePosition(point, radius, found);
}

ePath Navigation::FindPath(const Vec3& from, const Vec3& to, int agentTypeId, std::vector<Vec3>& corners) {
    // Happens even without a mesh, so that no corners of an older path are left to follow.
    corners.clear();
    const NavigationMesh* mesh = MeshOf(agentTypeId);
    return mesh ? mesh->FindPath(from, to, corners) : ePath::None;
}
