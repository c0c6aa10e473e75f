#include "game/battle/components.h"

#include "engine/core/registration.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/drag_handler.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/group_monster.h"
#include "game/battle/idle_animator.h"
#include "game/battle/level_pack_data_manager.h"
#include "game/battle/local_player_controller.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/rail_monster.h"
#include "game/battle/random_camera_shake.h"
#include "game/battle/screen_joystick.h"
#include "game/battle/sequential_monster.h"
#include "game/battle/signals/components.h"
#include "game/battle/skill_processor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

// Late steps: the states that animations declare (10), brains that ask for them (20), the camera and whatever stays
// with somebody who walks (30), what is hung on its picture (from 40 on), and last the joystick, whose gestures are
// there for everybody before.
void AddBattleComponents(ComponentRegistry& registry) {
    AddBattleSignals();
    registry.Add<ActionController>();
    registry.Add<ActorStatus>();
    registry.Add<BattleInstanceManager>();
    registry.Add<CameraFovController>();
    registry.Add<CooltimeProcessor>();
    registry.Add<CustomFollowCamera>().LateOrder(kPictureOrder);
    registry.Add<DragHandler>();
    registry.Add<DummyFinder>();
    registry.Add<EndDragHandler>();
    registry.Add<GroupMonster>();
    registry.Add<IdleAnimator>();
    registry.Add<LevelPackDataManager>();
    registry.Add<LocalPlayerController>();
    registry.Add<MecanimState>().LateOrder(10);
    registry.Add<MonsterAI>().LateOrder(20);
    registry.Add<MonsterActor>();
    registry.Add<PathFinderController>();
    registry.Add<PlayerAI>();
    registry.Add<PlayerActor>().LateOrder(kPictureOrder);
    registry.Add<RailMonster>();
    registry.Add<RandomCameraShake>();
    registry.Add<ScreenJoystick>().UpdateOrder(-10).LateOrder(900);
    registry.Add<ScreenJoystickEventHandler>();
    registry.Add<SequentialMonster>();
    registry.Add<SkillProcessor>();
    registry.Add<TargetingProcessor>();
    registry.Add<Team>();
}
