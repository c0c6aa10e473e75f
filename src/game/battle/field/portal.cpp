/*
 * Lets the player through to targetPosition after a wait beside the portal. OnUpdate drives
 * UpdateGauge, which fills a ratio while IsUsable holds and throws it back to zero otherwise; at
 * 1, OpenPortal starts a colour tween whose end enables the trigger. OnTriggerStay then moves an
 * actor of the player's side and closes the portal again. Enabled portals share a static list,
 * from which the one nearest to the player is picked, and a static frame count that holds back the
 * next passage.
 */
#include "game/battle/field/portal.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/material/material.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/shader_property.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/player_side.h"
#include "game/battle/field/portal_gauge.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/looks/utility/tail_animator_updater.h"

namespace {

const PlayerActor* Player() {
    return BattleInstanceManager::instance().playerActor.Get();
}

}  // namespace

void Portal::Describe(Fields& fields) {
    using P = Portal;
    fields.Add<&P::portalTrigger, &P::fillGaugeRadius, &P::fillGaugeTime, &P::portalOpenTime, &P::portalPlaneRenderer,
               &P::offColor, &P::onColor>();
}

void Portal::OnCreated() {
    // Without a capsule among the children the radius stays 0, and both lines tested by CheckWall
    // start at the portal's centre.
    if (const CapsuleCollider* capsule = object().GetInChildren<CapsuleCollider>()) _colliderRadius = capsule->radius();
}

void Portal::OnEnabled() {
    // The list holds raw pointers, so it relies on OnDisabled to take this one out again.
    s_listInitializedPortal.push_back(this);
    portalTrigger->SetEnabled(false);
    _currentGaugeRatio = 0;
    _tween.Kill();
    ShowColor(offColor);
}

void Portal::OnDisabled() {
    std::erase(s_listInitializedPortal, this);
    ReturnGauge();
    _tween.Kill();
}

// ---- Opening

void Portal::OnUpdate() {
    UpdateGauge();
}

bool Portal::IsUsable() const {
    const PlayerActor* player = Player();
    // The order matters: IsNearestPortal and CheckWall use the player without a null check, so
    // that test has to come first. The radius is measured on the flat, so a difference in height
    // does not count, and a distance equal to it still does.
    return player && !player->actorStatus->IsDie() &&
           Length(Flat(player->transform().position() - transform().position())) <= fillGaugeRadius &&
           IsNearestPortal(*this) && !CheckWall();
}

bool Portal::IsNearestPortal(const Portal& portal) {
    const Vec3 position = Player()->transform().position();
    const auto distance = [&](const Portal* other) { return SquaredLength(other->transform().position() - position); };
    // At equal distance min_element keeps the first, which is the portal enabled earlier, so two
    // portals do not fill together for one player.
    const auto nearest = std::min_element(s_listInitializedPortal.begin(), s_listInitializedPortal.end(),
                                          [&](const Portal* a, const Portal* b) { return distance(a) < distance(b); });
    return nearest != s_listInitializedPortal.end() && *nearest == &portal;
}

/// Blocked only when both sides of it are.
bool Portal::CheckWall() const {
    if (!checkWall) return false;
    const Vec3 player = Player()->transform().position(), position = transform().position();
    // A sideways offset, at right angles to the line to the player. With the player straight ahead
    // and a radius of 0.5, the two tests start half a unit to the left and right of the centre, so
    // a wall that covers one edge does not block.
    const Vec3 side = glm::cross(Normalize(player - position), kUp) * _colliderRadius;
    constexpr float kThin = 0.01f;
    return TargetingProcessor::CheckWall(position + side, player, kThin) &&
           TargetingProcessor::CheckWall(position - side, player, kThin);
}

void Portal::UpdateGauge() {
    // A full gauge marks an open portal. It stays open when the player walks off, until
    // ClosePortal or OnEnabled sets the ratio back to 0.
    if (_currentGaugeRatio >= 1) return;
    if (!IsUsable()) {
        if (_currentGaugeRatio > 0) ReturnGauge();
        _currentGaugeRatio = 0;
        return;
    }
    // With a fillGaugeTime of 3, one second adds a third. A single unusable frame before the end
    // loses the whole progress.
    _currentGaugeRatio += Time::delta() / fillGaugeTime;
    if (!_portalGauge) {
        const Ref<SceneObject>& prefab = BattleManager::instance().portalGaugePrefab;
        _portalGauge = UIInstanceManager::instance().GetCachedGauge(prefab)->Get<PortalGauge>();
        _portalGauge->InitializeGauge(transform().position());
    }
    _portalGauge->OnChanged(_currentGaugeRatio);
    if (_currentGaugeRatio >= 1) OpenPortal();
}

void Portal::OpenPortal() {
    _currentGaugeRatio = 1;
    BattleInstanceManager::instance().OnOpenedPortal(*this);
    ReturnGauge();
    ChangeColor(onColor.WithAlpha((onColor.a + 1) * 0.4f), portalOpenTime, eEase::OutBack);
    // Has to follow ChangeColor, which replaces _tween. The trigger is enabled when this first
    // tween is done, portalOpenTime seconds after the gauge was full.
    _tween.OnDone(Bind([this] { OnPeakColor(); }));
}

void Portal::OnPeakColor() {
    portalTrigger->SetEnabled(true);
    ChangeColor(onColor, 2 * portalOpenTime, eEase::Linear);
}

void Portal::ClosePortal() {
    portalTrigger->SetEnabled(false);
    _currentGaugeRatio = 0;
    ReturnGauge();
    ChangeColor(offColor, portalOpenTime, eEase::OutQuad);
}

void Portal::ReturnGauge() {
    // The gauge comes from a cache, so giving it back means switching it off and forgetting it;
    // the next filling asks for one again.
    if (_portalGauge) _portalGauge->object().SetActive(false);
    _portalGauge = nullptr;
}

void Portal::ChangeColor(const Color& color, float seconds, eEase ease) {
    _tween.Kill();
    // Starts from the colour last shown and not from offColor or onColor, so a change of direction
    // halfway does not jump.
    _tween = Tween::Run(this, seconds, [this, from = _currentColor, color](float t) {
                 ShowColor({from.r + (color.r - from.r) * t, from.g + (color.g - from.g) * t,
                            from.b + (color.b - from.b) * t, from.a + (color.a - from.a) * t});
             }).SetEase(ease);
}

void Portal::ShowColor(const Color& color) {
    _currentColor = color;
    static const int s_tint = ShaderPropertyId("_TintColor");
    portalPlaneRenderer->materials().front()->SetColor(s_tint, color);
}

// ---- Going through

void Portal::OnTriggerStay(Collider& other) {
    if (s_ignoreEnterFrameCount > Time::frame()) return;
    Actor* actor = FindPlayerSideActor(other);
    if (!actor) return;
    // Passing at frame 100 sets this to 103: contacts in frames 100 to 102 are ignored and 103
    // counts again. As the count is shared, a portal at the place of arrival does not send the
    // actor on at once.
    s_ignoreEnterFrameCount = Time::frame() + 3;
    actor->transform().SetPosition(targetPosition);
    TailAnimatorUpdater::UpdateAnimator(actor->object(), 5);
    BattleInstanceManager::instance().GetCachedObject(BattleManager::instance().portalMoveEffectPrefab, targetPosition,
                                                      kNoRotation);
    ClosePortal();
}
