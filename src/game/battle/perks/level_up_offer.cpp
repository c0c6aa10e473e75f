#include <algorithm>

#include "data/json.h"
#include "engine/core/scene_object.h"
#include "engine/core/weighted_draw.h"
#include "engine/ui/events/comes_unasked.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/own_records.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/perks/level_pack_cause.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/perks/level_pack_look.h"
#include "game/battle/perks/level_up_indicator_button.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

// What the choice of perks offers, and how it comes up.

namespace {

constexpr float kClearPointDelay = 0.5f;
constexpr float kUnexpected = 0.8f;  // seconds until a touch counts
constexpr int kNeverOffered = -1000;
constexpr int kRestOfOwn = 3;  // choices without what he took: it has a next level
constexpr int kLeastRest = 5;
constexpr int kMostDoublings = 6;    // of that rest, one for each time in a row that he leaves it
constexpr int kSurelyAway = 6;       // choices, for each of the first three times that he leaves another one
constexpr int kMostTired = 12;       // right after it was offered
constexpr float kFittingWeight = 2;  // of what goes with one that he has
constexpr std::size_t kEnough = 8;   // to choose three from
constexpr int kBuild = 4;            // with so many the second card always builds on them
constexpr int kFlights = 2;          // so many that strike by themselves are enough
constexpr const char* kStrike = "Strike";
constexpr const char* kFlight = "Flight";
constexpr const char* kNumber = "Number";
constexpr int kRestOfNumbers = 2;  // choices until one is only about a figure again
constexpr Color kGray{0.5f, 0.5f, 0.5f, 1};

constexpr const char* kUsualTitle = "GameUI_SelectLevelPack";

const char* TitleOf(int levelUpType) {
    switch (levelUpType) {
        case LevelUpIndicatorCanvas::NoHitLevelPack:
            return "GameUI_NoHitClearReward";
        case LevelUpIndicatorCanvas::LevelPack:
            if (StageManager::instance().bossStage()) return "GameUI_BossClearReward";
            break;  // other rooms give one, too
        default:
            break;
    }
    return kUsualTitle;
}

/// The longer one has known it, the longer it rests: so each chapter is marked by what it and the last ones have
/// brought.
float AgeOf(const LevelPackTableData& row) {
    constexpr float kOldest = 6;
    return 1 + 2 * std::min(float(StageManager::instance().playChapter - row.openChapter) / kOldest, 1.f);
}

/// So many choices until all others of its kind have had their turn.
int RestOf(const LevelPackTableData& row, const std::vector<RandomLevelPackInfo>& candidates) {
    const bool isRare = row.kind == kNumber || row.kind == "Friend";
    const float offersForEach = row.kind == kStrike ? 0.7f : isRare ? 3.f : 1.8f;
    const auto others = std::ranges::count_if(
        candidates, [&](const RandomLevelPackInfo& info) { return info.levelPackTableData->kind == row.kind; });
    return std::max(int(float(others) * offersForEach * AgeOf(row)), kLeastRest);
}

/// Of all walks: each evening is to bring others.
std::string LastOfferRecord(const LevelPackTableData& row) {
    return "PerkOffered_" + row.levelPackId;
}

constexpr const char* kLastNumber = "PerkOffered_AnyNumber";

/// How often he left it since he last took it.
std::string RefusedRecord(const std::string& levelPackId) {
    return "PerkRefused_" + levelPackId;
}

void NoteOffer(const LevelPackTableData& row) {
    const std::string refused = RefusedRecord(row.levelPackId);
    OwnRecords::Set(refused, OwnRecords::Get(refused) + 1);  // until he takes it
    const int choice = OwnRecords::Get(LevelUpIndicatorCanvas::kPerkChoices);
    OwnRecords::Set(LastOfferRecord(row), choice);
    if (row.kind == kNumber) OwnRecords::Set(kLastNumber, choice);
}

}  // namespace

// ---- The offer

/// False when there is nothing to offer.
bool LevelUpIndicatorCanvas::RefreshLevelPackList() {
    if (!RestoreOffer() && !DrawOffer()) return false;
    ++_choice;
    ShowTitle();
    return true;
}

