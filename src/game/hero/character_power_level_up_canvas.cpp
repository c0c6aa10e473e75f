/*
 * Sells a hero one or several power levels and plays what they bring. ShowCanvas fills the offer
 * and calls ShowGains, which notes the old level in _levelBefore; both buttons then go through
 * BuyUpTo. When the purchase calls back, HasNews compares the hero's level with _levelBefore: an
 * ordinary rise runs RiseInPlace, which can go straight on to the next offer, while one with
 * something new to see runs PowerLevelUpProcess and leaves. So ShowGains has to run before a
 * purchase, not between it and HasNews.
 */
#include "game/hero/character_power_level_up_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/research_condition.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/foe_ahead.h"
#include "game/battle/honour.h"
#include "game/battle/player_actor.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_growth_canvas.h"
#include "game/hero/character_info_page.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/level_step.h"
#include "game/showcase/confirm_frame.h"
#include "game/showcase/hero_score.h"

namespace {

constexpr int kRound = 10;

/// What a level is good for whose hero lives by what all have read.
std::string TellUseForAlmanac(int level) {
    const ResearchTableData* page =
        TableDataManager::instance().FindResearchTableData(PlayerData::instance().researchLevel + 1);
    const bool isKnown = PlayerData::instance().researchLevel > 0;
    // TellPromise hands in the level before the purchase, so a hero at level 1 asks for turn 0.
    if (!page || !isKnown || !ContentsManager::IsKnown(ContentsManager::Research))
        return GetString(FindTextInTurn("HeroUI_SmallGain", level - 1));
    return ResearchCondition::Of(*page).IsMet() ? GetString("HeroUI_PageIsReady")
                                                : GetString("HeroUI_LevelOfPage", page->requiredCharacterLevel);
}

/// What others will see of it, now or soon; else who feels it in the next fights, or what it is good for.
std::string TellPromise(const CharacterData& hero, const CharacterData& grown) {
    constexpr int kSoon = 2;
    const int before = hero.powerLevel, level = grown.powerLevel;
    // The order decides what is told: a look gained now beats one that is near, then comes a known
    // foe, then the general use. Going from 7 to 8, the first search is given 7 and 8, the second
    // 8 and 10.
    if (const int look = Honour::FindLook(before, level))
        return GetString("HeroUI_LookJoins", Honour::NameOfLook(look));
    if (const int look = Honour::FindLook(level, level + kSoon))
        return GetString("HeroUI_LookIsNear", look, Honour::NameOfLook(look));
    const std::optional<FoeAhead> foe =
        FoeAhead::Find(FoeAhead::Hero::Of(hero), FoeAhead::Hero::Of(grown), FoeAhead::Remarkable);
    if (foe && foe->IsKnown()) return foe->TellFall();
    return TellUseForAlmanac(before);
}

}  // namespace

void CharacterPowerLevelUpCanvas::Describe(Fields& fields) {
    DetailShowCanvasBase::Describe(fields);
    using C = CharacterPowerLevelUpCanvas;
    fields.Add<&C::effectPrefab, &C::roundEffectPrefab, &C::shotEffectPrefab, &C::priceButton, &C::otherButton,
               &C::otherText, &C::powerLevel, &C::attackText, &C::healthText, &C::nameText, &C::noteText,
               &C::bannerText, &C::OnClickOkButton, &C::OnClickOtherButton, &C::OnClickBackButton>();
}

void CharacterPowerLevelUpCanvas::OnCreated() {
    _frame = Get<ConfirmFrame>();
}

// Hiding returns before the character is touched, which is why the other arguments may be left
// out; showing needs a character that is not null. RiseInPlace comes back here to put up the next
// offer.
void CharacterPowerLevelUpCanvas::ShowCanvas(bool show, const CharacterDataPtr& characterData, int price) {
    object().SetActive(show);
    if (!show) return;
    _characterData = characterData;
    SetLocalizedText(nameText, CharacterData::GetLowNameByActorId(characterData->actorId));
    const LevelsInReach reach = LevelsInReach::AtOnce(*characterData);
    const int next = characterData->powerLevel + 1;
    // At level 7 the next is 8: with reach.last at 8 the second button stays hidden, with 11 it
    // offers the whole way to 11 for reach.price.
    const bool hasSeveral = reach.last > next;
    _highestLevel = reach.last;
    // BuyUpTo switches the button off, and this same dialog may be offering again.
    priceButton->Need<Button>().interactable = true;
    priceButton->Show(CurrencyData::Gold, price);
    otherButton->object().SetActive(hasSeveral);
    if (hasSeveral) {
        otherButton->Show(CurrencyData::Gold, reach.price);
        otherButton->ShowGain(GetString("HeroUI_GoldLeft", CurrencyData::instance().gold - reach.price));
        SetLocalizedText(otherText, GetString("HeroUI_CatchUp", _highestLevel));
    }
    ShowGains(next);
}

void CharacterPowerLevelUpCanvas::ShowGains(int level) {
    _levelBefore = _characterData->powerLevel;
    powerLevel->Show(_levelBefore, level);
    // Only a copy is raised, so the preview leaves the hero's real level alone.
    CharacterData grown = *_characterData;
    grown.powerLevel = level;
    const HeroGrowth growth = HeroGrowth::Of(*_characterData, grown);
    SetLocalizedText(attackText, growth.TellAttack());
    SetLocalizedText(healthText, growth.TellHpOfLevel());
    const PlayerData& player = PlayerData::instance();
    const int chapter = player.selectedChapter;
    // True only for the step that crosses the limit: a hero who had outgrown the chapter before
    // gets the usual promise.
    const bool leaves = player.HasOutgrown(chapter, level) && !player.HasOutgrown(chapter, _levelBefore);
    SetLocalizedText(noteText, leaves ? GetString("HeroUI_LeavesChapter") : TellPromise(*_characterData, grown));
    SetLocalizedText(bannerText,
                     GetString(Honour::FindLook(_levelBefore, level) > 0 ? "HeroUI_NewLook" : "HeroUI_LeveledUp"));
}

