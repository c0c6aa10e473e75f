/*
 * Runs a pooled pickup from its appearance until it is taken, left behind or out of time. Each
 * frame settles the jump, then the pull towards the player, then the distance to him, and last the
 * ending and the life time. An orb that is taken and an item whose time is over both go through
 * StartEndAnimation, which fades the effects before the object is turned off; a soul, or an item
 * left too far behind, goes at once. A static list holds the enabled items, to count them or clear
 * them together. As objects are used again, OnEnabled has to undo what the last use left.
 */
#include "game/nodewar/node_war_item.h"

#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/sound/sound_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/player_actor.h"

namespace {

constexpr float kItemValidDistance = 30;
constexpr float kLifeTimeWarning = 2;
constexpr float kVanishTime = 0.3f;

}  // namespace

void NodeWarItem::Describe(Fields& fields) {
    using N = NodeWarItem;
    fields.Add<&N::itemType, &N::getRange, &N::mainObject>();
    fields.AddOptional<&N::areaEffectTransform, &N::particleSystemRenderer, &N::trailTransform>();
    fields.Add<&N::useJumpAnimation>();
    fields.AddOptional<&N::jumpTransform>();
    fields.Add<&N::jumpPower, &N::jumpStartY, &N::jumpEndY, &N::jumpDuration, &N::secondJumpPower,
               &N::secondJumpDuration, &N::pullStartSpeed, &N::pullAcceleration, &N::lifeTime>();
    fields.AddOptional<&N::lifeTimeTweenAnimation>();
}

// ---- All of them

void NodeWarItem::DisableAllItem() {
    while (!s_listInitializedNodeWarItem.empty()) s_listInitializedNodeWarItem.back()->object().SetActive(false);
}

// Counts every kind, souls and fading items too. The distance is taken flat and squared, which
// saves the root, and the edge is outside: with a radius of 5, an item 3 and 4 away gives 25 < 25
// and is not counted.
int NodeWarItem::GetActiveItemCount(const Vec3& center, float radius) {
    return int(std::count_if(s_listInitializedNodeWarItem.begin(), s_listInitializedNodeWarItem.end(),
                             [&](const NodeWarItem* item) {
                                 return SquaredLength(Flat(item->transform().position() - center)) < radius * radius;
                             }));
}

// ---- Shown

void NodeWarItem::OnCreated() {
    if (particleSystemRenderer) _particleTint.Collect(*particleSystemRenderer);
}

void NodeWarItem::OnEnabled() {
    s_listInitializedNodeWarItem.push_back(this);
    _waitEndAnimation = _pullStarted = false;
    _alphaRemainTime = _remainTweenTime = 0;
    mainObject->SetActive(true);
    if (areaEffectTransform) areaEffectTransform->transform.SetLocalScale(Vec3(1));
    _particleTint.SetAlpha(1);
    if (trailTransform) trailTransform->SetActive(false);
    if (useJumpAnimation) {
        // Without a power or a duration for the second jump, the first one is already the last.
        _lastJump = secondJumpPower == 0 || secondJumpDuration == 0;
        jumpTransform->transform.SetLocalPosition({0, jumpStartY, 0});
        Jump(jumpPower, jumpDuration);
    }
    // The vanishing of an earlier use may have left this at scale 0.
    if (lifeTime > 0 && lifeTimeTweenAnimation) lifeTimeTweenAnimation->transform().SetLocalScale(Vec3(1));
    _remainLifeTime = lifeTime;
}

void NodeWarItem::OnDisabled() {
    // DisableAllItem takes the last entry until the list is empty, so its loop ends only because
    // each item removes itself here.
    std::erase(s_listInitializedNodeWarItem, this);
    // A tween that outlived this use would go on moving the object, or start its end animation,
    // after the pool has handed it out again.
    _jumpTween.Kill();
    _vanishTween.Kill();
}

void NodeWarItem::OnUpdate() {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    UpdateJump();
    if (player) {
        UpdatePull(Flat(player->transform().position() - transform().position()));
        // Measured anew, because the pull has just moved the item.
        UpdateDistance(Length(Flat(player->transform().position() - transform().position())), player->actorRadius);
    }
    UpdateEndAnimation();
    UpdateLifeTime();
}