/// Two choices under the same words would look as if the first touch had not counted.
void LevelUpIndicatorCanvas::ShowTitle() {
    const std::string title = TitleOf(_levelUpType);
    const int choices = _choice + int(_listReservedLevelUpType.size());
    const bool isOneOfSeveral = choices > 1 && title == kUsualTitle;
    SetLocalizedText(titleText,
                     isOneOfSeveral ? GetString("GameUI_SelectLevelPackOf", _choice, choices) : GetString(title));
}

void LevelUpIndicatorCanvas::SetButton(std::size_t index, const LevelPackTableData& row) {
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    buttonList[index]->SetInfo(row, player.skillProcessor->GetLevelPackStackCount(row.levelPackId));
}

int LevelUpIndicatorCanvas::StepsOf(const LevelPackTableData& row, int have) {
    return std::clamp(row.max - have, 1, kSteps);
}

void LevelUpIndicatorCanvas::NoteTaken(const std::string& levelPackId) {
    OwnRecords::Set(RefusedRecord(levelPackId), 0);
}

/// A run that is taken up again shows what it showed when it was left.
bool LevelUpIndicatorCanvas::RestoreOffer() {
    const ClientSaveData& save = ClientSaveData::instance();
    if (!save.IsLoadingInProgressGame()) return false;
    _refreshStackCount = save.refreshStackCount();
    const Json saved = Json::ParseOrNull(save.randomLevelPackData());
    if (saved.size() != buttonList.size()) return false;
    std::vector<const LevelPackTableData*> rows;
    for (const Json& id : saved.elements())
        rows.push_back(TableDataManager::instance().FindLevelPackTableData(id.ToText()));
    if (std::find(rows.begin(), rows.end(), nullptr) != rows.end()) return false;
    for (std::size_t i = 0; i < rows.size(); ++i) SetButton(i, *rows[i]);
    return true;
}

/// What speaks against it as the next one of the offer, the lesser evils first. Whatever was offered rests for so many
/// choices, and twice as long each time that he leaves it again. The three change different things, one of them how he
/// strikes, and few are only about a figure.
int LevelUpIndicatorCanvas::FlawsOf(const LevelPackTableData& row, const std::vector<const LevelPackTableData*>& offer,
                                    int rest) const {
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    const bool isOwn = player.skillProcessor->GetLevelPackStackCount(row.levelPackId) > 0;
    const int refused = OwnRecords::Get(RefusedRecord(row.levelPackId));
    rest = isOwn ? kRestOfOwn << std::min(refused, kMostDoublings) : rest << std::clamp(refused - 1, 0, kMostDoublings);
    const int choicesAgo = OwnRecords::Get(kPerkChoices) - OwnRecords::Get(LastOfferRecord(row), kNeverOffered);
    // His own, and what this chapter brings, rest so much less than others that they would always look fresher.
    const bool isAway = isOwn || choicesAgo < kSurelyAway * std::clamp(refused, 1, 3);
    const int tired = choicesAgo > rest ? 0
                      : isAway          ? kMostTired + 1
                                        : kMostTired - (kMostTired - 1) * choicesAgo / rest;
    const bool isOld = offer.empty() && (tired > 0 || !LevelPackDataManager::IsNew(row));
    const bool isStrange =
        offer.size() == 1 && player.skillProcessor->CountLevelPacks() >= kBuild && !FitsBuild(row, player);
    const bool isEnough = row.kind == kFlight && CountOfKind(kFlight, player) >= kFlights;
    const bool isFigureAgain = row.kind == kNumber && OwnRecords::Get(kPerkChoices) <
                                                          OwnRecords::Get(kLastNumber, kNeverOffered) + kRestOfNumbers;
    const bool lacksStrike = offer.size() + 1 == buttonList.size() && row.kind != kStrike &&
                             std::ranges::count(offer, kStrike, &LevelPackTableData::kind) == 0;
    const auto isForDamage = [](const LevelPackTableData* one) {
        return std::string_view(SignOf(*one)) == kSignOfDamage;
    };
    const bool isAllDamage =
        offer.size() + 1 == buttonList.size() && isForDamage(&row) && std::ranges::all_of(offer, isForDamage);
    // Two that only do damage leave the third place to his strikes, and nothing to choose.
    const bool leavesNoChoice = offer.size() + 2 == buttonList.size() && isForDamage(&row) && row.kind != kStrike &&
                                std::ranges::none_of(offer, [&](const LevelPackTableData* one) {
                                    return one->kind == kStrike || !isForDamage(one);
                                });
    const bool isAnother = std::ranges::count(offer, row.kind, &LevelPackTableData::kind) > 0;
    const bool looksLikeAnother = std::ranges::count(offer, row.iconAddress, &LevelPackTableData::iconAddress) > 0;
    const bool lacksPrize = _levelUpType != LevelUp && offer.empty() && !IsLeftByBosses(row);
    return (isOld || isStrange) + 2 * tired + 8 * (isAllDamage || leavesNoChoice) + 32 * (isEnough || isFigureAgain) +
           64 * lacksStrike + 128 * isAnother + 256 * looksLikeAnother + 512 * lacksPrize;
}

