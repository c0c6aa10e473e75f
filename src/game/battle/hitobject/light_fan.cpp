/*
 * Measures how far light gets in each of many directions, and draws it on the floor as ribbons.
 * OnLateUpdate casts the rays and fills _reach; Covers, DrawBand and LightShade read it, so the
 * picture and the answer about a place follow the same walls. Before the first measurement Draw
 * shows nothing and Covers ignores walls. The value of filled decides between one full band and
 * the look of a warning.
 */
#include "game/battle/hitobject/light_fan.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/camera_view.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/environment.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/hitobject/hit_object.h"

namespace {

constexpr float kStep = 2.5f;  // degrees between two looks for walls
constexpr float kOverGround = 0.12f, kWallHeight = 0.5f;

}  // namespace

void LightFan::Describe(Fields& fields) {
    Renderer::Describe(fields);
    fields.Add<&LightFan::color, &LightFan::angle, &LightFan::radius, &LightFan::inner, &LightFan::brightness,
               &LightFan::cover>();
    fields.AddOptional<&LightFan::stretched>();
}

float LightFan::range() const {
    // Only the x scale counts, so the object has to be scaled evenly on the floor for the range to
    // fit.
    return radius * transform().scale().x;
}

Vec3 LightFan::Direction(std::size_t index) const {
    // The first index lies at minus half the angle, the last at plus half. It needs two entries or
    // more, or the division is by zero.
    const float yaw = angle * (float(index) / float(_reach.size() - 1) - 0.5f);
    return AngleAxis(yaw, kUp) * transform().forward();
}

bool LightFan::Covers(const Vec3& place) const {
    const Vec3 there = Flat(place - transform().position());
    if (Length(there) >= range() || Length(there) < range() * inner) return false;
    // Negative to the left, in the same order as the indices of _reach.
    const float yaw = AngleBetween(transform().forward(), there) * (glm::dot(there, transform().right()) < 0 ? -1 : 1);
    if (std::fabs(yaw) > angle / 2) return false;
    if (_reach.size() < 2) return true;  // not yet measured
    constexpr float kPillar = 1.1f;      // nobody stands in what throws the shadow
    // Turns the yaw back into a fractional index. With 90 degrees there are 38 looks, so straight
    // ahead is 18.5 and falls between looks 18 and 19.
    const float look = (yaw / angle + 0.5f) * float(_reach.size() - 1);
    // Between two looks the shadow may begin anywhere: only where both end at a wall is one safe.
    return Length(there) < std::max(_reach[std::size_t(look)], _reach[std::size_t(std::ceil(look))]) + kPillar;
}

/// What shone has fallen.
bool LightFan::IsOut(const HitObject& beam) {
    const int source = beam.statusStructForHitObject().actorInstanceId;
    const Actor* actor = BattleInstanceManager::instance().FindActorByInstanceId(source);
    // An attacker that can no longer be found counts as fallen.
    return !actor || actor->actorStatus->IsDie();
}

void LightFan::OnLateUpdate() {
    if (auto* beam = object().GetInParents<HitObject>(); beam && IsOut(*beam)) return beam->FinalizeHitObject(true);
    // The 2 extra give both edges a look even for a tiny angle, and keep the gaps within kStep:
    // 360 degrees make 146 looks and 145 gaps of about 2.48.
    _reach.resize(std::size_t(angle / kStep) + 2);
    const Vec3 middle = transform().position();
    for (std::size_t i = 0; i < _reach.size(); ++i) {
        Vec3 point, normal;
        const bool ends = HitObject::CheckRaycastWall(middle, Direction(i), range(), kWallHeight, point, normal);
        _reach[i] = ends ? Length(Flat(point - middle)) : range();
    }
    // Follows the look in the middle: with a range of 10 and a wall at 4, its length is scaled to
    // 0.4.
    if (stretched) stretched->transform.SetLocalScale({1, 1, _reach[_reach.size() / 2] / range()});
}

