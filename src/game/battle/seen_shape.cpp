/*
 * Measures which part of the ground a boss covers in the picture, fades him while the hero is
 * hidden there, and finds the hero a way out. Measure() turns his meshes into the ellipse _middle
 * and _half, relative to where he stands; Hides() and Out() both work from it. A _half of zero
 * means that there is nothing to cover anybody, and both then treat every place as free.
 */
#include "game/battle/seen_shape.h"

#include <algorithm>
#include <vector>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/player_actor.h"

namespace {

constexpr Vec2 kHero(1.1f, 1.3f);  // half of what he covers himself, and a hand's breadth of floor

/// Metres on the ground that one metre of height covers.
float Slope() {
    // A metre of height lifts a point in the picture by up.y, a metre of ground by up.z, so their
    // ratio converts one into the other: an up of (0, 0.6, 0.8) gives 0.75. A level camera has no
    // such ratio and gets 0.
    const Camera* camera = Camera::main();
    const Vec3 up = camera ? camera->transform().up() : Vec3(0, 1, 1);
    return up.z > 0 ? up.y / up.z : 0;
}

/// Feelers and tips are left out.
Vec2 Extent(std::vector<float>& places) {
    // 0.4 percent are dropped at either end: 4 of 1000, none of 100. The places get reordered and
    // must not be empty.
    constexpr float kTips = 0.004f;
    const auto tips = std::ptrdiff_t(kTips * float(places.size()));
    std::ranges::nth_element(places, places.begin() + tips);
    const float low = places[std::size_t(tips)];
    std::ranges::nth_element(places, places.end() - 1 - tips);
    return {low, places[places.size() - 1 - std::size_t(tips)]};
}

}  // namespace

void SeenShape::OnUpdate() {
    constexpr float kEvery = 0.1f, kFaint = 0.6f, kSeconds = 0.2f;
    const PlayerActor* hero = BattleInstanceManager::instance().playerActor.Get();
    const bool hides = hero && Hides(hero->transform().position());
    // Fading runs each frame at 0.6 / 0.2 = 3 a second, so a full change takes 0.2 seconds; only
    // measuring waits for its turn.
    SetFaint(MoveTowards(_faint, hides ? kFaint : 0, kFaint / kSeconds * Time::delta()));
    _lookAgain -= Time::delta();
    if (_lookAgain > 0) return;
    _lookAgain = kEvery;
    Measure();
}

void SeenShape::OnDisabled() {
    // No update follows that could bring his meshes back from being faint.
    SetFaint(0);
}

/// Whoever stands before him hides a part of him instead.
bool SeenShape::Hides(const Vec3& hero) const {
    constexpr Vec2 kBody(0.3f, 0.5f), kStill(0.3f, 0.3f);  // so that nobody flickers
    const Vec2 place(hero.x - transform().position().x, hero.z - transform().position().z);
    if (_half == Vec2(0) || place.y < 0) return false;
    // Once he is faint the ellipse is 0.3 wider: with a _half.x of 1 the hero is hidden from 1.3
    // inwards, but is out again only at 1.6.
    const Vec2 inside = (place + Vec2(0, kBody.y) - _middle) / (_half + kBody + (_faint > 0 ? kStill : Vec2(0)));
    return glm::dot(inside, inside) < 1;
}

void SeenShape::SetFaint(float faint) {
    if (_faint == faint) return;
    _faint = faint;
    std::vector<MeshRenderer*> parts;
    object().GetAllInChildren(parts);
    for (MeshRenderer* part : parts) part->faint = faint;
}

