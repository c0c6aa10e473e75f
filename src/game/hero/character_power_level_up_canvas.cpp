#include "game/hero/character_power_level_up_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/research_condition.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/honour.h"
#include "game/battle/player_actor.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_growth_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/level_step.h"
#include "game/hero/power_level_cost.h"
#include "game/showcase/confirm_frame.h"
#include "game/showcase/growing_number.h"

namespace {

constexpr int kRound = 10;

/// What a level is good for whose hero lives by what all have read.
std::string TellUseForAlmanac(int level) {
    const ResearchTableData* page =
        TableDataManager::instance().FindResearchTableData(PlayerData::instance().researchLevel + 1);
    const bool isKnown = PlayerData::instance().researchLevel > 0;
    if (!page || !isKnown || !ContentsManager::IsOpen(ContentsManager::Research))
        return GetString(FindTextInTurn("HeroUI_SmallGain", level - 1));
    const ResearchCondition levels = ResearchCondition::Of(*page);
    const int missing = levels.need - levels.have;
    return missing > 0 ? GetString("HeroUI_LevelsToPage", missing) : GetString("HeroUI_PageIsReady");
}

/// What others will see of it, when that is near; else what it is good for.
std::string TellPromise(const PlayerActor& hero, int level) {
    constexpr int kNear = 3;
    const int missing = Honour::LevelsToNext(hero);
    if (missing == 0 || missing > kNear) return TellUseForAlmanac(level);
    const std::string name = CharacterData::GetLowNameByActorId(hero.actorId);
    return missing == 1 ? GetString("HeroUI_LightJoins", name) : GetString("HeroUI_LightIsNear", name, level + missing);
}

}  // namespace

void CharacterPowerLevelUpCanvas::Describe(Fields& fields) {
    DetailShowCanvasBase::Describe(fields);
    using C = CharacterPowerLevelUpCanvas;
    fields.Add<&C::effectPrefab, &C::roundEffectPrefab, &C::priceButton, &C::otherButton, &C::otherText, &C::powerLevel,
               &C::hp, &C::atk, &C::noteText, &C::OnClickOkButton, &C::OnClickOtherButton, &C::OnClickBackButton>();
}

void CharacterPowerLevelUpCanvas::OnCreated() {
    _frame = Get<ConfirmFrame>();
}

void CharacterPowerLevelUpCanvas::ShowCanvas(bool show, const CharacterDataPtr& characterData, int price) {
    object().SetActive(show);
    if (!show) return;
    _characterData = characterData;
    const LevelsInReach reach = LevelsInReach::AtOnce(*characterData);
    const int next = characterData->powerLevel + 1;
    const bool hasSeveral = reach.last > next;
    _highestLevel = reach.last;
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
    PlayerActor* model = BattleInstanceManager::instance().GetCachedPlayerActor(_characterData->actorId);
    if (!model) return;
    ActorStatus& status = *model->actorStatus;
    float nextAtk = 0, nextHp = 0;
    status.GetNextPowerLevelDisplayValue(nextAtk, nextHp, level - _levelBefore);
    hp->ShowShare(StatusBase::PercentOfMaxHp(StatusBase::Gain(status.GetDisplayMaxHp(), nextHp)));
    atk->ShowShare(StatusBase::PercentOfAttack(StatusBase::Gain(status.GetDisplayAttack(), nextAtk)));
    const PlayerData& player = PlayerData::instance();
    const int chapter = player.selectedChapter;
    const bool leaves = player.HasOutgrown(chapter, level) && !player.HasOutgrown(chapter, _levelBefore);
    SetLocalizedText(noteText, leaves ? GetString("HeroUI_LeavesChapter") : TellPromise(*model, _levelBefore));
}

void CharacterPowerLevelUpCanvas::OnClickOkButton() {
    BuyUpTo(_characterData->powerLevel + 1);
}

void CharacterPowerLevelUpCanvas::OnClickOtherButton() {
    ShowGains(_highestLevel);
    BuyUpTo(_highestLevel);
}

void CharacterPowerLevelUpCanvas::BuyUpTo(int level) {
    priceButton->object().SetActive(false);  // asking once is enough
    otherButton->object().SetActive(false);
    PlayFabApiManager::instance().RequestCharacterPowerLevelUp(
        _characterData, PowerLevelCost::Of(_characterData->actorId).price, Bind([this, level] {
            CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
            if (_characterData->powerLevel < level) return BuyUpTo(level);
            Run(PowerLevelUpProcess());
        }));
}

Routine CharacterPowerLevelUpCanvas::PowerLevelUpProcess() {
    constexpr float kEffectSeconds = 0.6f, kHighlightSeconds = 0.2f, kRestSeconds = 1, kShortRestSeconds = 0.6f;
    CenterOn();
    Routine effect = _frame->Present(effectPrefab, kEffectSeconds);
    co_await effect;
    CharacterListCanvas::instance().Cheer();
    if (_characterData->powerLevel / kRound > _levelBefore / kRound) PlayStageEffect(roundEffectPrefab);
    Routine step = powerLevel->Take();
    co_await step;
    atk->Highlight();
    hp->Highlight();
    co_await Seconds(kHighlightSeconds);
    const float rest = HurryButton::IsHurried() ? kShortRestSeconds : kRestSeconds;
    _frame->EndProcess();
    CharacterListCanvas::instance().RefreshGrid(false);
    AccountNews::heroesChanged();
    co_await Seconds(rest);
    OnClickBackButton();  // the hero's page shows the same, and whoever buys several levels has enough to touch
}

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