/// A large one would be one red sheet: rings let the floor through, and close just before it hurts.
void LightFan::Draw(DrawList& list, const CameraView& view) {
    if (_reach.size() < 2 || !view.Sees(Flat(transform().position()), range())) return;
    constexpr float kEmpty = 0.55f, kBetweenRings = 0.55f, kRing = 1.6f, kNarrow = 0.45f, kCloses = 0.8f,
                    kAllRound = 90;
    if (filled >= 1) return DrawBand(list, inner, 1, 1);
    if (angle >= kAllRound) LightShade(list);
    // Filling starts at the inner edge, not at the middle: with inner at 0.5 and half the time
    // gone, it has reached 0.75.
    const float reached = Lerp(inner, 1.f, filled);
    const bool isLarge = angle >= kAllRound && range() * (1 - inner) > 4.5f;
    // The pale whole is drawn first, so that the full extent shows from the start; the stronger
    // bands go on top of it.
    DrawBand(list, inner, 1, isLarge ? kBetweenRings : kEmpty);
    if (!isLarge) return DrawBand(list, inner, reached, 1);
    const float ring = kRing / range();
    // Until 0.8 is filled a ring takes 0.45 of its 1.6 metres; at 0.9 it takes 0.725, and towards
    // 1 the gaps close.
    const float wide = ring * Lerp(kNarrow, 1.f, Clamp01((filled - kCloses) / (1 - kCloses)));
    for (float from = inner; from < 1; from += ring)
        DrawBand(list, from, std::min(from + wide, 1.f), from < reached ? 1 : kEmpty);
}

/// Where it asks to hide one sees where: behind each thing on the floor that stands in its way that is lit.
void LightFan::LightShade(DrawList& list) const {
    constexpr float kThing = 0.6f, kBrightness = 1, kCover = 0, kSoftness = 0.05f;  // its depth in metres; …
    const Ground* ground = BattleInstanceManager::instance().currentGround.Get();
    const Vec3 middle = Flat(transform().position()) + kUp * kOverGround;
    const PackedColor light = Pack(Tinted(Color::Hex(0xC8D8FF).WithAlpha(0.3f)));
    list.BeginRibbon(true);
    for (std::size_t i = 0; i < _reach.size(); ++i) {
        const float behind = std::clamp(_reach[i] + kThing, range() * inner, range());
        // Shade counts only where the floor goes on behind the obstacle, so walls at the edge of
        // the ground light nothing. Without a ground each obstacle counts.
        const bool isShade = _reach[i] < range() && (!ground || ground->IsInQuadBound(middle + Direction(i) * behind));
        // Unshaded looks put both vertices at the range. That gives the ribbon no width there but
        // keeps its pairs in step.
        for (const float way : {isShade ? behind : range(), range()})
            list.AddRibbonVertex({middle + Direction(i) * way, light, 0, kBrightness, kCover, kSoftness});
    }
}

/// Both ends are shares of its radius.
void LightFan::DrawBand(DrawList& list, float from, float to, float strength) const {
    const Vec3 middle = Flat(transform().position()) + kUp * kOverGround;
    Color shade = Tinted(color);
    shade.a *= strength;
    const PackedColor tinted = Pack(shade);
    if (tinted[3] == 0) return;
    // Its edges are soft, a whole circle has none.
    const float side = angle < 360 ? 1 : 0, softness = angle < 360 ? 0.4f : 0.05f;
    list.BeginRibbon(true);
    for (std::size_t i = 0; i < _reach.size(); ++i) {
        // Runs from -1 to 1 across a sector. For a whole circle it stays 0, so no soft seam shows
        // where the first and last look meet.
        const float across = side * (2 * float(i) / float(_reach.size() - 1) - 1);
        RibbonVertex vertex{middle, tinted, across, brightness, cover, softness};
        // A wall in front of the band folds it to nothing instead of turning it inside out: with a
        // range of 10, a band from 0.5 and a wall at 3, both ends are 5.
        const float begins = range() * from, ends = std::max(std::min(_reach[i], range() * to), begins);
        vertex.position = middle + Direction(i) * begins;
        list.AddRibbonVertex(vertex);
        vertex.position = middle + Direction(i) * ends;
        list.AddRibbonVertex(vertex);
    }
}
