/*
 * Lets the player place stat points on a working copy before any are sent to the server. The
 * placed points live in one array beside the character's settled ones, and each tap changes that
 * array and redraws the page from a grown copy of the character. Applying sends the array,
 * resetting asks for diamonds first, and both replies end in the same handler, which empties the
 * array and refreshes. A second array remembers a suggested placement, so that the page can tell
 * it from the player's own.
 */
#include "game/hero/character_info_stats_canvas.h"

#include <algorithm>
#include <functional>

#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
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
#include "game/hero/points_gain.h"

namespace {

constexpr int kNeededTranscendLevel = 1;
// Both tables are indexed by eStatsType, so their entries have to stay in the order Str, Dex, Int,
// Vit.
constexpr std::array<const char*, CharacterInfoStatsCanvas::Amount> kMore{"GameUI_StrMore", "GameUI_DexMore",
                                                                          "GameUI_IntMore", "GameUI_VitMore"};
constexpr std::array<const char*, CharacterInfoStatsCanvas::Amount> kNames{"HeroUI_Strength", "HeroUI_Nimbleness",
                                                                           "HeroUI_Wits", "HeroUI_Health"};
constexpr Color kQuiet{0.59f, 0.63f, 0.84f};  // while he has no points

}  // namespace

void CharacterInfoStatsCanvas::Describe(Fields& fields) {
    CharacterInfoPage::Describe(fields);
    using C = CharacterInfoStatsCanvas;
    fields.Add<&C::resetButton, &C::remainPointTextTransform, &C::remainPointNameText, &C::remainPointValueText,
               &C::statsTextTransformList, &C::statsValueTextList, &C::statsGainTextList, &C::plusButtonList,
               &C::minusButtonList, &C::textGreenColor, &C::applyButton, &C::applyNameRect, &C::applyGainText,
               &C::OnClickStatsPlusButton, &C::OnClickStatsMinusButton, &C::OnClickApplyButton, &C::OnClickResetButton,
               &C::OnClickStatsDetailButton, &C::OnClickLeftPointButton>();
}

/// Points that are placed outlast a look at another page, but not at another hero.
void CharacterInfoStatsCanvas::RefreshInfo() {
    const CharacterDataPtr before = _characterData;
    const bool isOpen = FindCharacter(kNeededTranscendLevel);
    // Compares the character object, not its values. This comes before the check of isOpen because
    // FindCharacter has already switched to the new hero even when his page is locked; points
    // placed for the old one would otherwise be added to him.
    if (_characterData != before) ForgetPlaced();
    if (!isOpen) return;
    resetButton->flat = _characterData->remainStatPoint() == _characterData->maxStatPoint();
    ShowPoints();
}

void CharacterInfoStatsCanvas::ForgetPlaced() {
    _listAddStatPoint = _suggested = {};
    _isLed = false;
}

// Takes the difference between the distribution with everything spent and the settled one: a
// target of 5, 0, 0, 1 over a settled 3, 0, 0, 1 places 2, 0, 0, 0. Earlier placements are
// overwritten, not added to. Needs a character, so RefreshInfo has to have found one before.
void CharacterInfoStatsCanvas::PlaceAll() {
    const std::vector<int> all = _characterData->statPointsWhenSpent();
    // Goes through GrownBy with nothing added to get a list padded to all four stats.
    const std::vector<int> settled = GrownBy({}).listStatPoint;
    std::ranges::transform(all, settled, _listAddStatPoint.begin(), std::minus());
    _suggested = _listAddStatPoint;
    // Stays false when there was nothing to place, so that a later apply doesn't lead the player
    // on.
    _isLed = HasChanged();
    ShowPoints();
}

void CharacterInfoStatsCanvas::ShowPoints() {
    // A grown copy; the settled points of the real character don't change until the server has
    // answered.
    const CharacterData grown = GrownBy(_listAddStatPoint);
    const int left = grown.remainStatPoint();
    const int base[] = {_actorTableData->baseStr, _actorTableData->baseDex, _actorTableData->baseInt,
                        _actorTableData->baseVit};
    ShowLeft(left);
    for (std::size_t i = 0; i < Amount; ++i) {
        const int added = _listAddStatPoint[i];
        Text &value = *statsValueTextList[i], &gain = *statsGainTextList[i];
        value.text = std::to_string(base[i] + grown.listStatPoint[i]);
        value.color = added > 0 ? textGreenColor : Color();
        // Green while this row has placed points or could still take one: 0 added with 2 left is
        // green, 0 added with 0 left is quiet.
        gain.color = added + left > 0 ? textGreenColor : kQuiet;
        plusButtonList[i]->flat = left == 0;
        minusButtonList[i]->SetActive(added > 0);
        std::array<int, Amount> alone{};
        // Each row is reckoned by itself, without the points placed in the others. With none
        // placed it tells what 1 point would do, under the heading of a next point; with 3 placed
        // it tells what those 3 do together.
        alone[i] = std::max(added, 1);
        SetLocalizedText(gain, added > 0
                                   ? PointsGain::Tell(*_characterData, GrownBy(alone))
                                   : GetString("HeroUI_NextPoint", PointsGain::Tell(*_characterData, GrownBy(alone))));
    }
    constexpr float kAboveGain = 14;
    applyButton->flat = !HasChanged();
    // Moves the name up to make room for the gain text, which is only there while something is
    // placed.
    applyNameRect->SetAnchoredPosition({0, HasChanged() ? kAboveGain : 0});
    applyGainText->object().SetActive(HasChanged());
    if (HasChanged()) SetLocalizedText(applyGainText, PointsGain::Tell(*_characterData, grown));
}

