/*
 * Plays the Far Flats in a test by steering a finger on the screen. Each step runs the scene until
 * its condition holds or its seconds are used up, and decides anew at each check where the finger
 * goes. The steps build on each other: the ground must exist before a side can be chosen, and a
 * level must be chosen before there is something to fight. Walking and fighting end with the
 * finger at rest, so the next step starts from a standing player.
 */
#include "game/nodewar/flats_player_testing.h"

#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/gauges/skill_slot_icon.h"
#include "game/battle/player_actor.h"
#include "game/nodewar/node_war_exit_area.h"
#include "game/nodewar/node_war_ground.h"
#include "game/nodewar/node_war_portal.h"

namespace {

Vec3 WayTo(const Vec3& place) {
    return Flat(place - BattleInstanceManager::instance().playerActor->transform().position());
}

}  // namespace

bool FlatsPlayer::WalkUntil(const Vec3& place, const std::function<bool()>& condition, float seconds) {
    const bool done = _scene.RunUntil(
        [&] {
            // Asked before the finger moves, so a condition that already holds causes no step.
            if (condition()) return true;
            _finger.Walk(Normalize(WayTo(place)));
            return false;
        },
        seconds);
    // Also reached when the time ran out. The extra frame lets the scene take in that the finger
    // rests.
    _finger.StandStill();
    _scene.Frames(1);
    return done;
}

bool FlatsPlayer::Enter() {
    // Without a portal there is nothing to walk to, and the lines below would ask for an instance
    // that does not exist.
    if (!NodeWarPortal::Exists()) return false;
    return WalkUntil(
               NodeWarPortal::instance().transform().position(), [] { return NodeWarPortal::instance().enteredPortal; },
               10) &&
           _scene.RunUntil([] { return NodeWarGround::Exists() && !NodeWarPortal::instance().processing; }, 15);
}

bool FlatsPlayer::ChooseLevel(bool right) {
    // Walks towards a point 10 to the right or left of the origin. The row found by the manager
    // serves as the condition: null means that no level is chosen yet.
    return WalkUntil(
        {right ? 10 : -10, 0, 0}, [] { return BattleManager::instance().GetSelectedNodeWarTableData(); }, 5);
}

/// With another finger than the one that walks.
void FlatsPlayer::UseUltimate() {
    // Needs a full gauge: at a ratio of 0.99 nothing is tapped.
    if (BattleInstanceManager::instance().playerActor->actorStatus->GetSPRatio() < 1 || !SkillSlotCanvas::IsShown())
        return;
    const auto* button = SkillSlotCanvas::instance().object().GetInChildren<SkillSlotIcon>();
    const Vec2 place(button->transform().position());
    for (const Touch::ePhase phase : {Touch::ePhase::Down, Touch::ePhase::Up})
        Input::Feed({.id = 1, .phase = phase, .position = place});
}

/// Around the exit, once it is there. Its light heals: who is well stands and strikes, however many there are.
void FlatsPlayer::Fight() {
    UseUltimate();
    if (NodeWarExitArea::Exists()) {
        const NodeWarExitArea& exit = NodeWarExitArea::instance();
        // Before the circle has a range, near is 0 and he walks right up to the middle of the
        // exit. Afterwards he stops within 4 of it, so at 6 he still walks and at 3 he stays.
        const Vec3 way = WayTo(exit.transform().position());
        // It lights up when he touches it.
        const float near = exit.lastHealAreaRange() > 0 ? 4 : 0;
        if (Length(way) > near) return _finger.Walk(Normalize(way));
        // At half his health or less he does not stand still but falls through to the ordinary
        // play below. If that leads him further than 4 away, the next call walks him back.
        if (BattleInstanceManager::instance().playerActor->actorStatus->GetHPRatio() > 0.5f)
            return _finger.StandStill();
    }
    _finger.Play();
}

bool FlatsPlayer::FightUntil(const std::function<bool()>& condition, float seconds) {
    const bool done = _scene.RunUntil(
        [&] {
            if (condition()) return true;
            Fight();
            return false;
        },
        seconds);
    _finger.StandStill();
    _scene.Frames(1);
    return done;
}
