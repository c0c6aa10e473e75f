// Where a hero stands and walks beside a boss. Everything else that the player's hand does is in
// local_player_controller.cpp.
#include "engine/core/scene_object.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "game/account/contents_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/local_player_controller.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/seen_shape.h"

namespace {

/// Along what he would walk into, as far as he does.
Vec3 TurnAside(const Vec3& velocity, const Vec3& out, float share) {
    const Vec3 away = Normalize(out);
    const float towards = -glm::dot(velocity, away);
    if (towards <= 0 || share <= 0) return velocity;
    const Vec3 beside = velocity + away * towards;
    const Vec3 aside = Length(beside) > 0.01f ? Normalize(beside) : glm::cross(kUp, away);
    return ClampLength(velocity + (away + aside) * (towards * Clamp01(share)), Length(velocity));
}

/// No wall or water keeps him from standing there.
bool IsFloor(const Vec3& place) {
    constexpr float kBesideThings = 0.4f;
    Vec3 found;
    return Navigation::SamplePosition(place, kBesideThings, 0, found);
}

}  // namespace

/// Also while he fights somebody else; null where none is near.
const MonsterActor* LocalPlayerController::BossBeside(bool orLargeFoe) const {
    constexpr float kBeside = 7;
    const MonsterActor* nearest = nullptr;
    float least = kBeside * kBeside;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster || !monster->GetCollider()->enabled()) continue;
        if (!monster->bossMonster && !(orLargeFoe && monster->monsterAI->isLarge())) continue;
        const float distance = SquaredLength(Flat(monster->transform().position() - transform().position()));
        if (distance < least) {
            least = distance;
            nearest = monster.Get();
        }
    }
    return nearest;
}

/// Whether the next step leads into what burns, or onto ground that is about to be struck.
bool LocalPlayerController::LeadsIntoDanger(const Vec3& way) const {
    constexpr float kStep = 0.3f;
    const Vec3 next = transform().position() + Normalize(way) * kStep;
    return BattleInstanceManager::instance().IsBurning(next) || WarnedGround::instance().IsNear(next, kStep);
}

/// Arms and wings reach further than the body that is struck, and a tall boss lies over whoever is behind him. He goes
/// round all of that. On red ground or near it he only goes round the body: the safe place may lie behind it. Nothing
/// pushes him while he walks, for he may be on his way out of fire or shots.
Vec3 LocalPlayerController::RoundBoss(const Vec3& velocity) const {
    constexpr float kArms = 1.1f, kBehind = 1.3f, kSoft = 0.4f, kHurries = 1;
    const MonsterActor* boss = BossBeside();
    if (!boss) return velocity;
    const Vec3 here = transform().position();
    const SeenShape* shape = WarnedGround::instance().IsNear(here, kHurries) ? nullptr : boss->Get<SeenShape>();
    const Vec3 out = shape ? shape->WayOut(here, 1000, [&](const Vec3& way) { return !IsFloor(here + way); }) : Vec3(0);
    const Vec3 beside = TurnAside(velocity, out, Length(out) / kSoft);
    const Vec3 way = Flat(here - boss->transform().position());
    const float room = ColliderUtil::GetRadius(boss->GetCollider()) + kArms + kBehind * std::max(Normalize(way).z, 0.f);
    return TurnAside(beside, way, (room - Length(way)) / kSoft);
}

/// Whoever strikes a boss does so from where his figure ends, which is wider than his body: closer both would be one
/// tangle, and the hero's gauge would lie over the boss's face. He still reaches him, and never steps where it hurts.
/// Who shoots far learns from the very first boss to keep away by himself, but behind him he would seem to stand on his
/// head. Who doesn't strike, or strikes a large foe who is none, only makes room for what is seen.
Vec3 LocalPlayerController::StepBack() const {
    constexpr float kRoom = 1.9f, kArms = 1.1f, kOfRange = 0.85f, kSoft = 0.3f;  // metres
    constexpr float kSpeed = 6, kNearby = 6;
    const MonsterActor* boss = BossBeside(true);
    const float range = attackRange();
    if (!boss || range == 0 || IsInputLocked()) return Vec3(0);
    const Vec3 way = Flat(transform().position() - boss->transform().position()), away = Normalize(way);
    const bool learns = range > kNearby && ContentsManager::IsTutorialChapter();
    if (learns && away.z <= 0) return Vec3(0);
    const Vec3 here = transform().position();
    const auto hurts = [this](const Vec3& out) { return LeadsIntoDanger(out); };
    const auto refuses = [&](const Vec3& out) { return hurts(out) || !IsFloor(here + out); };
    const auto walk = [&](const Vec3& out) {
        return hurts(out) ? Vec3(0) : Normalize(out) * (kSpeed * Clamp01(Length(out) / kSoft));
    };
    const float radius = ColliderUtil::GetRadius(boss->GetCollider()), reach = radius + range * kOfRange;
    const SeenShape* shape = boss->Get<SeenShape>();
    if (const Vec3 out = shape ? shape->WayOut(here, reach, refuses) : Vec3(0); out != Vec3(0)) return walk(out);
    const bool strikes = boss->bossMonster && _actor->actionController->mecanimState->IsState(eMecanimState::Attack);
    const float room = std::min(radius + (strikes ? kRoom : kArms), reach) - Length(way);
    return room > 0 ? walk(away * room) : Vec3(0);
}
