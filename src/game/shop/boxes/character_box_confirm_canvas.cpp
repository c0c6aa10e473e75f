/*
 * Sells character boxes and afterwards presents the characters that came out of them. RefreshInfo
 * sets the unit price, the fixed part of the text and the slider's range;
 * OnValueChangedRepeatCount turns them into count, total price and final text. OnClickButton
 * requests the first box and hands the remaining count to RandomBoxScreenCanvas. When that screen
 * is done, OnCompleteRandomBoxScreen leads through one page per character with ShowNext, and
 * ShowRest either ends the visit or opens the result page. The draws held by DropManager must stay
 * filled until then, because the last steps read them.
 */
#include "game/shop/boxes/character_box_confirm_canvas.h"

#include <algorithm>

#include "data/drops.h"
#include "data/text_format.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/account_news.h"
#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/hero/points_gain.h"
#include "game/hero/power_level_cost.h"
#include "game/shop/boxes/character_box_result_canvas.h"
#include "game/shop/boxes/character_box_show_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

constexpr int kMostBoxes = 5;
constexpr float kHeight = 564, kHeightWithChoice = 660;

/// Null while somebody new can come out of it.
CharacterDataPtr FindWhoIsMetAgain() {
    // Just the first entry decides. An empty list gives null as well, so callers need an answer
    // for both cases.
    const std::vector<CharacterChance> chances = DropManager::instance().ListCharacterChances(false, true, -1);
    return chances.empty() ? nullptr : PlayerData::instance().GetCharacterData(chances[0].row->actorId);
}

/// Nothing changes yet: it is a line of the list, and only the last step has an entrance.
bool IsStepOnTheWay(const CharacterTrpRequest& request) {
    // A hero missing from the player data, at the highest level or in the alarm state answers
    // false, and so gets a page of his own.
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(request.actorId);
    return hero && hero->transcendLevel < CharacterData::TranscendLevelMax && !hero->IsTranscendAlarmState();
}

}  // namespace

void CharacterBoxConfirmCanvas::Describe(Fields& fields) {
    using C = CharacterBoxConfirmCanvas;
    fields.Add<&C::characterBoxNameText, &C::characterBoxAddText, &C::faceRoot, &C::facePrefab, &C::infoButton,
               &C::repeatCountRoot, &C::repeatCountSlider, &C::repeatCountValueText, &C::priceButton,
               &C::OnValueChangedRepeatCount, &C::OnClickInfoButton, &C::OnClickButton>();
}

// Tries three answers in order: how many characters of the boxes the player still lacks, else the
// way to the next Mastery of the one met again, else the box's own text from the table.
std::string CharacterBoxConfirmCanvas::TellOfContents(const ShopBoxTableData& box) {
    const PlayerData& player = PlayerData::instance();
    const int strangers =
        int(std::ranges::count_if(TableDataManager::instance().actorTable.dataArray, [&](const ActorTableData& actor) {
            return actor.IsInBoxes() && !player.ContainsActor(actor.actorId);
        }));
    if (strangers > 0)
        return GetString(strangers > 1 ? "ShopUIMore_CharacterBoxesNew" : "ShopUIMore_CharacterBoxNew", strangers);
    const CharacterDataPtr known = FindWhoIsMetAgain();
    return known ? TellOfStep(known->WithReadyMastery()) : GetString(box.addText);
}

std::string CharacterBoxConfirmCanvas::TellNextMastery() {
    const CharacterDataPtr known = FindWhoIsMetAgain();
    return known ? GetString("ShopUI_MasteryOf", PointsGain::TellMastery(known->WithReadyMastery())) : "";
}

std::string CharacterBoxConfirmCanvas::TellStep(const CharacterData& hero) {
    // Points run on across levels, so the threshold of the present level is taken off: 13 points
    // with a threshold of 10 show as 3. The hero must be below the highest level, since the next
    // one is looked up.
    return GetString("ShopUI_MasteryStep", hero.transcendPoint - CharacterData::GetTranscendPoint(hero.transcendLevel),
                     CharacterData::GetTranscendDenominatorPoint(hero.transcendLevel + 1), hero.transcendLevel + 1,
                     PointsGain::TellMastery(hero));
}

std::string CharacterBoxConfirmCanvas::TellOfStep(const CharacterData& hero) {
    const std::string name = CharacterData::GetLowNameByActorId(hero.actorId);
    const int boxes = BoxesUntilGain();
    return boxes > 1 ? GetString("ShopUIMore_CharacterBoxesMastery", name, boxes, hero.transcendLevel + 1)
                     : GetString("ShopUIMore_CharacterBoxMastery", name, hero.transcendLevel + 1);
}