void CharacterPowerLevelUpCanvas::OnClickOkButton() {
    BuyUpTo(_characterData->powerLevel + 1);
}

// Until now the dialog showed the gains of one level. They are drawn anew for the whole leap, say
// 7 to 11, before the purchase, while the old level can still be read from the character.
void CharacterPowerLevelUpCanvas::OnClickOtherButton() {
    ShowGains(_highestLevel);
    BuyUpTo(_highestLevel);
}

void CharacterPowerLevelUpCanvas::BuyUpTo(int level) {
    priceButton->Need<Button>().interactable = false;  // asking once is enough
    otherButton->object().SetActive(false);
    // No animation starts until the callback comes, and HasNews counts on finding the bought level
    // in _characterData by then.
    BuyLevels(_characterData, level, Bind([this] {
                  CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
                  Run(HasNews() ? PowerLevelUpProcess() : RiseInPlace());
              }));
}

// Integer division finds a crossed ten: 19 to 20 gives 2 against 1, 18 to 31 gives 3 against 1,
// while 20 to 21 gives 2 both times and needs a new look to count.
bool CharacterPowerLevelUpCanvas::HasNews() const {
    const int level = _characterData->powerLevel;
    return level / kRound > _levelBefore / kRound || Honour::FindLook(_levelBefore, level) > 0;
}

/// One after the other they are his.
Routine CharacterPowerLevelUpCanvas::TakeGains() {
    constexpr float kApart = 0.15f;
    for (const Ref<Text>& gain : {attackText, healthText}) {
        gain->Need<TweenAnimation>().Restart();
        SoundManager::instance().PlaySFX("Number");
        co_await Seconds(kApart);
    }
}

/// He has read these numbers a moment ago: they move where they stand, and the next level is for sale there at once.
Routine CharacterPowerLevelUpCanvas::RiseInPlace() {
    constexpr float kSecondsOfTheLast = 0.6f, kRestSeconds = 0.2f;
    _frame->LockTouches(true);
    PlayStageEffect(effectPrefab);
    CharacterListCanvas::instance().Cheer();
    // Not awaited: the level moves while the gains come, unlike in PowerLevelUpProcess, which
    // waits for it first.
    Run(powerLevel->Take());
    Routine gains = TakeGains();
    co_await gains;
    co_await Seconds(kSecondsOfTheLast);
    auto& page = CharacterInfoGrowthCanvas::instance();
    page.RefreshInfo();
    CharacterListCanvas::instance().RefreshGrid(false);
    RefreshAfterGrowth();
    const PowerLevelCost next = PowerLevelCost::Of(_characterData->actorId);
    // The dialog closes if no further level is for sale or the page calls to the almanac. The page
    // is told directly, as OnDisabled tells it only when the frame is processed.
    if (!next.IsLevelForSale() || page.CallsToAlmanac()) {
        co_await Seconds(kRestSeconds);
        object().SetActive(false);
        page.OnPowerLevelUp();
        co_return;
    }
    _frame->LockTouches(false);
    ShowCanvas(true, _characterData, next.price);
}

Routine CharacterPowerLevelUpCanvas::PowerLevelUpProcess() {
    constexpr float kEffectSeconds = 0.6f, kRestSeconds = 1, kShortRestSeconds = 0.6f;
    CenterOn();
    Routine effect = _frame->Present(effectPrefab, kEffectSeconds);
    co_await effect;
    CharacterListCanvas::instance().Cheer();
    // A new look alone also leads here, so the crossed ten is tested again; the shot effect below
    // comes either way.
    if (_characterData->powerLevel / kRound > _levelBefore / kRound) PlayStageEffect(roundEffectPrefab);
    BattleInstanceManager::instance().GetCachedObject(shotEffectPrefab,
                                                      &CharacterListCanvas::instance().selectedPlayerActor()->object());
    Routine step = powerLevel->Take();
    co_await step;
    Routine gains = TakeGains();
    co_await gains;
    const float rest = HurryButton::IsHurried() ? kShortRestSeconds : kRestSeconds;
    _frame->EndProcess();
    CharacterListCanvas::instance().RefreshGrid(false);
    RefreshAfterGrowth();
    co_await Seconds(rest);
    OnClickBackButton();  // the hero's page shows the same, and whoever buys several levels has enough to touch
}

// Leaving while the frame is not processed counts as refusing the level, and the hero's page hears
// of it last. The question is settled before Hide and Close, since the answer is needed after
// them.
void CharacterPowerLevelUpCanvas::OnClickBackButton() {
    const bool isRefused = !_frame->isProcessed();
    if (!isRefused) Hide(0);
    _frame->Close({});
    if (isRefused) CharacterInfoCanvas::instance().RefuseLevel();
}

void CharacterPowerLevelUpCanvas::OnDisabled() {
    if (_frame->isProcessed() && CharacterInfoGrowthCanvas::Exists())
        CharacterInfoGrowthCanvas::instance().OnPowerLevelUp();
}
