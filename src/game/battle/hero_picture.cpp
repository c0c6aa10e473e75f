/*
 * Finds where the played hero appears on the screen, as one rectangle for each outlined part of
 * him. The box of a mesh is measured once in its own space and remembered; its corners are then
 * projected through the main camera on each call. Without a hero or a camera the result is empty.
 */
#include "game/battle/hero_picture.h"

#include <map>

#include "engine/core/scene_object.h"
#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"

namespace {

struct Box {
    // Starts inside out, so that the first vertex sets both ends.
    Vec3 min{1e9f}, max{-1e9f};
};

const Box& BoxOf(const Mesh& mesh) {
    // Kept by mesh id for the whole run: vertices changed later under the same id do not alter the
    // box.
    static std::map<int, Box> s_boxes;
    const auto [known, isNew] = s_boxes.try_emplace(mesh.id());
    if (isNew)
        for (const MeshVertex& vertex : mesh.data().vertices)
            known->second = {glm::min(known->second.min, vertex.position),
                             glm::max(known->second.max, vertex.position)};
    return known->second;
}

}  // namespace

bool Overlap(const Area& one, const Area& other) {
    // Strict comparisons: areas that merely share an edge do not overlap.
    return one.min.x < other.max.x && one.max.x > other.min.x && one.min.y < other.max.y && one.max.y > other.min.y;
}

std::vector<Area> HeroPicture() {
    std::vector<Area> picture;
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    if (!hero || !Camera::main()) return picture;
    std::vector<MeshRenderer*> parts;
    hero->object().GetAllInChildren(parts);
    for (const MeshRenderer* part : parts) {
        if (!part->outline || !part->mesh() || !part->object().activeInHierarchy()) continue;  // a ring, a light
        const Box& box = BoxOf(*part->mesh());
        Area area{Vec2(1e9f), Vec2(-1e9f)};
        // The three bits of the number choose min or max for x, y and z: corner 5 is min.x, max.y,
        // min.z.
        for (int corner = 0; corner < 8; ++corner) {
            const Vec3 place(corner & 1 ? box.min.x : box.max.x, corner & 2 ? box.min.y : box.max.y,
                             corner & 4 ? box.min.z : box.max.z);
            const Vec2 pixel(Camera::main()->WorldToScreenPoint(part->transform().TransformPoint(place)));
            area = {glm::min(area.min, pixel), glm::max(area.max, pixel)};
        }
        picture.push_back(area);
    }
    return picture;
}
