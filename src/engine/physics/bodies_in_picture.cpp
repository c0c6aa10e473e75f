/*
 * Draws bodies between two physics steps by shifting them for the picture and taking the shift
 * back afterwards. BeginStep parks each position in `_way`, and EndStep turns it into the distance
 * covered, so the two belong in pairs around a step. Enter notes each shift for Leave.
 */
#include "engine/physics/bodies_in_picture.h"

#include "engine/core/main_loop.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/solid_world.h"

namespace {

struct Shifted {
    Ref<SceneObject> object;
    unsigned version;
    Vec3 way;
};
std::vector<Shifted> s_shifted;

}  // namespace

void BodiesInPicture::BeginStep() {
    for (Body* body : SolidWorld::bodies()) body->_way = body->transform().position();
}

void BodiesInPicture::EndStep() {
    for (Body* body : SolidWorld::bodies()) body->_way = body->transform().position() - body->_way;
}

void BodiesInPicture::Enter() {
    const float part = Time::sinceStep();
    if (part == 0) return;
    for (Body* body : SolidWorld::bodies()) {
        if (body->isKinematic() || body->_way == Vec3(0)) continue;  // moved by whatever carries it
        Transform& transform = body->transform();
        transform.matrix();  // must be known to be shifted
        transform.ShiftInPicture(body->_way * part);
        s_shifted.push_back({body->object(), transform.version(), body->_way * part});
    }
}

void BodiesInPicture::Leave() {
    // An object that is gone, or whose version has changed since Enter, is left alone: taking the
    // old shift from a new place would displace it.
    for (const Shifted& shifted : s_shifted)
        if (SceneObject* object = shifted.object.Get(); object && object->transform.version() == shifted.version)
            object->transform.ShiftInPicture(-shifted.way);
    s_shifted.clear();
}
