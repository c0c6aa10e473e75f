/*
 * Runs a ground warning from its start to its return to the pool. Initialization clears what the
 * last use left behind; after that OnUpdate drives fade, fill and life time, while OnLateUpdate
 * lays a line along the ground to where it ends. Every way of ending goes through
 * FinalizeAttackIndicator, which only starts the fade, and the object is switched off once that is
 * over, unless it is disabled from outside. While enabled it is listed in WarnedGround, and the
 * questions about places are answered from its current shapes and transform.
 */
#include "game/battle/hitobject/attack_indicator.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/effects/soft_shape.h"
#include "game/battle/hitobject/hit_surface.h"
#include "game/battle/hitobject/light_fan.h"
#include "game/battle/hitobject/me_attack_indicator.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"

namespace {

constexpr float kFadeSeconds = 0.2f;
constexpr float kLineHeight = 0.05f;
constexpr std::size_t kMostFound = 100;
constexpr const char* kSafe = "Safe";          // a place in the middle of what strikes all around
constexpr Color kHeld = Color::Hex(0xB4B0BC);  // no colour: only what strikes is red

}  // namespace

void AttackIndicator::Describe(Fields& fields) {
    fields.AddOptional<&AttackIndicator::lineRootTransform>();
}

// Runs once per object, however often it is reused, because the colours noted here are the ones
// SetHeld(false) restores. Gathering them again while held would make the grey permanent.
void AttackIndicator::CollectRenderers() {
    if (std::exchange(_collected, true)) return;
    _tint.Collect(object());
    std::vector<SoftShape*> shapes;
    object().GetAllInChildren(shapes);
    for (SoftShape* shape : shapes) {
        const bool isBlue = shape->color.b > shape->color.r;
        if (shape->object().name == kSafe)
            _safe.emplace_back(shape);
        else if (FillsUp(shape->shape) && !isBlue)
            _shapes.emplace_back(shape, shape->color);
    }
    _light = object().GetInChildren<LightFan>();
}

void AttackIndicator::SetHeld(bool held) {
    if (std::exchange(_held, held) == held) return;
    for (const auto& [shape, color] : _shapes) shape->color = held ? kHeld.WithAlpha(color.a) : color;
}

void AttackIndicator::StandBack(bool back) {
    // Ignored once it is hiding, since setting the fade time back to 0 would put off its end.
    if (_hiding || std::exchange(_standsBack, back) == back) return;
    _fadeFrom = _alpha;
    _fadeTime = 0;
}

// The settings must be owned by a shared_ptr, or shared_from_this throws. CollectRenderers has to
// come before SetHeld, ShowProgress and UpdateFade, which work on what it gathers. Alpha starts at
// 0, so the warning fades in.
void AttackIndicator::InitializeAttackIndicator(const MeAttackIndicator& meAttackIndicator, const Actor* attacker) {
    _attacker = attacker;
    _meAttackIndicator = meAttackIndicator.shared_from_this();
    _remainLifeTime = _fillTime = _age = 0;
    _end.reset();
    CollectRenderers();
    _alpha = _fadeFrom = _fadeTime = 0;
    _hiding = _standsBack = false;
    SetHeld(false);
    ShowProgress(0);
    UpdateFade(0);
    if (meAttackIndicator.indicatorType == MeAttackIndicator::eIndicatorType::Line) {
        const Vec3 scale = lineRootTransform->transform.localScale();
        lineRootTransform->transform.SetLocalScale({meAttackIndicator.lineWidth, scale.y, scale.z});
    } else if (meAttackIndicator.createPositionType != MeAttackIndicator::eCreatePositionType::WorldPosition) {
        // As large as the blow, however large the attacker is on whom it hangs.
        const float scale = object().parent() ? object().parent()->transform.scale().x : 1;
        // Under an attacker of scale 1.25 a radius of 2 becomes a local 1.6, which is 2 again in
        // the world.
        transform().SetLocalScale(Vec3(meAttackIndicator.areaRadius / scale));
    }
}

void AttackIndicator::SetLifeTime(float lifeTime) {
    _remainLifeTime = _fillTime = lifeTime;
}

void AttackIndicator::StayWhileHeComes(float seconds) {
    if (_meAttackIndicator->indicatorType != MeAttackIndicator::eIndicatorType::Line || seconds <= 0)
        return FinalizeAttackIndicator();
    // Fixed in the world at this moment. As he moves along the line, OnLateUpdate shortens it
    // towards this point instead of measuring anew. The fill time is left alone.
    _end = transform().position() + transform().forward() * MeasureLine();
    _remainLifeTime = seconds;
}

void AttackIndicator::FinalizeAttackIndicator() {
    _fadeFrom = _alpha;
    _fadeTime = 0;
    _hiding = true;
}