/// Or that they are placed already, but only as a suggestion.
void CharacterInfoStatsCanvas::ShowLeft(int left) {
    // Holds as long as the placement equals the suggestion, so it also returns when the player
    // takes a point away and puts it back.
    const bool isSuggestion = HasChanged() && _listAddStatPoint == _suggested;
    remainPointValueText->text = std::to_string(left);
    remainPointValueText->object().SetActive(!isSuggestion);
    if (!isSuggestion) return SetLocalizedText(remainPointNameText, GetString("HeroUI_PointsLeft"));
    const auto chosen = std::ranges::find_if(_suggested, [](int points) { return points > 0; });
    // Three zeros among four stats mean that a single stat is suggested, which can then be named:
    // 0, 2, 0, 0 names the second entry of kNames.
    const bool isOne = std::ranges::count(_suggested, 0) == Amount - 1;
    SetLocalizedText(remainPointNameText,
                     isOne ? GetString("HeroUI_WeSuggest", GetString(kNames[std::size_t(chosen - _suggested.begin())]))
                           : GetString("HeroUI_SuggestedPoints"));
}

// Works on a copy, so it can be asked about any placement without touching the character.
CharacterData CharacterInfoStatsCanvas::GrownBy(const std::array<int, Amount>& add) const {
    CharacterData grown = *_characterData;
    // The list may hold fewer entries than there are stats; the new ones start at 0.
    grown.listStatPoint.resize(Amount);
    std::ranges::transform(grown.listStatPoint, add, grown.listStatPoint.begin(), std::plus());
    return grown;
}

void CharacterInfoStatsCanvas::OnClickStatsPlusButton(int index) {
    // Counts the placed points as spent. With some placed, a further tap is ignored silently; the
    // toast is for a hero who has none to place.
    if (GrownBy(_listAddStatPoint).remainStatPoint() == 0) {
        if (!HasChanged()) ShowToast("GameUI_NoStatPoints");
        return;
    }
    ++_listAddStatPoint[std::size_t(index)];
    ShowPoints();
}

// Has no lower bound of its own: it relies on ShowPoints hiding the button while the row has
// nothing placed.
void CharacterInfoStatsCanvas::OnClickStatsMinusButton(int index) {
    --_listAddStatPoint[std::size_t(index)];
    ShowPoints();
}

void CharacterInfoStatsCanvas::OnClickApplyButton() {
    if (!HasChanged())
        return ShowToast(_characterData->IsPotentialAlarmState() ? "GameUI_RaiseStatPoints" : "GameUI_NoStatPoints");
    const auto& add = _listAddStatPoint;
    // Sends the added points only, not the totals.
    PlayFabApiManager::instance().RequestApplyCharacterStats(_characterData, add[Str], add[Dex], add[Int], add[Vit],
                                                             Bind([this] { OnRecvApplyStatPoint(false); }));
}

void CharacterInfoStatsCanvas::OnClickResetButton() {
    if (_characterData->remainStatPoint() == _characterData->maxStatPoint()) return ShowToast("GameUI_NoAppliedPoints");
    // Read once and captured, so the question, the currency check and the request all use the same
    // price.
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
    // Has to be read before ForgetPlaced clears it.
    const bool wasLed = _isLed;
    // RefreshInfo wouldn't do this, because the character is still the same one; the points just
    // settled would then be counted a second time.
    ForgetPlaced();
    RefreshInfo();
    CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
    RefreshAfterGrowth();
    ShowToast(reset ? "GameUI_ResetComplete" : "GameUI_StatComplete");
    if (wasLed && !_characterData->IsPotentialAlarmState()) CharacterInfoCanvas::instance().GoOnAfterPoints();
}

void CharacterInfoStatsCanvas::OnClickStatsDetailButton(int index) {
    ShowExplanation(GetString(kMore[std::size_t(index)]), statsTextTransformList[std::size_t(index)]);
}

void CharacterInfoStatsCanvas::OnClickLeftPointButton() {
    ShowExplanation(
        GetString("GameUI_LeftPointsMore") + "\n\n" + GetString("GameUI_TotalPoints", _characterData->maxStatPoint()),
        remainPointTextTransform);
}
