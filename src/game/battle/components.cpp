#include "game/battle/components.h"

#include "engine/core/component_type.h"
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
    registry.Add<ActionController>("ActionController");
    registry.Add<ActorStatus>("ActorStatus");
    registry.Add<BattleInstanceManager>("BattleInstanceManager");
    registry.Add<CameraFovController>("CameraFovController");
    registry.Add<CooltimeProcessor>("CooltimeProcessor");
    registry.Add<CustomFollowCamera>("CustomFollowCamera").LateOrder(kPictureOrder);
    registry.Add<DragHandler>("DragHandler");
    registry.Add<DummyFinder>("DummyFinder");
    registry.Add<EndDragHandler>("EndDragHandler");
    registry.Add<GroupMonster>("GroupMonster");
    registry.Add<IdleAnimator>("IdleAnimator");
    registry.Add<LevelPackDataManager>("LevelPackDataManager");
    registry.Add<LocalPlayerController>("LocalPlayerController");
    registry.Add<MecanimState>("MecanimState").LateOrder(10);
    registry.Add<MonsterAI>("MonsterAI").LateOrder(20);
    registry.Add<MonsterActor>("MonsterActor");
    registry.Add<PathFinderController>("PathFinderController");
    registry.Add<PlayerAI>("PlayerAI");
    registry.Add<PlayerActor>("PlayerActor").LateOrder(kPictureOrder);
    registry.Add<RailMonster>("RailMonster");
    registry.Add<RandomCameraShake>("RandomCameraShake");
    registry.Add<ScreenJoystick>("ScreenJoystick").UpdateOrder(-10).LateOrder(900);
    registry.Add<ScreenJoystickEventHandler>("ScreenJoystickEventHandler");
    registry.Add<SequentialMonster>("SequentialMonster");
    registry.Add<SkillProcessor>("SkillProcessor");
    registry.Add<TargetingProcessor>("TargetingProcessor");
    registry.Add<Team>("Team");
}