/// Each pack once, as long as there are enough of them. Chance decides among those with the fewest flaws.
bool LevelUpIndicatorCanvas::DrawOffer() {
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    std::vector<RandomLevelPackInfo> candidates =
        LevelPackDataManager::instance().GetRandomLevelPackTableDataList(player, _levelUpType == NoHitLevelPack);
    if (candidates.size() < buttonList.size())  // he has most of the rare ones
        candidates = LevelPackDataManager::instance().GetRandomLevelPackTableDataList(player, false);
    const std::vector<RandomLevelPackInfo> all = candidates;
    for (std::size_t i = candidates.size(); i-- > 1;) candidates[i].rate -= candidates[i - 1].rate;
    const auto isLastStep = [&](const RandomLevelPackInfo& info) {
        const LevelPackTableData& row = *info.levelPackTableData;
        return StepsOf(row, player.skillProcessor->GetLevelPackStackCount(row.levelPackId)) < StepsOf(row, 0);
    };
    if (candidates.size() - std::size_t(std::ranges::count_if(candidates, isLastStep)) >= kEnough)
        std::erase_if(candidates, isLastStep);
    for (RandomLevelPackInfo& info : candidates)
        if (FitsBuild(*info.levelPackTableData, player)) info.rate *= kFittingWeight;
    if (_levelUpType == LevelUp)
        std::erase_if(candidates,
                      [](const RandomLevelPackInfo& info) { return IsLeftByBosses(*info.levelPackTableData); });
    std::vector<const LevelPackTableData*> offer;
    Json saved = Json::Array();
    for (std::size_t i = 0; i < buttonList.size(); ++i) {
        std::map<int, WeightedDraw<std::size_t>> draws;
        for (std::size_t at = 0; at < candidates.size(); ++at) {
            const LevelPackTableData& row = *candidates[at].levelPackTableData;
            draws[FlawsOf(row, offer, RestOf(row, all))].Add(at, candidates[at].rate);
        }
        const std::size_t* drawn = draws.empty() ? nullptr : draws.begin()->second.Draw();
        if (!drawn) break;
        offer.push_back(candidates[*drawn].levelPackTableData);
        SetButton(i, *offer.back());
        NoteOffer(*offer.back());
        saved.Add(offer.back()->levelPackId);
        if (candidates.size() > 1) candidates.erase(candidates.begin() + std::ptrdiff_t(*drawn));
    }
    ClientSaveData::instance().randomLevelPackData = saved.Dump();
    return !offer.empty();
}

// ---- Another offer for clear points

int LevelUpIndicatorCanvas::GetRefreshPrice() const {
    const int step = _levelUpType == NoHitLevelPack ? 5 : 2;
    const int mostSteps = _levelUpType == NoHitLevelPack ? 4 : 5;
    return step * std::min(_refreshStackCount + 1, mostSteps);
}

void LevelUpIndicatorCanvas::OnClickRefreshButton() {
    if (_close) return;
    BattleManager& battle = BattleManager::instance();
    const int price = GetRefreshPrice();
    if (battle.GetClearPoint() < price)
        return ShowToast(EventManager::instance().IsNamed(EventManager::crowns) ? "GameUI_NotEnoughPoint"
                                                                                : "GameUI_NoOtherSkills");
    battle.AddClearPoint(-price);
    DrawOffer();
    ++_refreshStackCount;
    ClientSaveData::instance().refreshStackCount = _refreshStackCount;
    ShowNext();
}

