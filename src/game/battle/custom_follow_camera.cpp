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

constexpr float kMostAside = 3.1f, kMostAhead = 8.5f;  // metres from the target to the middle of the picture

/// The middle between bosses who would be cut off at the sides: who fights is seen, as long as the target is, too.
float TowardsBosses(float middle, float target) {
    constexpr float kHalfBoss = 1.9f;  // from the middle, so that he is seen as a whole
    if (!BattleInstanceManager::Exists()) return middle;
    float left = 1e9f, right = -1e9f;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster || !monster->bossMonster) continue;
        left = std::min(left, monster->transform().position().x);
        right = std::max(right, monster->transform().position().x);
    }
    if (left > right) return middle;
    const float least = right - kHalfBoss, most = left + kHalfBoss;
    const float seen = least < most ? std::clamp(middle, least, most) : (left + right) / 2;
    return std::clamp(seen, std::min(middle, target - kMostAside), std::max(middle, target + kMostAside));
}

}  // namespace

Vec3 CustomFollowCamera::cameraRelativePosition() const {
    const float seen = 1 - closer;
    const Vec3 target = targetTransform->transform.position();
    Vec3 aim = target + aimOffset;
    aim.z -= LookBack();
    if (_quadLoaded && checkPlaneLeftRightQuad)
        aim.x = std::min(std::max(aim.x, _quadLeft - LEFT_LIMIT), _quadRight - RIGHT_LIMIT);
    aim.x = TowardsBosses(aim.x, target.x);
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