// ---- It jumps in and flies to the player

void NodeWarItem::Jump(float power, float duration) {
    _jumpTween = Tween::JumpLocal(jumpTransform, {0, jumpEndY, 0}, power, duration).SetEase(eEase::Linear);
    _jumpRemainTime = duration;
}

void NodeWarItem::UpdateJump() {
    if (!IsDue(_jumpRemainTime)) return;
    // The exchange lets the second jump start once. With the default values the first jump takes 1
    // s and the second 0.5 s, so the pull begins after 1.5 s.
    if (!std::exchange(_lastJump, true)) return Jump(secondJumpPower, secondJumpDuration);
    _pullStarted = true;
    _pullSpeed = pullStartSpeed;
    if (trailTransform) trailTransform->SetActive(true);
}

void NodeWarItem::UpdatePull(const Vec3& wayToPlayer) {
    if (!_pullStarted) return;
    _pullSpeed += pullAcceleration * Time::delta();
    // The step is never longer than the way that is left, so a fast item lands on the player
    // instead of shooting past him.
    transform().SetPosition(transform().position() + ClampLength(wayToPlayer, _pullSpeed * Time::delta()));
}

// ---- It is taken, or left behind

void NodeWarItem::UpdateDistance(float distance, float playerRadius) {
    // In the air it cannot be taken yet, and once the end has begun it must not be taken a second
    // time.
    if (_jumpRemainTime > 0 || _waitEndAnimation) return;
    if (distance < playerRadius + getRange)
        OnGetItem();
    else if (distance > kItemValidDistance)
        object().SetActive(false);
}

void NodeWarItem::OnGetItem() {
    const Vec3 position = transform().position();
    BattleManager& battle = BattleManager::instance();
    SoundManager::instance().PlaySFX(itemType == Soul ? "NodeWarSoul" : "NodeWarItem");
    switch (itemType) {
        case Soul:
            battle.OnGetSoul(position);
            // A soul leaves without the fade that the orbs get.
            return object().SetActive(false);
        case HealOrb:
            battle.OnGetHealOrb(position);
            break;
        case BoostOrb:
            battle.OnGetBoostOrb(position);
            break;
        case SpHealOrb:
            battle.OnGetSpHealOrb(position);
            break;
        case InvincibleOrb:
            battle.OnGetInvincibleOrb(position);
            break;
        default:
            return;  // nothing of that kind is placed anywhere
    }
    StartEndAnimation();
}

void NodeWarItem::StartEndAnimation() {
    _waitEndAnimation = true;
    _alphaRemainTime = AlphaTime;
    mainObject->SetActive(false);
}

void NodeWarItem::UpdateEndAnimation() {
    if (_alphaRemainTime <= 0) return;
    // Kept until the end of the method, so that the last values are set before the object is
    // turned off.
    const bool done = IsDue(_alphaRemainTime);
    const float left = _alphaRemainTime / AlphaTime;
    _particleTint.SetAlpha(left);
    // Shrinks from 1 to 0.8, fast at first: at half time OutQuad gives 0.75, and the scale is
    // already 0.85.
    if (areaEffectTransform)
        areaEffectTransform->transform.SetLocalScale(Vec3(Lerp(1.f, 0.8f, Ease(eEase::OutQuad, 1 - left))));
    if (done) object().SetActive(false);
}

void NodeWarItem::UpdateLifeTime() {
    if (_waitEndAnimation) return;
    // First the life time runs out, then the warning. With a lifeTime of 10 it warns at 10 s,
    // shrinks at 12 s, and fades from 12.3 s on. Until that fade it can still be taken.
    if (IsDue(_remainLifeTime)) {
        if (lifeTimeTweenAnimation) lifeTimeTweenAnimation->Restart();
        _remainTweenTime = kLifeTimeWarning;
    }
    if (!IsDue(_remainTweenTime)) return;
    if (!lifeTimeTweenAnimation) return StartEndAnimation();
    lifeTimeTweenAnimation->Pause();
    _vanishTween =
        Tween::Scale(lifeTimeTweenAnimation->object(), Vec3(0), kVanishTime).SetEase(eEase::Linear).OnDone(Bind([this] {
            StartEndAnimation();
        }));
}