void SeenShape::Measure() {
    constexpr float kFollows = 0.7f;
    constexpr std::size_t kEach = 5;  // points of his meshes
    const float slope = Slope();
    const Vec3 here = transform().position();
    std::vector<float> aside, deep;
    std::vector<MeshRenderer*> parts;
    object().GetAllInChildren(parts);
    for (const MeshRenderer* part : parts) {
        if (!part->mesh() || !part->outline || !part->object().activeInHierarchy()) continue;
        const std::vector<MeshVertex>& points = part->mesh()->data().vertices;
        for (std::size_t i = 0; i < points.size(); i += kEach) {
            const Vec3 point = part->transform().TransformPoint(points[i].position) - here;
            aside.push_back(point.x);
            // Height counts as depth: with a slope of 0.75, a point 2 metres up at z 0.5 covers
            // the ground at z 2.
            deep.push_back(point.z + point.y * slope);
        }
    }
    if (aside.empty()) return void(_half = Vec2(0));
    const Vec2 x = Extent(aside), z = Extent(deep);
    const Vec2 middle((x.x + x.y) / 2, (z.x + z.y) / 2), half((x.y - x.x) / 2, (z.y - z.x) / 2);
    // The first measurement is taken whole, later ones by 70 percent: a half of 1 that should be 2
    // becomes 1.7, then 1.91.
    const float share = _half == Vec2(0) ? 1 : kFollows;  // a wing that beats moves nobody
    _middle = glm::mix(_middle, middle, share);
    _half = glm::mix(_half, half, share);
}

/// Of places all around him, rather those beside him: behind him only a hole in him would show a hero's feet.
Vec2 SeenShape::Out(const Vec2& hero, float reach, const Refuses& refuses) const {
    constexpr int kPlaces = 24;
    constexpr float kTooFar = 4, kArms = 1.1f, kBehind = 4;
    constexpr float kCorners = 6;  // between an ellipse and a rectangle
    if (_half == Vec2(0)) return Vec2(0);
    // The shape grows by the hero's own size and shifts towards the camera, since his body covers
    // ground behind his feet too.
    const Vec2 half = _half + kHero, middle = _middle - Vec2(0, kHero.y);
    const float body = ColliderUtil::GetRadius(Get<Collider>()) + kArms, away = glm::length(hero);
    const Vec2 inside = glm::abs((hero - middle) / half);
    // Also who leaps, and is seen elsewhere, comes down with all of his body.
    if (std::pow(inside.x, kCorners) + std::pow(inside.y, kCorners) >= 1)
        return away < body && away > 0 ? hero * (body / away - 1) : Vec2(0);
    Vec2 best(0);
    float least = 1e9f;
    for (int i = 0; i < kPlaces; ++i) {
        const float angle = 2 * kPi * float(i) / kPlaces;
        const Vec2 around(std::sin(angle), std::cos(angle)), sides = glm::pow(glm::abs(around), Vec2(kCorners));
        // Scales the direction onto the rounded rectangle. Along an axis it reaches the full half;
        // at 45 degrees the sum is 0.25 and its sixth root 0.794, so it reaches 0.89 of both
        // halves, where an ellipse has 0.71.
        const Vec2 edge = middle + half * around / std::pow(sides.x + sides.y, 1 / kCorners);
        const Vec2 place = edge * std::max(body / glm::length(edge), 1.f), way = place - hero;
        // All costs are in metres of way. A place straight behind him and 1 metre off costs 5, so
        // one beside him at 3 metres wins. Refused ways and places out of reach only cost more, so
        // there is a result even if nothing better is left.
        const float cost = glm::length(way) + kTooFar * std::max(glm::length(place) - reach, 0.f) +
                           kBehind * std::max(around.y, 0.f) +
                           (refuses && refuses(Vec3(way.x, 0, way.y)) ? kTooFar : 0);
        if (cost >= least) continue;
        least = cost;
        best = way;
    }
    return best;
}

Vec3 SeenShape::WayOut(const Vec3& hero, float reach, const Refuses& refuses) const {
    const Vec3 place = hero - transform().position();
    const Vec2 way = Out({place.x, place.z}, reach, refuses);
    return {way.x, 0, way.y};
}
