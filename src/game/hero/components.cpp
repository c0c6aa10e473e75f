/*
 * Enters the component types of the hero screens in the registry it is handed. There is one Add
 * call for each type, full screens and the small parts inside them alike, and each type's header
 * is included above because the type itself is the template argument. Includes and calls both run
 * in alphabetical order, which makes a gap easy to spot.
 */
#include "game/hero/components.h"

#include "engine/core/registration.h"
#include "game/hero/catch_up_button.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_detail_canvas.h"
#include "game/hero/character_info_growth_canvas.h"
#include "game/hero/character_info_pack_icon.h"
#include "game/hero/character_info_stats_canvas.h"
#include "game/hero/character_info_training_canvas.h"
#include "game/hero/character_info_transcend_canvas.h"
#include "game/hero/character_info_wing_canvas.h"
#include "game/hero/character_limit_break_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/character_list_canvas_fake_item.h"
#include "game/hero/character_power_level_up_canvas.h"
#include "game/hero/character_transcend_result_canvas.h"
#include "game/hero/experience_canvas.h"
#include "game/hero/experience_ground.h"
#include "game/hero/hero_choice.h"
#include "game/hero/hero_choices.h"
#include "game/hero/level_goal.h"
#include "game/hero/level_step.h"
#include "game/hero/orb_fill.h"
#include "game/hero/other_growth.h"
#include "game/hero/swap_canvas_list_item.h"
#include "game/hero/transcend_marks.h"

// The list is kept by hand: a new component needs its include above and its own Add line here, as
// nothing in this function gathers types by itself. Only types are named and no component is
// passed in. The registry belongs to the caller and is not kept after the call.
void AddHeroComponents(ComponentRegistry& registry) {
    registry.Add<CatchUpButton>();
    registry.Add<CharacterInfoCanvas>();
    registry.Add<CharacterInfoDetailCanvas>();
    registry.Add<CharacterInfoGrowthCanvas>();
    registry.Add<CharacterInfoPackIcon>();
    registry.Add<CharacterInfoStatsCanvas>();
    registry.Add<CharacterInfoTrainingCanvas>();
    registry.Add<CharacterInfoTranscendCanvas>();
    registry.Add<CharacterInfoWingCanvas>();
    registry.Add<CharacterLimitBreakCanvas>();
    registry.Add<CharacterListCanvas>();
    registry.Add<CharacterListCanvasFakeItem>();
    registry.Add<CharacterPowerLevelUpCanvas>();
    registry.Add<CharacterTranscendResultCanvas>();
    registry.Add<ExperienceCanvas>();
    registry.Add<ExperienceGround>();
    registry.Add<HeroChoice>();
    registry.Add<HeroChoices>();
    registry.Add<LevelGoal>();
    registry.Add<LevelStep>();
    registry.Add<OrbFill>();
    registry.Add<OtherGrowth>();
    registry.Add<SwapCanvasListItem>();
    registry.Add<TranscendMarks>();
}
