// What the buttons of the growth page do.

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/experience_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/wallet/spending.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/perks/level_pack_numbers.h"
#include "game/battle/player_actor.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_growth_canvas.h"
#include "game/hero/character_info_pack_icon.h"
#include "game/hero/character_info_page.h"
#include "game/hero/character_limit_break_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/character_power_level_up_canvas.h"
#include "game/hero/page_gain.h"
#include "game/showcase/element_mark.h"
#include "game/showcase/hero_score.h"

namespace {

// His name fills the toast that refuses a swap while the Chapter content is still closed. He is
// not otherwise treated differently here.
constexpr const char* kFirstOtherCharacter = "Actor1002";

// Goes through the characters the player owns and compares their whole pp, not what is left
// towards a next level. With no characters the result is 0.
int HighestPp() {
    int highest = 0;
    for (const CharacterDataPtr& character : PlayerData::instance().listCharacterData)
        highest = std::max(highest, character->pp);
    return highest;
}

}  // namespace

// ---- Growing

void CharacterInfoGrowthCanvas::OnClickLevelUpButton() {
    // A hero the player doesn't own has no data here, so the button explains where to meet him and
    // nothing below has to deal with null.
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(_actorId);
    if (!character) return CharacterListCanvas::TellWhereToMeet(_actorId);
    if (_cost.step == PowerLevelCost::Max) return ShowToast("GameUI_MaxReachToast");
    // An offer of practice goes before the level itself. With a price above 0 this branch returns
    // in each case, so the pp check further down is reached only when there is no such offer.
    if (_practice.price > 0) {
        if (!CheckCurrency(_practice.currencyType, _practice.price)) return;
        if (!_practice.isOnScales) return PracticeOffer::show(_actorId);
        // The page is refreshed in the callback and not after the call, because the new points and
        // prices are there only once the purchase has gone through.
        return PracticeOffer::Take(_actorId, _practice.points, Bind([this] {
                                       RefreshInfo();
                                       RefreshAfterGrowth();
                                   }));
    }
    // Only a plain level needs pp. A limit break goes straight on to the check of its currency.
    if (_cost.step == PowerLevelCost::Level && !_cost.HasEnoughPp()) return ShowToast("GameUI_NotEnoughPp");
    if (!CheckCurrency(_cost.currencyType, _cost.price)) return;
    // Copied because the canvas opens later. Reading _cost inside the lambda would go through this
    // page and could find a price that a refresh has changed meanwhile.
    const int price = _cost.price;
    if (_cost.step == PowerLevelCost::LimitBreak)
        UIInstanceManager::instance().ShowCanvasAsync("CharacterLimitBreakCanvas", [=] {
            CharacterLimitBreakCanvas::instance().ShowCanvas(true, character, price);
        });
    else
        UIInstanceManager::instance().ShowCanvasAsync("CharacterPowerLevelUpCanvas", [=] {
            CharacterPowerLevelUpCanvas::instance().ShowCanvas(true, character, price);
        });
}

// True when the next plain level can't follow for want of pp, or when the next step is no plain
// level at all. Gold doesn't matter here: a hero with enough pp but too little gold is not sent to
// the Almanac.
bool CharacterInfoGrowthCanvas::CallsToAlmanac() const {
    return ContentsManager::IsKnown(ContentsManager::Research) && _ignoreResearchPossibleActorId != _actorId &&
           (_cost.step != PowerLevelCost::Level || !_cost.HasEnoughPp()) && PageGain::Calls();
}

// Saying no stores this hero's id, which makes CallsToAlmanac false for him from then on. There is
// room for one id, so a refusal for another hero replaces it and the first can be asked about
// again.
void CharacterInfoGrowthCanvas::OnPowerLevelUp() {
    if (!CallsToAlmanac()) return CharacterInfoCanvas::instance().GoOnAfterLevel();
    AskYesNo(
        "GameUI_ResearchName", "GameUI_ResearchPossible", "HeroUI_OpenPage",
        [] { Scheduler::Run(ChangeCanvasProcess("ResearchCanvas")); },
        Bind([this] { _ignoreResearchPossibleActorId = _actorId; }));
}

// ---- Ways to elsewhere

void CharacterInfoGrowthCanvas::OnClickMainCharacter() {
    // There may be no player actor, so the pointer is tested before its id is compared.
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (player && player->actorId == _actorId) return ShowToast("GameUI_MainCharacterAlready");
    if (!ContentsManager::IsOpen(ContentsManager::Chapter))
        return ToastCanvas::instance().ShowToast(
            GetString("GameUI_Chp1SwapUnavailable", CharacterData::GetLowNameByActorId(kFirstOtherCharacter)));
    if (!PlayerData::instance().ContainsActor(_actorId)) return CharacterListCanvas::TellWhereToMeet(_actorId);
    // The answer may come after the page has closed or moved to another hero. Hence the id is
    // captured by value, and the page is refreshed only if it still exists.
    PlayFabApiManager::instance().RequestSelectMainCharacter(_actorId, [actorId = _actorId] {
        ShowToast("GameUI_MainCharacterChanged");
        if (Exists()) instance().RefreshInfo();
        // The hero may have no cached model, in which case there is nothing to tell about the
        // change.
        if (PlayerActor* model = BattleInstanceManager::instance().GetCachedPlayerActor(actorId))
            model->OnChangedMainCharacter();
    });
}

