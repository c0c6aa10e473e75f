/*
 * Decides when and where orbs appear around a walking player, and gives him their effects when he
 * takes them. Start sets the first waits; after that the UpdateSpawn methods have to be called
 * every frame, and their timers run only in the phases that suit the orb and while the player
 * moves. They share Spawn, which picks a place on a ring around him and holds back while too many
 * items are near. The OnGet methods apply a heal or timed affectors and show an effect where the
 * orb lay.
 */
#include "game/nodewar/node_war_orbs.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/basics/dialogs/flash_canvas.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/player_actor.h"
#include "game/looks/follow_transform.h"
#include "game/nodewar/node_war_ground.h"
#include "game/nodewar/node_war_item.h"
#include "game/nodewar/node_war_processor.h"

namespace {

constexpr float kHealOrbSpawnDelay = 5.5f;
constexpr float kSpHealOrbSpawnDelay = 5.5f;
constexpr float kBoostOrbSpawnDelay = 4;
// Shared by the three affectors of the invincible orb, so that they run out together.
constexpr float kInvincibleSeconds = 12.9f;

// Needs a living reference to the player; call it only while there is one.
PlayerActor& Player() {
    return *BattleInstanceManager::instance().playerActor;
}

bool IsWalking() {
    return Player().actionController->mecanimState->IsState(eMecanimState::Move);
}

/// Only those who walk find something. None when it is not time, or too much lies around already.
Ref<SceneObject> Spawn(float& remainTime, const Ref<SceneObject>& prefab, float nearest = 1) {
    // What runs below zero is kept, and the caller adds its delay to it, so the rhythm does not
    // drift: due at -0.01 with a delay of 5.5, the next wait is 5.49.
    remainTime -= Time::delta();
    if (remainTime >= 0) return {};
    constexpr int kMostItems = 1;
    constexpr float kRetryDelay = 1, kRing = 0.1f;
    const Vec3 player = Player().transform().position();
    // One item nearby is allowed, a second puts the orb off by a second. A new orb lies at
    // SpawnDistance or beyond, so it counts only when the player has come closer.
    if (NodeWarItem::GetActiveItemCount(player, NodeWarProcessor::SpawnDistance) > kMostItems) {
        remainTime += kRetryDelay;
        return {};
    }
    // A random direction, at 1 to 1.1 times SpawnDistance for most orbs and 1.1 to 1.2 times for
    // the invincible one.
    const Vec2 way = Random::global().OnCircle() * Random::global().Range(nearest, nearest + kRing) *
                     NodeWarProcessor::SpawnDistance;
    return BattleInstanceManager::instance().GetCachedObject(prefab, player + Vec3(way.x, 0, way.y), kNoRotation);
}

void SpawnOrb(float& remainTime, float delay, const Ref<SceneObject>& prefab) {
    // The delay is added only when an orb was placed; otherwise the timer is still running or
    // already holds the short retry wait.
    if (Spawn(remainTime, prefab)) remainTime += delay;
}

/// Another one with the same id renews it.
void Apply(eAffectorType type, AffectorValueLevelTableData value, const char* id = "") {
    value.affectorValueId = id;
    Player().affectorProcessor->ExecuteAffectorValueWithoutTable(type, value, &Player());
}

void ApplyMoveSpeed(float seconds, float add, const char* id) {
    Apply(eAffectorType::ChangeActorStatus, ChangeActorStatusAffector::Adding(eActorStatus::MoveSpeed, add, seconds),
          id);
}

void ApplyHeal(const char* constant, bool sp) {
    HealAffector::Apply(Player(), BattleInstanceManager::instance().GetCachedGlobalConstantFloat(constant), sp);
}

Ref<SceneObject> Show(const Ref<SceneObject>& effect, const Vec3& position) {
    return BattleInstanceManager::instance().GetCachedObject(effect, position, kNoRotation);
}

}  // namespace

// ---- They appear

float NodeWarOrbs::DrawInvincibleOrbDelay() {
    return Random::global().Range(15, 60);
}

// A timer that is left at zero falls due on the first frame of walking.
void NodeWarOrbs::Start() {
    _boostOrbSpawnRemainTime = kBoostOrbSpawnDelay;
    _healOrbSpawnRemainTime = kHealOrbSpawnDelay;
    _invincibleOrbSpawnRemainTime = DrawInvincibleOrbDelay();
}