void LevelUpIndicatorCanvas::RefreshClearPoint(int clearPoint, int refreshPrice) {
    currentClearPointText->text = FormatText("{0:N0}", {FormatValue(clearPoint)});
    refreshPriceText->text = std::to_string(refreshPrice);
    const bool isNamed = EventManager::instance().IsNamed(EventManager::crowns);
    currentClearPointGroupObject->SetActive(isNamed);
    refreshPriceText->object().SetActive(isNamed);
    refreshPriceImage->object().SetActive(isNamed);
    refreshButtonGroupObject->SetActive(true);
    const bool isTooDear = clearPoint < refreshPrice;
    refreshButtonGroupObject->Need<ButtonFace>().flat = isTooDear;
    refreshPriceText->color = refreshPriceImage->color = refreshIconImage->color = isTooDear ? kGray : Color();
    if (isNamed && clearPoint >= refreshPrice) TellOfCrowns();
}

/// Once, at the first choice where he can use them.
void LevelUpIndicatorCanvas::TellOfCrowns() {
    constexpr const char* kTold = "CrownsTold";
    if (OwnRecords::Get(kTold) > 0) return;
    OwnRecords::Set(kTold, 1);
    ShowNote(GetString("GameUI_CrownsSwap"));
}

void LevelUpIndicatorCanvas::ShowNote(const std::string& words) {
    SetLocalizedText(noteText, words);
    noteTextObject->SetActive(true);
}

// ---- How it comes up

void LevelUpIndicatorCanvas::OnCompleteLineAnimation() {
    StartAppearing(false);
    if (ContentsManager::IsTutorialChapter() && OwnRecords::Get(kPerkChoices) == 0)
        ShowNote(GetString("GameUI_FirstLevelPack"));
    ShowChallengeRetryBonus();
}

void LevelUpIndicatorCanvas::StartAppearing(bool ignoreShowClearPoint) {
    _appearing.Stop();  // of what was shown before
    HideButtons();
    for (const Ref<LevelUpIndicatorButton>& button : buttonList) {
        button->Need<ComesUnasked>().seconds = kUnexpected;
        button->object().SetActive(true);
    }
    titleTextObject->SetActive(!_tellsOfOwnPack);
    ownPackObject->SetActive(_tellsOfOwnPack);
    buttonRootObject->SetActive(true);
    CustomFollowCamera::instance().isCoveredBelow = true;
    if (ContentsManager::IsTutorialChapter()) return;
    if (ignoreShowClearPoint)
        RefreshClearPoint(BattleManager::instance().GetClearPoint(), GetRefreshPrice());
    else
        _appearing = Run(ClearPointAppearProcess(this));
}

/// He has just chosen and knows what comes: it answers sooner than the first one.
void LevelUpIndicatorCanvas::ShowNext() {
    constexpr float kExpected = 0.3f;
    StartAppearing(true);
    for (const Ref<LevelUpIndicatorButton>& button : buttonList) button->Need<ComesUnasked>().seconds = kExpected;
    nextCards->Restart();
}

void LevelUpIndicatorCanvas::HideButtons() {
    for (const Ref<LevelUpIndicatorButton>& button : buttonList) button->object().SetActive(false);
}

void LevelUpIndicatorCanvas::HideClearPoint() {
    currentClearPointGroupObject->SetActive(false);
    refreshButtonGroupObject->SetActive(false);
}

Routine LevelUpIndicatorCanvas::ClearPointAppearProcess(Ref<LevelUpIndicatorCanvas> self) {
    co_await RealSeconds(kClearPointDelay);
    self->RefreshClearPoint(BattleManager::instance().GetClearPoint(), self->GetRefreshPrice());
}

/// Once, at the first choice of a run that got it.
void LevelUpIndicatorCanvas::ShowChallengeRetryBonus() {
    BattleManager& battle = BattleManager::instance();
    const int bonus = battle.GetAppliedChallengeRetryBonusClearPoint();
    if (bonus <= 0 || !EventManager::instance().IsNamed(EventManager::crowns) ||
        ClientSaveData::instance().inProgressGame)
        return;
    ShowNote(GetString(bonus == 1 ? "GameUI_ClearPointBonus_1" : "GameUI_ClearPointBonus", bonus));
    battle.ResetAppliedChallengeRetryBonusClearPoint();
}
