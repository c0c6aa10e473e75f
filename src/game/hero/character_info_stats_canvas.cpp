#include "game/hero/character_info_stats_canvas.h"

#include <cmath>

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/hero/character_info_canvas.h"
#include "game/showcase/hero_score.h"

namespace {

constexpr int kNeededTranscendLevel = 1;
constexpr std::array<const char*, CharacterInfoStatsCanvas::Amount> kMore{"GameUI_StrMore", "GameUI_DexMore",
                                                                          "GameUI_IntMore", "GameUI_VitMore"};

}  // namespace

void CharacterInfoStatsCanvas::Describe(Fields& fields) {
    CharacterInfoPage::Describe(fields);
    using C = CharacterInfoStatsCanvas;
    fields.Add<&C::resetButton, &C::remainPointTextTransform, &C::remainPointValueText, &C::statsTextTransformList,
               &C::statsValueTextList, &C::statsGainTextList, &C::plusButtonList, &C::textGreenColor, &C::applyButton,
               &C::OnClickStatsPlusButton, &C::OnClickApplyButton, &C::OnClickResetButton, &C::OnClickStatsDetailButton,
               &C::OnClickLeftPointButton>();
}

/// With those that he has just laid on.
int CharacterInfoStatsCanvas::GetPlacedPoint(int index) const {
    const std::vector<int>& applied = _characterData->listStatPoint;
    return (applied.empty() ? 0 : applied[std::size_t(index)]) + _listAddStatPoint[std::size_t(index)];
}

int CharacterInfoStatsCanvas::GetShownPoint(int index) const {
    const int base[] = {_actorTableData->baseStr, _actorTableData->baseDex, _actorTableData->baseInt,
                        _actorTableData->baseVit};
    return base[index] + GetPlacedPoint(index);
}

void CharacterInfoStatsCanvas::RefreshInfo() {
    if (!FindCharacter(kNeededTranscendLevel)) return;
    _listAddStatPoint = {};
    _remainStatPoint = _characterData->remainStatPoint();
    for (int i = 0; i < Amount; ++i) {
        Text& text = *statsValueTextList[std::size_t(i)];
        text.text = std::to_string(GetShownPoint(i));
        text.color = Color();
    }
    resetButton->flat = _characterData->remainStatPoint() == _characterData->maxStatPoint();
    applyButton->flat = true;
    ShowRemainPoint();
}

void CharacterInfoStatsCanvas::ShowRemainPoint() {
    remainPointValueText->text = std::to_string(_remainStatPoint);
    for (const Ref<ButtonFace>& button : plusButtonList) button->flat = _remainStatPoint == 0;
    ShowGains();
}

/// What the next point brings, from where those that are placed have brought him.
void CharacterInfoStatsCanvas::ShowGains() {
    CharacterData grown = *_characterData;
    const auto place = [&](const std::array<int, Amount>& add) {
        grown.OnApplyStats(add[Str], add[Dex], add[Int], add[Vit]);
        return HeroScore::Of(grown);
    };
    const HeroScore now = place(_listAddStatPoint);
    const HeroGrowth growth{now, place({1, 0, 0, 1})};
    const auto each = [&](eStatsType type, float ExtraStatTableData::*value) {
        const int points = GetPlacedPoint(type);
        const auto* next = TableDataManager::instance().FindExtraStatsTableData(type, points + 1);
        const auto* last = TableDataManager::instance().FindExtraStatsTableData(type, points);
        return next ? std::abs(next->*value - (last ? last->*value : 0)) * 100 : 0;
    };
    const std::array<std::string, Amount> gains{
        GetString("HeroUI_GainAttack", growth.AttackStep()),
        GetString("HeroUI_GainSpeed", each(Dex, &ExtraStatTableData::value2)),
        GetString("HeroUI_GainUltimate", each(Int, &ExtraStatTableData::value1)),
        GetString("HeroUI_GainLife", growth.HpStep()),
    };
    for (std::size_t i = 0; i < gains.size(); ++i) SetLocalizedText(statsGainTextList[i], gains[i]);
}

void CharacterInfoStatsCanvas::OnClickStatsPlusButton(int index) {
    if (_remainStatPoint == 0) {
        if (!HasChanged()) ShowToast("GameUI_NoStatPoints");
        return;
    }
    --_remainStatPoint;
    ++_listAddStatPoint[std::size_t(index)];
    Text& text = *statsValueTextList[std::size_t(index)];
    text.text = std::to_string(GetShownPoint(index));
    text.color = textGreenColor;
    applyButton->flat = false;
    ShowRemainPoint();
}

void CharacterInfoStatsCanvas::OnClickApplyButton() {
    if (!HasChanged()) return ShowToast(_remainStatPoint > 0 ? "GameUI_RaiseStatPoints" : "GameUI_NoStatPoints");
    const auto& add = _listAddStatPoint;
    PlayFabApiManager::instance().RequestApplyCharacterStats(_characterData, add[Str], add[Dex], add[Int], add[Vit],
                                                             Bind([this] { OnRecvApplyStatPoint(false); }));
}

void CharacterInfoStatsCanvas::OnClickResetButton() {
    if (_characterData->remainStatPoint() == _characterData->maxStatPoint()) return ShowToast("GameUI_NoAppliedPoints");
    const int price = BattleInstanceManager::instance().GetCachedGlobalConstantInt("StatsResetDiamond");
    AskToSpend("HeroUI_TabPoints", "GameUI_ResetQuestion", "GameUI_StatReset", CurrencyData::Diamond, price,
               Bind([this, price] {
                   if (!CheckCurrency(CurrencyData::Diamond, price)) return;
                   PlayFabApiManager::instance().RequestResetCharacterStats(_characterData, price, Bind([this] {
                                                                                CloseSpendQuestion();
                                                                                OnRecvApplyStatPoint(true);
                                                                            }));
               }));
}

void CharacterInfoStatsCanvas::OnRecvApplyStatPoint(bool reset) {
    RefreshInfo();
    CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
    RefreshAfterGrowth();
    ShowToast(reset ? "GameUI_ResetComplete" : "GameUI_StatComplete");
}

void CharacterInfoStatsCanvas::OnClickStatsDetailButton(int index) {
    ShowExplanation(GetString(kMore[std::size_t(index)]), statsTextTransformList[std::size_t(index)]);
}

void CharacterInfoStatsCanvas::OnClickLeftPointButton() {
    ShowExplanation(
        GetString("GameUI_LeftPointsMore") + "\n\n" + GetString("GameUI_TotalPoints", _characterData->maxStatPoint()),
        remainPointTextTransform);
}