void NodeWarOrbs::UpdateSpawnHealOrb(eNodeWarPhase phase) {
    // Asked before the timer is touched, so time spent standing still does not bring the next orb
    // nearer.
    if (phase != eNodeWarPhase::Success && IsWalking())
        SpawnOrb(_healOrbSpawnRemainTime, kHealOrbSpawnDelay, NodeWarGround::instance().healOrbPrefab);
}

void NodeWarOrbs::UpdateSpawnSpHealOrb(eNodeWarPhase phase) {
    if (phase != eNodeWarPhase::Success && IsWalking())
        SpawnOrb(_spHealOrbSpawnRemainTime, kSpHealOrbSpawnDelay, NodeWarGround::instance().spHealOrbPrefab);
}

void NodeWarOrbs::UpdateSpawnBoostOrb(eNodeWarPhase phase) {
    if ((phase == eNodeWarPhase::FindSoul || phase == eNodeWarPhase::FindPortal) && IsWalking())
        SpawnOrb(_boostOrbSpawnRemainTime, kBoostOrbSpawnDelay, NodeWarGround::instance().boostOrbPrefab);
}

/// Rarer with each that was taken, and never more than one.
void NodeWarOrbs::UpdateSpawnInvincibleOrb(eNodeWarPhase phase) {
    // The timer also rests while the player is invincible or the last orb still lies there. An orb
    // that he left behind has turned itself off, and no longer holds up the next.
    if (phase != eNodeWarPhase::FindSoul || !IsWalking() ||
        Player().affectorProcessor->IsContinuousAffectorType(eAffectorType::Invincible) ||
        (_cachedNodeWarInvincibleOrb && _cachedNodeWarInvincibleOrb->activeSelf()))
        return;
    constexpr float kDelayForEach = 60, kNearest = 1.1f;
    _cachedNodeWarInvincibleOrb =
        Spawn(_invincibleOrbSpawnRemainTime, NodeWarGround::instance().invincibleOrbPrefab, kNearest);
    // The count is read when an orb appears, not when it is taken. With two taken by then, the
    // next wait is 15 to 60 plus 120, so 135 to 180 s of walking.
    if (_cachedNodeWarInvincibleOrb)
        _invincibleOrbSpawnRemainTime += DrawInvincibleOrbDelay() + kDelayForEach * float(_invincibleOrbGetCount);
}

// ---- They are taken

void NodeWarOrbs::OnGetHealOrb(const Vec3& getPosition) const {
    ApplyHeal("NodeWarHeal", false);
    Show(NodeWarGround::instance().healOrbGetEffectPrefab, getPosition);
}

void NodeWarOrbs::OnGetSpHealOrb(const Vec3& getPosition) const {
    ApplyHeal("NodeWarSpHeal", true);
    Show(NodeWarGround::instance().spHealOrbGetEffectPrefab, getPosition);
}

void NodeWarOrbs::OnGetBoostOrb(const Vec3& getPosition) const {
    // The fixed id makes a second orb renew the time instead of adding more speed: taken at 0 s
    // and again at 3 s, the boost ends at 7.5 s.
    ApplyMoveSpeed(4.5f, 1.25f, "_generatedId_NodeWarBoostItem");
    Show(NodeWarGround::instance().boostOrbGetEffectPrefab, getPosition);
}

void NodeWarOrbs::OnGetInvincibleOrb(const Vec3& getPosition) {
    AffectorValueLevelTableData fill;
    fill.fValue1 = kInvincibleSeconds;
    fill.fValue2 = fill.fValue3 = 0.033f;  // every so often, so much of the ultimate
    fill.iValue1 = fill.iValue2 = 1;
    Apply(eAffectorType::HealOverTime, fill, "_generatedId_NodeWarHealOverTime");
    // An id other than that of the boost orb, so that neither speed effect replaces the other.
    ApplyMoveSpeed(kInvincibleSeconds, 0.75f, "_generatedId_NodeWarMoveSpeed");
    Apply(eAffectorType::Invincible, ContinuousAffector::Lasting(kInvincibleSeconds), "_generatedId_NodeWarInvincible");

    const NodeWarGround& ground = NodeWarGround::instance();
    Show(ground.invincibleOrbGetEffectPrefab, getPosition);
    // The first effect stays where the orb was; this one starts at the player and goes along with
    // him.
    FollowTransform::Follow(*Show(ground.invincibleBuffEffectPrefab, Player().transform().position()),
                            Player().object());
    // The orb can still be active while it fades, so the reference is dropped here.
    _cachedNodeWarInvincibleOrb = nullptr;
    ++_invincibleOrbGetCount;
    FlashCanvas::Flash(0.6f, 0.8f);
}
