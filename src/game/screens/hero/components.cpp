/*
 * Registers the components of the hero screens and subscribes to the news that a reward for trying
 * out a character was paid. The handler then brings up to date whichever of three screens are
 * showing: the currencies, the growth page and the arena. It is added on each call, so this
 * function should run once.
 */
#include "game/screens/hero/components.h"

#include "engine/core/registration.h"
#include "game/screens/character_list_canvas.h"
#include "game/screens/experience_canvas.h"
#include "game/screens/hero/character_info_canvas.h"
#include "game/screens/hero/character_info_detail_canvas.h"
#include "game/screens/hero/character_info_growth_canvas.h"
#include "game/screens/hero/character_info_pack_icon.h"
#include "game/screens/hero/character_info_stats_canvas.h"
#include "game/screens/hero/character_info_training_canvas.h"
#include "game/screens/hero/character_info_transcend_canvas.h"
#include "game/screens/hero/character_info_wing_canvas.h"
#include "game/screens/hero/character_limit_break_canvas.h"
#include "game/screens/hero/character_list_canvas_fake_item.h"
#include "game/screens/hero/character_power_level_up_canvas.h"
#include "game/screens/hero/character_transcend_result_canvas.h"
#include "game/screens/hero/experience_ground.h"
#include "game/screens/hero/level_step.h"
#include "game/screens/hero/orb_fill.h"
#include "game/screens/hero/transcend_marks.h"
#include "game/shell/dialogs/currency_small_info.h"
#include "game/state/account_news.h"

void AddHeroComponents(ComponentRegistry& registry) {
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
    registry.Add<LevelStep>();
    registry.Add<OrbFill>();
    registry.Add<TranscendMarks>();

    // Each screen is checked by itself, since several can be open at once, and `instance()` is
    // called only for one that is shown.
    AccountNews::experienceRewarded.Add([] {
        if (CharacterInfoCanvas::IsShown()) CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
        // A hidden growth page needs nothing here, because it refreshes itself whenever it is
        // enabled.
        if (CharacterInfoGrowthCanvas::IsShown()) CharacterInfoGrowthCanvas::instance().RefreshInfo();
        // The reward has been paid, so the arena stops announcing it.
        if (ExperienceGround::IsShown()) ExperienceGround::instance().tryRewardTextObject->SetActive(false);
    });
}
