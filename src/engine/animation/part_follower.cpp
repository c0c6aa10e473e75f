/*
 * Keeps a list of the enabled followers and moves them in one pass, which joins the main loop's
 * Layout step when the first of them is enabled. Each gets the delta of its figure's clock, then
 * works out its own pose in Follow.
 */
#include "engine/animation/part_follower.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/main_loop.h"
#include "engine/core/scene_object.h"

namespace {

std::vector<PartFollower*> s_running;

}  // namespace

void PartFollower::OnEnabled() {
    [[maybe_unused]] static const bool s_joined = (MainLoop::Add(eFrameWork::Layout, &PartFollower::FollowAll), true);
    _animator = object().GetInParents<Animator>();
    _place = int(s_running.size());
    _placed = true;
    s_running.push_back(this);
}

void PartFollower::OnDisabled() {
    // The last follower fills the gap, so removal needs no search but changes the order of the
    // list. Its _place must be corrected before it moves; if this is the last one itself, it is
    // simply popped.
    s_running.back()->_place = _place;
    s_running[std::size_t(_place)] = s_running.back();
    s_running.pop_back();
    _place = -1;
}

void PartFollower::FollowAll() {
    for (PartFollower* part : s_running) {
        const Animator* animator = part->_animator.Get();
        const float delta = animator && animator->unscaledTime ? Time::unscaledDelta() : Time::delta();
        part->Follow(delta, std::exchange(part->_placed, false));
    }
}

Vec3 PartFollower::PlaceOf(const Transform& part) {
    const SceneObject* above = part.object().parent();
    return above ? above->transform.TransformPoint(part.localPosition()) : part.position();
}

void PartFollower::LayTube(Transform& tube, const Vec3& from, const Vec3& to, float length) {
    const SceneObject* above = tube.object().parent();
    const Mat4 frame = above ? above->transform.matrix() : Mat4(1);
    const glm::mat3 inwards = glm::inverse(glm::mat3(frame));
    const Vec3 start = inwards * (from - Vec3(frame[3]));
    const Vec3 way = inwards * (to - from);
    // Never 0, even when both points coincide, so the scale stays usable.
    const float stretch = std::max(Length(way) / length, 0.001f);
    // Keeps the volume: at a stretch of 4 the tube is half as wide. Below 0.25 the width stays at
    // 2.
    const float thin = 1 / std::sqrt(std::max(stretch, 0.25f));
    tube.SetLocalPlace(start, TurnBetween(kUp, way), {thin, stretch, thin});
}
