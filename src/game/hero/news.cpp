/*
 * Passes news of rewards from the account on to the hero screens. Each listener asks whether a
 * screen exists or is shown before it touches the instance, so news that comes while the player is
 * elsewhere leaves that screen alone.
 */
#include "game/hero/components.h"

#include "game/account/account_news.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_growth_canvas.h"
#include "game/hero/experience_ground.h"

void HearNewsInHero() {
    AccountNews::heroesRewarded.Add([](bool cameAgain) {
        if (cameAgain && CharacterInfoCanvas::Exists())
            CharacterInfoCanvas::instance().RefreshOpenMenuSlotByTranscendPoint();
    });
    AccountNews::experienceRewarded.Add([](const std::string&) {
        if (CharacterInfoCanvas::IsShown()) CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
        if (CharacterInfoGrowthCanvas::IsShown()) CharacterInfoGrowthCanvas::instance().RefreshInfo();
        if (ExperienceGround::IsShown()) ExperienceGround::instance().tryRewardTextObject->SetActive(false);
    });
}
