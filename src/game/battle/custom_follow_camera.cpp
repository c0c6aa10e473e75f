#include "game/battle/custom_follow_camera.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/basics/option_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"

void CustomFollowCamera::Describe(Fields& fields) {
    fields.AddOptional<&CustomFollowCamera::targetTransform>();
    fields.Add<&CustomFollowCamera::_distanceToTarget, &CustomFollowCamera::_followSpeed,
               &CustomFollowCamera::aimOffset, &CustomFollowCamera::mostLookBack, &CustomFollowCamera::smoothTime,
               &CustomFollowCamera::checkPlaneLeftRightQuad>();
}

void CustomFollowCamera::OnCreated() {
    if (targetTransform) transform().SetPosition(cameraRelativePosition());
}

void CustomFollowCamera::OnLoadPlaneObject(float quadUp, float quadDown, float quadLeft, float quadRight) {
    _quadUp = quadUp;
    _quadDown = quadDown;
    _quadLeft = quadLeft;
    _quadRight = quadRight;
    _quadLoaded = true;
}

namespace {

/// Near the edge of the floor it goes on more slowly, or who fights there would be cut off or under the button.
constexpr float kFollowsBeyond = 0.55f;

constexpr float kMostAside = 3.1f, kMostAhead = 8.5f;  // metres from the target to the middle of the picture

/// So far from the middle is a boss still seen as a whole: at the sides, below, and above.
constexpr float kBossAside = 1.9f, kBossBehind = 9, kBossAhead = 8;

/// The middle of the picture, moved until everybody from `first` to `last` is in it.
float Hold(float middle, float first, float last, float before, float beyond) {
    const float least = last - beyond, most = first + before;
    return least < most ? std::clamp(middle, least, most) : (least + most) / 2;
}

/// Nobody who fights is cut off, as long as the target itself stays in the picture.
Vec3 TowardsBosses(const Vec3& aim, const Vec3& target) {
    if (!BattleInstanceManager::Exists()) return aim;
    Vec3 least(1e9f), most(-1e9f);
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster || !monster->bossMonster) continue;
        least = glm::min(least, monster->transform().position());
        most = glm::max(most, monster->transform().position());
    }
    if (least.x > most.x) return aim;
    const Vec3 seen(Hold(aim.x, least.x, most.x, kBossAside, kBossAside), aim.y,
                    Hold(aim.z, least.z, most.z, kBossBehind, kBossAhead));
    constexpr float kAboveTheThumb = 7;
    const Vec3 room(kMostAside, 0, 0), ahead(0, 0, kAboveTheThumb);
    return glm::clamp(seen, glm::min(aim, target - room), glm::max(aim, target + room + ahead));
}

}  // namespace

Vec3 CustomFollowCamera::cameraRelativePosition() const {
    const float seen = 1 - closer;
    const Vec3 target = targetTransform->transform.position();
    Vec3 aim = target + aimOffset;
    aim.z -= LookBack();
    if (_quadLoaded && checkPlaneLeftRightQuad)
        aim.x = std::min(std::max(aim.x, _quadLeft - LEFT_LIMIT), _quadRight - RIGHT_LIMIT);
    if (BattleInstanceManager::Exists()) aim.x = Lerp(aim.x, target.x, kFollowsBeyond);
    aim = TowardsBosses(aim, target);
    if (asideShare > 0) {
        aim = Lerp(aim, Vec3(asidePlace.x, aim.y, asidePlace.z), asideShare);
        aim.x = std::min(std::max(aim.x, target.x - kMostAside * seen), target.x + kMostAside * seen);
        aim.z = std::min(aim.z, target.z + kMostAhead * seen);
    }
    return aim - transform().forward() * (_distanceToTarget * seen);
}

float CustomFollowCamera::LookBack() const {
    if (isCoveredBelow) return aimOffset.z;
    if (mostLookBack <= 0 || !BattleInstanceManager::Exists()) return 0;
    float behind = mostLookBack;
    bool anybody = false;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster) continue;
        anybody = true;
        behind = std::min(behind, targetTransform->transform.position().z - monster->transform().position().z);
    }
    return anybody ? std::max(behind, 0.f) : 0;
}

void CustomFollowCamera::OnUpdate() {
    if (!targetTransform || targetTransform == _prevTargetTransform) return;
    immediatelyUpdate = true;
    _prevTargetTransform = targetTransform;
}

void CustomFollowCamera::OnLateUpdate() {
    if (!targetTransform) return;
    const Vec3 aimed = cameraRelativePosition();
    if (immediatelyUpdate) {
        immediatelyUpdate = false;
        _velocity = Vec3(0);
        transform().SetPosition(aimed);
        return;
    }
    // In a slow world its target may walk as fast as ever. A pause holds it.
    const float seconds = Time::smoothDelta() / std::max(Time::scale() * Time::pace(), 0.1f);
    const Vec3 position = SmoothDamp(transform().position(), aimed, _velocity, smoothTime, seconds);
    transform().SetPosition(position);
    AdjustFrameRate(std::fabs(position.z - aimed.z));
}

void CustomFollowCamera::AdjustFrameRate(float lag) {
    constexpr int kSlowestOptions = 3;  // up to 45 frames a second
    OptionManager& options = OptionManager::instance();
    if (options.frame() > kSlowestOptions) return;
    if (lag > 0.1f) {
        if (!_appliedAdjust) Time::SetTargetFrameRate(AdjustTargetFrameRate);
        _appliedAdjust = true;
    } else if (_appliedAdjust) {
        _appliedAdjust = false;
        options.SetFrame(options.frame());
    }
}
