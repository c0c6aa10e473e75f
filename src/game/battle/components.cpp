/*
 * Makes the component types of a battle known to the registry, one Add for each. Most are added
 * plainly; some also name their place in the step, update or late phase of a frame. Types given
 * the same constant in the same phase share that place. The function keeps nothing itself:
 * whatever it sets goes into the registry it is given.
 */
#include "game/battle/components.h"

#include "engine/core/registration.h"
#include "game/basics/frame_order.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/boss_openings.h"
#include "game/battle/boss_pace.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/crowd_ring.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/elbow_room.h"
#include "game/battle/ends_with_owner.h"
#include "game/battle/felled_row.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/group_monster.h"
#include "game/battle/growth_lately.h"
#include "game/battle/growth_promise.h"
#include "game/battle/hero_camp.h"
#include "game/battle/hero_line.h"
#include "game/battle/honour.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/idle_animator.h"
#include "game/battle/leaper.h"
#include "game/battle/local_player_controller.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/moment.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/new_strength.h"
#include "game/battle/own_lights.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/rail_monster.h"
#include "game/battle/random_camera_shake.h"
#include "game/battle/screen_joystick.h"
#include "game/battle/seen_over_walls.h"
#include "game/battle/seen_shape.h"
#include "game/battle/sequential_monster.h"
#include "game/battle/shows_through.h"
#include "game/battle/skill_processor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"
#include "game/battle/thrown_back.h"

// A new component needs its header above as well as a line here. HonourTrail, OwnColor, HitsHere,
// MomentCamera and ScreenJoystickEventHandler have no header of their own name above and come in
// through others, so an include that looks idle may still be needed.
void AddBattleComponents(ComponentRegistry& registry) {
    registry.Add<ActionController>();
    registry.Add<ActorStatus>();
    // ThrownBack at the end has the same step order. Whoever moves one of them has to think of the
    // other.
    registry.Add<AffectorProcessor>().StepOrder(kAffectors);
    registry.Add<BattleInstanceManager>();
    registry.Add<BattleManager>();
    registry.Add<CameraFovController>();
    registry.Add<CooltimeProcessor>();
    registry.Add<CrowdRing>();
    registry.Add<EndsWithOwner>();
    // Shares its late order with PlayerActor, and nothing here says which of the two goes first.
    registry.Add<CustomFollowCamera>().LateOrder(kPictureOrder);
    registry.Add<DummyFinder>();
    registry.Add<ElbowRoom>();
    registry.Add<FelledRow>();
    registry.Add<GroupMonster>();
    registry.Add<HeroCamp>();
    registry.Add<HeroLine>();
    registry.Add<GrowthPromise>();
    registry.Add<NewStrength>();
    registry.Add<Honour>();
    registry.Add<HonourTrail>();
    registry.Add<OwnColor>();
    registry.Add<GentleBlows>();
    registry.Add<BossOpenings>();
    registry.Add<BossPace>();
    registry.Add<HitsHere>();
    registry.Add<HurtCauses>();
    registry.Add<IdleAnimator>();
    registry.Add<Leaper>();
    registry.Add<LocalPlayerController>();
    registry.Add<MecanimState>().LateOrder(kAnimationStates);
    registry.Add<Moment>();
    registry.Add<MomentCamera>();
    // Brains have a late order apart from that of the animation states, so the two can be moved
    // against each other.
    registry.Add<MonsterAI>().LateOrder(kBrains);
    registry.Add<MonsterActor>();
    registry.Add<OwnLights>();
    registry.Add<PathFinderController>();
    registry.Add<PlayerAI>();
    registry.Add<PlayerActor>().LateOrder(kPictureOrder);
    registry.Add<RailMonster>();
    registry.Add<RandomCameraShake>();
    // The only type here with an order in two phases. They are set separately, so changing one
    // leaves the other as it is.
    registry.Add<ScreenJoystick>().UpdateOrder(-10).LateOrder(kGestures);
    registry.Add<ScreenJoystickEventHandler>();
    registry.Add<SeenOverWalls>();
    registry.Add<SeenShape>();
    registry.Add<SequentialMonster>();
    registry.Add<ShowsThrough>();
    registry.Add<SkillProcessor>();
    registry.Add<TargetingProcessor>();
    registry.Add<Team>();
    registry.Add<ThrownBack>().StepOrder(kAffectors);
}