void CharacterInfoGrowthCanvas::OnClickExperience() {
    // When the reward is on show and he has been played already, the click collects it on the spot
    // and the Experience canvas stays closed.
    if (experienceRewardGroupObject->activeSelf() && ExperienceData::instance().IsPlayed(_actorId))
        return ExperienceData::instance().ReceiveRewardWithoutPlay(_actorId);
    UIInstanceManager::instance().ShowCanvasAsync("ExperienceCanvas");
}

/// They hold the practice that he lacks, and others have more than he.
bool CharacterInfoGrowthCanvas::CanScalesHelp() const {
    // The comparison with HighestPp is strict, so whoever has the most pp gets no help, nor does
    // anyone who ties with him. With pp of 120, 300 and 300, only the first qualifies.
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(_actorId);
    return ContentsManager::IsKnown(ContentsManager::Balance) && PlayerData::instance().balancePp > 0 && character &&
           _cost.step == PowerLevelCost::Level && !_cost.HasEnoughPp() && character->pp < HighestPp();
}

void CharacterInfoGrowthCanvas::OnClickBalanceButton() {
    AskYesNo("GameUI_BalanceName", "GameUI_JumpToBalance", "HeroUI_OpenScales", [actorId = _actorId] {
        // Set before the process starts, so that the choice is in place when the Balance canvas
        // comes up.
        actorIdForBalance = actorId;
        Scheduler::Run(ChangeCanvasProcess("BalanceCanvas"));
    });
}

/// Leads to a screen with a stage of its own. Behind a black screen, those about the characters close first.
Routine CharacterInfoGrowthCanvas::ChangeCanvasProcess(std::string canvasAddress) {
    constexpr float kFadeOutSeconds = 0.4f, kFadeInSeconds = 0.2f;
    // Loading starts before the fade, so the two run side by side. If it takes 0.3 seconds, the
    // 0.4 seconds of fading hide all of it and the second wait adds nothing.
    auto load = AddressableAssetLoadManager::GetAddressableGameObject(canvasAddress);
    FadeCanvas::instance().FadeOut(kFadeOutSeconds);
    co_await Seconds(kFadeOutSeconds);
    co_await load;
    // If loading fails, the screens about the characters stay as they were and the picture just
    // fades in again.
    if (!load.Failed()) {
        if (CharacterInfoCanvas::IsShown()) CharacterInfoCanvas::instance().OnClickBackButton();
        // The back button only asks for the closing. The info page has to be gone before the list
        // beneath it gets its own click, and both before the new canvas is shown.
        co_await Until([] { return !CharacterInfoCanvas::IsShown(); });
        if (CharacterListCanvas::IsShown()) CharacterListCanvas::instance().OnClickBackButton();
        co_await Until([] { return !CharacterListCanvas::IsShown(); });
        UIInstanceManager::instance().ShowCanvasAsync(canvasAddress);
        // Gives the new canvas a frame before the black screen begins to lift.
        co_await NextFrame();
    }
    FadeCanvas::instance().FadeIn(kFadeInSeconds);
}

// ---- Explanations

void CharacterInfoGrowthCanvas::OnClickStoryButton() {
    if (const ActorTableData* row = TableDataManager::instance().FindActorTableData(_actorId))
        ShowExplanation(GetString(row->storyId) + "\n\n" + GetString(row->descId), nameText->object());
}

void CharacterInfoGrowthCanvas::OnClickRatings() {
    ShowExplanation(GetString("HeroUI_RatingsDesc", atkText->text, hpText->text), attackGainText->object().parent());
}

void CharacterInfoGrowthCanvas::OnClickUltimate() {
    if (const ActorTableData* row = TableDataManager::instance().FindActorTableData(_actorId))
        ShowExplanation(GetString(row->ultimateId) + "\n\n" + GetString("HeroUI_UltimateMore"),
                        ultimateSkillMark->object());
}

void CharacterInfoGrowthCanvas::ShowLevelPack(std::size_t index) {
    // The index is not checked, so it has to be one of packIconList. An icon without a level pack
    // shows no explanation.
    const CharacterInfoPackIcon& icon = *packIconList[index];
    if (const LevelPackTableData* pack = icon.levelPack())
        ShowExplanation("<b>" + GetString(pack->nameId) + "</b>\n" + DescribeLevelPack(*pack) + "\n\n" +
                            GetString("HeroUI_SkillFrom", icon.level()),
                        icon.object());
}

void CharacterInfoGrowthCanvas::OnClickGaugeDetailButton() {
    if (_cost.step != PowerLevelCost::Max)
        return ShowExplanation(GetString(_cost.step == PowerLevelCost::LimitBreak ? "GameUI_CharLimitBreakStandby"
                                                                                  : "GameUI_CharGaugeDesc"),
                               ppSlider->object());
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(_actorId);
    if (!character) return;
    // A copy whose pp is cut to the maximum stands for the hero without his surplus. The
    // difference to the real one is therefore what the surplus alone adds to his strikes, and the
    // real data stay untouched.
    CharacterData withoutMore = *character;
    withoutMore.pp = character->maxPp();
    ShowExplanation(GetString("GameUI_OverMaxDesc", HeroGrowth::Of(withoutMore, *character).HitsHarder()),
                    ppSlider->object());
}