void AttackIndicator::UpdateFade(float seconds) {
    _fadeTime = std::min(_fadeTime + seconds, kFadeSeconds);
    constexpr float kPale = 0.4f;
    const float target = _hiding ? 0 : _standsBack ? kPale : 1;
    // The fade starts from the alpha it had when the target changed, so turning round half way
    // makes no jump. Half way in time, OutQuad is already at 0.75.
    _alpha = Lerp(_fadeFrom, target, Ease(eEase::OutQuad, _fadeTime / kFadeSeconds));
    _tint.SetAlpha(_alpha);
}

void AttackIndicator::ShowProgress(float progress) {
    for (const auto& [shape, color] : _shapes) shape->Fill(progress);
    if (_light) _light->filled = progress;
}

void AttackIndicator::OnUpdate() {
    if (!_meAttackIndicator) return;
    const float seconds = Time::delta();
    _age += seconds;
    // Without the check for hiding, a lost attacker would restart the fade in every frame and the
    // warning would never go.
    if (!_hiding && MonsterActor::HasLost(_attacker.Get())) FinalizeAttackIndicator();
    if (_fadeTime < kFadeSeconds) UpdateFade(seconds);
    if (_hiding && _fadeTime >= kFadeSeconds) return object().SetActive(false);
    if (_fillTime > 0) ShowProgress(progress());
    // A life time of 0 does not run out: such a warning waits for FinalizeAttackIndicator from
    // elsewhere.
    if (_remainLifeTime <= 0) return;
    _remainLifeTime -= seconds;
    if (_remainLifeTime <= 0) FinalizeAttackIndicator();
}

void AttackIndicator::OnLateUpdate() {
    if (!_meAttackIndicator || _meAttackIndicator->indicatorType != MeAttackIndicator::eIndicatorType::Line) return;
    Transform& line = lineRootTransform->transform;
    const Vec3 position = transform().position();
    line.SetPosition({position.x, kLineHeight, position.z});
    // Measured along the line's direction and held at 0 once he has passed the end, so the line
    // never turns backwards.
    const float length = _end ? std::max(glm::dot(*_end - position, transform().forward()), 0.f) : MeasureLine();
    // Divided by the world scale: 8 metres under a scale of 1.25 need a local length of 6.4.
    line.SetLocalScale({line.localScale().x, line.localScale().y, length / transform().scale().z});
}

bool AttackIndicator::IsNear(const Vec3& place, float distance) const {
    if (!_meAttackIndicator || _hiding) return false;
    // The world scale serves as the radius here, as InitializeAttackIndicator sets it from
    // areaRadius.
    if (_meAttackIndicator->indicatorType == MeAttackIndicator::eIndicatorType::Prefab)
        return Length(Flat(place - transform().position())) < transform().scale().x + distance;
    const Transform& line = lineRootTransform->transform;
    const Vec3 way = Flat(place - line.position());
    const float along = glm::dot(way, line.forward()), aside = std::fabs(glm::dot(way, line.right()));
    // A line of length 8 and width 2, asked with distance 1, reaches from -1 to 9 along itself and
    // 2 to either side.
    return along > -distance && along < line.scale().z + distance && aside < line.scale().x / 2 + distance;
}

bool AttackIndicator::Covers(const Vec3& place) const {
    if (!_meAttackIndicator || _hiding) return false;
    return (_light && _light->Covers(place)) ||
           std::ranges::any_of(_shapes, [&](const auto& shape) { return shape.first->Covers(place); });
}

bool AttackIndicator::Spares(const Vec3& place) const {
    return !_hiding && std::ranges::any_of(_safe, [&](const Ref<SoftShape>& safe) { return safe->Covers(place); });
}

void AttackIndicator::OnEnabled() {
    WarnedGround::instance().Add(*this);
}

/// Also when only the one it is attached to was switched off: it must not come back with him.
void AttackIndicator::OnDisabled() {
    if (WarnedGround::Exists()) WarnedGround::instance().Remove(*this);
    object().SetActive(false);
}

/// As far as a shot along it would fly.
float AttackIndicator::MeasureLine() const {
    const MeAttackIndicator& line = *_meAttackIndicator;
    std::array<RayHit, kMostFound> found;
    const int count = Physics::SphereCast(transform().position(), line.sphereCastRadius, transform().forward(),
                                          line.lineMaxDistance, Layers::kDefault, found);
    // The first hit that stops the line decides, not the smallest distance, so the result relies
    // on the order of the hits. At most kMostFound of them are looked at.
    for (int i = 0; i < count; ++i) {
        const RayHit& hit = found[std::size_t(i)];
        const eHitSurface surface = HitSurfaceOf(*hit.collider);
        // It may lie on the floor from its beginning.
        if ((surface == eHitSurface::Plane && hit.distance > 0) ||
            (surface == eHitSurface::GroundQuad && !line.quadThrough) ||
            (surface == eHitSurface::Wall && !line.wallThrough))
            return hit.distance;
    }
    return line.lineMaxDistance;
}