// Counts one point per box: with 17 points and the next threshold at 20 the answer is 3. It never
// falls below 1, so it serves as a slider value even when the points already suffice.
int CharacterBoxConfirmCanvas::BoxesUntilGain() {
    const CharacterDataPtr known = FindWhoIsMetAgain();
    if (!known) return 1;
    const CharacterData hero = known->WithReadyMastery();
    return std::max(CharacterData::GetTranscendPoint(hero.transcendLevel + 1) - hero.transcendPoint, 1);
}

// The order matters: OnValueChangedRepeatCount() at the end reads _priceOnce, _contents and the
// slider's maximum, so these must be set before it.
void CharacterBoxConfirmCanvas::RefreshInfo(const ShopBoxTableData& box) {
    _priceOnce = box.requiredDiamond;
    SetLocalizedText(characterBoxNameText, GetString(box.boxName));
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    const PowerLevelCost next = PowerLevelCost::Of(leader->actorId);
    _contents = TellOfContents(box);
    const std::string mastery = TellNextMastery();
    if (!mastery.empty()) _contents += '\n' + mastery;
    ShowFaces();
    if (next.step == PowerLevelCost::Level && !next.HasEnoughPp()) {
        _contents += '\n';
        _contents += GetString("ShopUI_PracticeInBox", CharacterData::GetLowNameByActorId(leader->actorId),
                               leader->powerLevel + 1);
    }
    // Counts whole boxes: 700 diamonds at 300 each give 2. A price of zero counts as one box,
    // which avoids a division by zero.
    const int affordable = _priceOnce > 0 ? CurrencyData::instance().dia / _priceOnce : 1;
    repeatCountSlider->min = 1;
    repeatCountSlider->max = float(std::clamp(affordable, 1, kMostBoxes));
    repeatCountRoot->SetActive(affordable > 1);
    repeatCountRoot->parent()->Need<Rect>().SetHeight(affordable > 1 ? kHeightWithChoice : kHeight);
    // Preselects just enough boxes for the gain. With 3 wanted and a maximum of 5 it starts at 3;
    // with 7 wanted the gain is out of reach and it starts at 1.
    const int wanted = BoxesUntilGain(), count = wanted <= repeatCountSlider->max ? wanted : 1;
    repeatCountSlider->SetValue(float(count));
    OnValueChangedRepeatCount(float(count));
}

void CharacterBoxConfirmCanvas::OnValueChangedRepeatCount(float value) {
    // Rounds to the nearest box: 2.6 becomes 3, where a bare cast would give 2.
    _repeatCount = int(value + 0.5f);
    repeatCountValueText->text = GetString("GameUI_SpacedFraction", _repeatCount, int(repeatCountSlider->max));
    const int price = _priceOnce * _repeatCount;
    priceButton->Show(CurrencyData::Diamond, price);
    const std::string toKeep = TellWhatToKeep(price);
    // _contents itself stays unchanged; appending to it would add another copy of the warning with
    // each move of the slider.
    SetLocalizedText(characterBoxAddText, toKeep.empty() ? _contents : _contents + "\n" + toKeep);
}

std::string CharacterBoxConfirmCanvas::TellWhatToKeep(int price) {
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    if (!leader) return "";
    const PowerLevelCost next = PowerLevelCost::Of(leader->actorId);
    // With 900 diamonds and 500 needed for the break, a price of 600 leaves 300 and brings the
    // warning; a price of 300 leaves 600, which is enough, and nothing is said.
    const bool isSpent = CurrencyData::instance().dia - price < next.breakAfter;
    if (next.breakAfter == 0 || !isSpent || !next.HasEnoughPp()) return "";  // without practice a box is worth more
    return GetString("HeroUI_KeepPearls", next.breakAfter, leader->powerLevel + 2);
}

/// Whoever can come out of the next one.
void CharacterBoxConfirmCanvas::ShowFaces() {
    _faces.HideAll();
    for (const CharacterChance& chance : DropManager::instance().ListCharacterChances(false, true, -1))
        if (chance.weight > 0)
            _faces.GetCachedItem(facePrefab, faceRoot)->sprite = LoadNow<Sprite>(chance.row->portraitAddress);
}

std::string CharacterBoxConfirmCanvas::OddsText() {
    const DropProcessor::CharacterOdds odds = DropProcessor::GetOriginProbability(DropIds::kCharacterBox);
    std::string text;
    const auto add = [&](const std::string& who, float chance) {
        // Groups without a chance are left out, so the text can end up empty. OnClickInfoButton()
        // relies on that to say that nobody is left.
        if (chance <= 0) return;
        if (!text.empty()) text += '\n';
        text += FormatText("{0} {1:0.#}%", {GetString(who), 100 * chance});
    };
    for (std::size_t grade = 0; grade < odds.newByGrade.size(); ++grade)
        add("ShopUI_CharacterByGrade" + std::to_string(grade), odds.newByGrade[grade]);
    add("ShopUI_KnownCharacter", odds.known);
    return text;
}

