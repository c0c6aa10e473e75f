/*
 * Turns the age of an attack into what is seen on the floor: a filling ring, then the burning
 * object, then a burnt one from the battle's cache. Every update asks Times for age, beginning and
 * end, and sets ring and fire from these alone. Enabled grounds enter a shared list, which IsAt
 * and IsNear search. Enabling also resets ring and fire, so that an object can be used again.
 */
#include "game/battle/hitobject/hurting_ground.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/shader_property.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/node_war_trap.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/hitobject/spent_ground.h"
#include "game/battle/hitobject/warned_ground.h"

void HurtingGround::Describe(Fields& fields) {
    fields.Add<&HurtingGround::ring>();
    fields.AddOptional<&HurtingGround::alive, &HurtingGround::spent>();
}

HurtingGround::Span HurtingGround::Times() const {
    // A trap above wins over a hit object, which is only looked for when there is no trap.
    if (const auto* trap = object().GetInParents<NodeWarTrap>())
        return {trap->age(), trap->StartTime(), trap->EndTime()};
    const auto* hit = object().GetInParents<HitObject>();
    if (const MeHitObject* signal = hit ? hit->signal() : nullptr)
        return {float(Time::now() - hit->createTime()), signal->HurtsFrom(), signal->HurtsUntil()};
    constexpr float kAlone = 1, kLasts = 4;  // only looked at
    // Counted from when it was enabled: the ring fills for 1 second and the fire lasts until
    // second 4.
    return {float(Time::now() - _shownAt), kAlone, kLasts};
}

bool HurtingGround::IsThere() const {
    return ring->enabled() || (alive && alive->activeSelf());
}

bool HurtingGround::IsAt(const Vec3& place) {
    // The ring's shape is asked even while the ring is switched off and the fire burns, so it has
    // to match the fire's extent.
    return std::ranges::any_of(
        s_seen, [&](const HurtingGround* ground) { return ground->IsThere() && ground->ring->Covers(place); });
}

bool HurtingGround::IsNear(const Vec3& place, float distance) {
    return std::ranges::any_of(s_seen, [&](const HurtingGround* ground) {
        // Measured on the floor to the middle of the ring, not to its edge.
        return ground->IsThere() && Length(Flat(ground->ring->transform().position() - place)) < distance;
    });
}

void HurtingGround::OnDisabled() {
    // The list holds bare pointers, so one left behind would dangle once the component is gone.
    std::erase(s_seen, this);
}

void HurtingGround::OnEnabled() {
    s_seen.push_back(this);
    _shownAt = Time::now();
    ring->Fill(0);
    ring->SetEnabled(true);
    if (alive) alive->SetActive(false);
}

/// In the picture after this one it would no longer be there, with the attack that it belongs to.
void HurtingGround::Cool() {
    // Updates past the end come here again; only the first finds the fire lit, so just one burnt
    // patch is left.
    if (!alive->activeSelf()) return;
    alive->SetActive(false);
    const SoftShape* burnt = alive->GetInChildren<SoftShape>();
    if (!burnt || !spent || !BattleInstanceManager::Exists()) return;
    const Transform& place = burnt->transform();
    BattleInstanceManager::instance()
        .GetCachedObject(spent, place.position(), place.rotation())
        ->Need<SpentGround>()
        .Follow(*burnt);
}

/// As other warnings do.
void HurtingGround::WaitForItsTurn(float secondsLeft) {
    constexpr float kPale = 0.4f, kTurns = 0.2f;
    static const int s_tint = ShaderPropertyId("_TintColor");
    const bool waits =
        WarnedGround::Exists() && WarnedGround::instance().StrikesBefore(ring->transform().position(), secondsLeft);
    // Moves by 5 per second, so going from 1 to 0.4 takes 0.12 seconds.
    const float shade = MoveTowards(_shade, waits ? kPale : 1, Time::delta() / kTurns);
    // Stores the new shade and compares the old one, so the property block is only set on a
    // change.
    if (std::exchange(_shade, shade) == shade) return;
    PropertyBlock tint;
    tint.Set(s_tint, Vec4(1, 1, 1, shade));
    ring->SetPropertyBlock(tint);
}

void HurtingGround::OnUpdate() {
    constexpr float kGrows = 0.12f, kSmall = 0.4f;
    const Span span = Times();
    const bool hurts = span.age >= span.begins;
    // Half way to its beginning the ring is half full. With a beginning of 0 there is nothing to
    // divide by, and it is full at once.
    ring->Fill(span.begins > 0 ? Clamp01(span.age / span.begins) : 1);
    // Not its object: it may be the one that this is on, and would never come back.
    ring->SetEnabled(span.age < (alive ? span.begins : span.ends));
    WaitForItsTurn(span.begins - span.age);
    if (!alive) return;
    // Ends one frame early: with an end of 4 and frames of 0.1 seconds, it cools at about 3.9.
    if (span.age + Time::delta() >= span.ends) return Cool();
    const float size = InverseLerp(0, kGrows, span.age - span.begins);
    // The ring above goes off by the same comparison that lights this, so no frame lies between
    // them.
    alive->SetActive(hurts);
    // A ring that grew would pass over whoever stands in its middle.
    alive->transform.SetLocalScale(Vec3(ring->inner > 0 ? 1 : Lerp(kSmall, 1.f, size)));
}
