// Where a hero stands and walks beside a boss. Everything else that the player's hand does is in
// local_player_controller.cpp.
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/account/contents_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/local_player_controller.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/shows_through.h"

/// Also while he fights somebody else; null where none is near.
const MonsterActor* LocalPlayerController::BossBeside() const {
    constexpr float kBeside = 5;
    const MonsterActor* nearest = nullptr;
    float least = kBeside * kBeside;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster || !monster->bossMonster || !monster->GetCollider()->enabled()) continue;
        const float distance = SquaredLength(Flat(monster->transform().position() - transform().position()));
        if (distance < least) {
            least = distance;
            nearest = monster.Get();
        }
    }
    return nearest;
}

/// Arms and wings reach further than the body that is struck. He goes round them, but is never held: who insists gets
/// through where a wall leaves no other way.
Vec3 LocalPlayerController::RoundBoss(const Vec3& velocity) const {
    constexpr float kArms = 1.1f, kBehind = 1.3f, kSoft = 0.4f, kTurnedAside = 0.9f;
    const MonsterActor* boss = BossBeside();
    if (!boss) return velocity;
    const Vec3 way = Flat(transform().position() - boss->transform().position()), away = Normalize(way);
    const float towards = -glm::dot(velocity, away);
    if (towards <= 0) return velocity;
    const float room = ColliderUtil::GetRadius(boss->GetCollider()) + kArms + kBehind * std::max(away.z, 0.f);
    const float turned = towards * kTurnedAside * Clamp01((room - Length(way)) / kSoft);
    const Vec3 beside = velocity + away * towards;
    const Vec3 aside = Length(beside) > 0.01f ? Normalize(beside) : glm::cross(kUp, away);
    return ClampLength(velocity + (away + aside) * turned, Length(velocity));
}

/// Whoever strikes a boss does so from where his figure ends, which is wider than his body: closer both would be one
/// tangle, and the hero's gauge would lie over the boss's face. Behind him he needs more room to be seen. He still
/// reaches him, never steps where it hurts, and no boss drives him before himself. Who shoots far learns from the very
/// first boss to keep away by himself, but behind him he would seem to stand on his head. Who doesn't strike only makes
/// room for the arms. Where all of him is behind the boss he comes round to a side.
Vec3 LocalPlayerController::StepBack() const {
    constexpr float kRoom = 1.9f, kArms = 1.1f, kBehind = 1.3f, kOfRange = 0.85f, kSoft = 0.3f;  // metres
    constexpr float kSpeed = 2.5f, kComes = 0.5f, kNearby = 6, kStep = 0.3f, kRoundSpeed = 2;
    const MonsterActor* boss = BossBeside();
    const float range = attackRange();
    if (!boss || range == 0 || IsInputLocked()) return Vec3(0);
    const Vec3 way = Flat(transform().position() - boss->transform().position()), away = Normalize(way);
    const bool learns = range > kNearby && ContentsManager::IsTutorialChapter();
    if (learns && away.z <= 0) return Vec3(0);
    if (glm::dot(boss->GetRigidbody()->velocity(), away) > kComes) return Vec3(0);
    const bool strikes = _actor->actionController->mecanimState->IsState(eMecanimState::Attack);
    const float most = (strikes ? kRoom : kArms) + kBehind * std::max(away.z, 0.f);
    const float room = ColliderUtil::GetRadius(boss->GetCollider()) + std::min(most, range * kOfRange);
    const auto hurts = [&](const Vec3& direction) {
        const Vec3 next = transform().position() + direction * kStep;
        return BattleInstanceManager::instance().IsBurning(next) || WarnedGround::instance().IsNear(next, kStep);
    };
    if (hurts(away)) return Vec3(0);
    const Vec3 back = away * (kSpeed * Clamp01((room - Length(way)) / kSoft));
    const ShowsThrough* sight = Get<ShowsThrough>();
    if (!sight || !sight->IsBehindBoss()) return back;
    const Vec3 round = Vec3(away.z, 0, -away.x) * (way.x < 0 ? -1.f : 1.f);
    return hurts(round) ? back : back + round * kRoundSpeed;
}