void CharacterBoxConfirmCanvas::OnClickInfoButton() {
    const std::string odds = OddsText();
    ShowExplanation(odds.empty() ? GetString("ShopUI_NobodyLeft") : odds, infoButton);
}

// Checks and requests a single box, whatever the slider says. With 3 chosen, one is requested here
// and the other 2 go to RandomBoxScreenCanvas together with the unit price.
void CharacterBoxConfirmCanvas::OnClickButton() {
    if (!CheckCurrency(CurrencyData::Diamond, _priceOnce)) return;
    const Ref<DropProcessor> reward = DropProcessor::DropReward(DropIds::kCharacterBox);
    PlayFabApiManager::instance().RequestCharacterBox(
        DropManager::instance().lobbyDraws.info, _priceOnce, Bind([this, reward](bool) {
            RefreshShopWallet();
            UIInstanceManager::instance().ShowCanvasAsync(
                "RandomBoxScreenCanvas", Bind([this, reward] {
                    object().SetActive(false);
                    RandomBoxScreenCanvas::instance().SetInfo(
                        RandomBoxScreenCanvas::Character, reward, _repeatCount - 1, _priceOnce, [] {
                            const DropManager& drops = DropManager::instance();
                            OnCompleteRandomBoxScreen(drops.GetGrantCharacterInfo(), drops.GetTranscendPointInfo(),
                                                      &OnResult);
                        });
                }));
        }));
}

// ---- Who has come

void CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen(const std::vector<std::string>& listGrantInfo,
                                                          const std::vector<CharacterTrpRequest>& listTrpInfo,
                                                          Action resultAction) {
    // ShowNext() takes from the back, so the list is built backwards. Newcomers A, B and returning
    // X, Y become Y, X, B, A and are shown as A, B, X, Y.
    std::vector<std::string> actorIds(listGrantInfo.rbegin(), listGrantInfo.rend());
    const bool hasNewcomer = !listGrantInfo.empty();  // after him no list may follow
    for (const CharacterTrpRequest& request : listTrpInfo)
        if (hasNewcomer || !IsStepOnTheWay(request)) actorIds.insert(actorIds.begin(), request.actorId);
    if (actorIds.empty()) return resultAction ? resultAction() : void();
    UIInstanceManager::instance().ShowCanvasAsync("CharacterBoxShowCanvas", [=] { ShowNext(actorIds, resultAction); });
}

/// The last one of the list comes first.
void CharacterBoxConfirmCanvas::ShowNext(std::vector<std::string> left, const Action& resultAction) {
    if (left.empty()) return resultAction ? resultAction() : void();
    const std::string actorId = std::move(left.back());
    left.pop_back();
    // The callback holds its own copies of the remaining ids and the action, because those of this
    // call may be gone when the page is finished. The flag marks the last page.
    CharacterBoxShowCanvas::instance().ShowCanvas(
        actorId, [=] { ShowNext(left, resultAction); }, left.empty());
}

/// He is what the chest will be remembered for; the rest was counted as it flew out.
void CharacterBoxConfirmCanvas::EndWithHero() {
    End(DropManager::instance().lobbyDraws.info);
}

void CharacterBoxConfirmCanvas::End(const LobbyDropInfo& reward) {
    CharacterBoxShowCanvas::Close();
    // The reward may be DropManager's own lobbyDraws.info, as it is from EndWithHero(), so it has
    // to be read before ClearLobbyDropInfo() runs.
    AccountNews::heroesRewarded(!reward.listCharacterTrpRequest.empty());
    DropManager::instance().ClearLobbyDropInfo();
    RandomBoxScreenCanvas::Hide();
    if (CashShopCanvas::LeadsHome()) SceneNews::home();
}

void CharacterBoxConfirmCanvas::OnResult() {
    ShowRest(DropManager::instance().lobbyDraws.info);
}

void CharacterBoxConfirmCanvas::ShowRest(const LobbyDropInfo& reward) {
    const bool isAnybody = !reward.listGrantCharacterRequest.empty() || !reward.listCharacterTrpRequest.empty();
    // Steps on the way get no page when nobody new has come, so they count as something still to
    // be shown, like practice or gold.
    const bool isAnythingElse = std::ranges::any_of(reward.listCharacterTrpRequest, &IsStepOnTheWay) ||
                                !reward.listCharacterPpRequest.empty() || reward.GetLobbyGoldAmount() > 0 ||
                                reward.lobbyDiaAmount > 0 || reward.lobbyBalancePpAmount > 0;
    if (isAnybody && !isAnythingElse) return End(reward);
    CharacterBoxShowCanvas::Close();
    // The lambda copies the reward, since the page may open after the caller's is gone. Clearing
    // the draws is left to RefreshInfo() of the result page, which End() would otherwise do.
    UIInstanceManager::instance().ShowCanvasAsync(
        "CharacterBoxResultCanvas", [reward] { CharacterBoxResultCanvas::instance().RefreshInfo(reward); });
}
