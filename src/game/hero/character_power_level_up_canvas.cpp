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
#include "game/battle/player_actor.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_growth_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/level_step.h"
#include "game/showcase/confirm_frame.h"
#include "game/showcase/growing_number.h"

namespace {

constexpr int kFeltInPercent = 4;
constexpr int kRound = 10;

/// What a level is good for whose hero lives by what all have read.
std::string TellUseForAlmanac() {
    const ResearchTableData* page =
        TableDataManager::instance().FindResearchTableData(PlayerData::instance().researchLevel + 1);
    if (!page || !ContentsManager::IsOpen(ContentsManager::Research)) return GetString("HeroUI_SmallGain");
    const ResearchCondition levels = ResearchCondition::Of(*page);
    const int missing = levels.need - levels.have;
    return missing > 0 ? GetString("HeroUI_LevelsToPage", missing) : GetString("HeroUI_PageIsReady");
}

}  // namespace

void CharacterPowerLevelUpCanvas::Describe(Fields& fields) {
    DetailShowCanvasBase::Describe(fields);
    using C = CharacterPowerLevelUpCanvas;
    fields.Add<&C::effectPrefab, &C::roundEffectPrefab, &C::priceButton, &C::powerLevel, &C::hp, &C::atk, &C::noteText,
               &C::resultText, &C::OnClickOkButton, &C::OnClickBackButton>();
}

void CharacterPowerLevelUpCanvas::OnCreated() {
    _frame = Get<ConfirmFrame>();
}

void CharacterPowerLevelUpCanvas::ShowCanvas(bool show, const CharacterDataPtr& characterData, int price) {
    object().SetActive(show);
    if (!show) return;
    _characterData = characterData;
    _price = price;
    priceButton->Show(CurrencyData::Gold, price);
    powerLevel->Show(characterData->powerLevel, characterData->powerLevel + 1);
    PlayerActor* model = BattleInstanceManager::instance().GetCachedPlayerActor(characterData->actorId);
    if (!model) return;
    ActorStatus& status = *model->actorStatus;
    const float nowHp = std::round(status.GetDisplayMaxHp()), nowAtk = std::round(status.GetDisplayAttack());
    float nextAtk = 0, nextHp = 0;
    status.GetNextPowerLevelDisplayValue(nextAtk, nextHp);
    const float moreHp = std::round(nextHp) - nowHp, moreAtk = std::round(nextAtk) - nowAtk;
    hp->Show(nowHp, moreHp);
    atk->Show(nowAtk, moreAtk);
    const PlayerData& player = PlayerData::instance();
    const int chapter = player.selectedChapter, level = characterData->powerLevel;
    const bool leaves = player.HasOutgrown(chapter, level + 1) && !player.HasOutgrown(chapter, level);
    const int harder = StatusBase::PercentOfAttack(moreAtk);
    const std::string gain = harder >= kFeltInPercent ? GetString("HeroUI_HitsHarder", harder) : "";
    SetLocalizedText(noteText, leaves ? GetString("HeroUI_LeavesChapter") : gain.empty() ? TellUseForAlmanac() : gain);
    SetLocalizedText(resultText, gain);
    resultText->object().SetActive(false);
}

void CharacterPowerLevelUpCanvas::OnClickOkButton() {
    priceButton->object().SetActive(false);  // one request is enough
    PlayFabApiManager::instance().RequestCharacterPowerLevelUp(
        _characterData, _price, Bind([this] {
            CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
            Run(PowerLevelUpProcess());
        }));
}

Routine CharacterPowerLevelUpCanvas::PowerLevelUpProcess() {
    constexpr float kEffectSeconds = 0.6f, kHighlightSeconds = 0.2f, kRestSeconds = 1.5f, kShortRestSeconds = 0.7f;
    CenterOn();
    Routine effect = _frame->Present(effectPrefab, kEffectSeconds);
    co_await effect;
    CharacterListCanvas::instance().Cheer();
    if (_characterData->powerLevel % kRound == 0) PlayStageEffect(roundEffectPrefab);
    Routine step = powerLevel->Take();
    co_await step;
    atk->Grow();
    hp->Grow();
    co_await Seconds(CountDownNumber::kSeconds);
    atk->Highlight();
    hp->Highlight();
    resultText->object().SetActive(true);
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
