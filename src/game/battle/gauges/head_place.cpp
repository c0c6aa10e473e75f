/*
 * Turns the world position of an actor into pixels of the screen. Follow keeps what stays the
 * same, the height and the offset, while Apply reads the position anew at each call and projects
 * it.
 */
#include "game/battle/gauges/head_place.h"

#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "game/battle/actor.h"
#include "game/battle/collider_util.h"

void HeadPlace::Follow(const Actor& actor) {
    _target = actor.object();
    _offsetY = actor.gaugeOffsetY;
    if (const Collider* collider = actor.object().GetInChildren<Collider>())
        _targetHeight = ColliderUtil::GetHeight(collider);
}

void HeadPlace::Apply(Transform& part) const {
    const Camera* camera = Camera::main();
    if (!_target || !camera) return;
    Vec3 place = _target->transform.position();
    // Over the ground, also for who digs below it.
    place.y = std::max(place.y, 0.f) + _targetHeight + _offsetY;
    // The depth of the projection is dropped, since the part lies flat on its canvas.
    part.SetPosition(Vec3(Vec2(camera->WorldToScreenPoint(place)), 0));
}

FigureOnScreen::FigureOnScreen(const Actor& actor) {
    const Vec3 place = actor.transform().position();
    const Collider* body = actor.GetCollider();
    feet = Vec2(Camera::main()->WorldToScreenPoint(place));
    // Without a collider the height is 0, and head and feet fall on the same pixel.
    head = Vec2(Camera::main()->WorldToScreenPoint(place + kUp * (body ? ColliderUtil::GetHeight(body) : 0)));
}
