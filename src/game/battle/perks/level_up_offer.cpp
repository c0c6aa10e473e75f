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
#include "game/battle/field/stage_data_manager.h"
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
constexpr int kMostTired = 12;       // right after it was offered
constexpr float kTurn = 1.5f;        // of the choices that offer each once: some can't always come
constexpr float kFittingWeight = 2;  // of what goes with one that he has
constexpr std::size_t kEnough = 8;   // to choose three from
constexpr int kBuild = 4;            // with so many the second card always builds on them
constexpr int kFlights = 2;          // so many that strike by themselves are enough
constexpr int kRestOfFigures = 3;    // choices until one is only about a figure again
constexpr int kHealthWithin = 3;     // choices: each walk offers something that keeps him alive
constexpr const char* kStrike = "Strike";
constexpr const char* kFlight = "Flight";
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

/// Of all walks: each evening is to bring others.
std::string LastOfferRecord(const LevelPackTableData& row) {
    return "PerkOffered_" + row.levelPackId;
}

int ChoicesSince(const LevelPackTableData& row) {
    return OwnRecords::Get(LevelUpIndicatorCanvas::kPerkChoices) - OwnRecords::Get(LastOfferRecord(row), kNeverOffered);
}

int ChoicesSinceAny(bool (*is)(const LevelPackTableData&)) {
    int least = -kNeverOffered;
    for (const LevelPackTableData* row : LevelPackDataManager::instance().GetAcquirableActorLevelPackList())
        if (is(*row)) least = std::min(least, ChoicesSince(*row));
    return least;
}

int ChoicesOfWalk(const PlayerActor& player) {
    return int(std::ranges::count_if(player.skillProcessor->dicLevelPack(), [](const auto& pack) {
        return TableDataManager::instance().FindLevelPackTableData(pack.first)->dropWeight > 0;
    }));
}

std::string BossHere() {
    const std::string map = StageDataManager::instance().GetCachedMap(StageManager::instance().playStage);
    const MapTableData* row = BattleInstanceManager::instance().GetCachedMapTableData(map);
    return row ? row->bossName : "";
}

/// The offer while its cards are drawn, one after the other. They change different things, one of them how he strikes,
/// and few are only about a figure. Whoever comes again and again sees all of them equally often.
class Draft {
public:
    Draft(const PlayerActor& player, std::size_t places, std::size_t candidates, int levelUpType)
        : _player(player),
          _places(places),
          _turn(int(kTurn * float(candidates) / float(places))),
          _levelUpType(levelUpType) {}

    const std::vector<const LevelPackTableData*>& cards() const { return _cards; }

    void Add(const LevelPackTableData& row) {
        _cards.push_back(&row);
        OwnRecords::Set(LastOfferRecord(row), OwnRecords::Get(LevelUpIndicatorCanvas::kPerkChoices));
        if (IsOnlyFigure(row)) _sinceFigure = 0;
        if (KeepsAlive(row)) _sinceHealth = 0;
    }

    /// What speaks against it as the next card, the lesser evils first.
    int FlawsOf(const LevelPackTableData& row) const {
        const int choicesAgo = ChoicesSince(row), rest = IsOnlyFigure(row) ? 2 * _turn : _turn;
        const int tired = choicesAgo >= rest ? 0 : kMostTired - (kMostTired - 1) * choicesAgo / rest;
        const bool isOld = _cards.empty() && (tired > 0 || !LevelPackDataManager::IsNew(row));
        const bool isStrange =
            _cards.size() == 1 && _player.skillProcessor->CountLevelPacks() >= kBuild && !FitsBuild(row, _player);
        const bool isFigureAgain = IsOnlyFigure(row) && _sinceFigure < kRestOfFigures;
        const bool isOfThisWalk = choicesAgo <= _choicesOfWalk;
        const bool isEnough = row.kind == kFlight && CountOfKind(kFlight, _player) >= kFlights;
        const bool isAnother = std::ranges::any_of(_cards, [&](const LevelPackTableData* one) {
            return one->kind == row.kind || (KeepsAlive(*one) && KeepsAlive(row));
        });
        return (isOld || isStrange) + 2 * tired + 32 * isFigureAgain + 64 * isOfThisWalk + 128 * isEnough +
               256 * LeavesGap(row) + 512 * isAnother + 1024 * MisplacesPrize(row);
    }

private:
    /// A boss leaves what nobody else does; whoever can't use that gets what another one would leave. It is the first
    /// card and the only one of its sort, but for who was not hurt. 2 is worse than 1.
    int MisplacesPrize(const LevelPackTableData& row) const {
        const bool isPrize = !row.leftBy.empty();
        if (_levelUpType != LevelUpIndicatorCanvas::LevelUp && _cards.empty())
            return isPrize ? std::ranges::count(row.leftBy, _boss) == 0 : 2;
        return _levelUpType == LevelUpIndicatorCanvas::NoHitLevelPack ? 0 : 2 * isPrize;
    }

    /// No place would be left for what the offer still needs.
    bool LeavesGap(const LevelPackTableData& row) const {
        const bool lacksStrike = std::ranges::count(_cards, kStrike, &LevelPackTableData::kind) == 0;
        const bool lacksHealth = _sinceHealth >= kHealthWithin;
        const bool fillsGap = (lacksStrike && row.kind == kStrike) || (lacksHealth && KeepsAlive(row));
        return !fillsGap && _places - _cards.size() <= std::size_t(lacksStrike + lacksHealth);
    }

    const PlayerActor& _player;
    std::size_t _places;
    int _turn;  // choices until all others have been offered, too
    int _levelUpType;
    std::string _boss = BossHere();
    int _choicesOfWalk = ChoicesOfWalk(_player);
    int _sinceFigure = ChoicesSinceAny(&IsOnlyFigure), _sinceHealth = ChoicesSinceAny(&KeepsAlive);
    std::vector<const LevelPackTableData*> _cards;
};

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
    constexpr int kKnownFrom = 6;  // chapter: by then he has met all figures several times
    const bool isKnown = IsOnlyFigure(row) && StageManager::instance().playChapter >= kKnownFrom;
    return std::clamp(row.max - have, 1, isKnown ? kSteps + 1 : kSteps);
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

/// Each pack once, as long as there are enough of them. Chance decides among those with the fewest flaws.
bool LevelUpIndicatorCanvas::DrawOffer() {
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    std::vector<RandomLevelPackInfo> candidates =
        LevelPackDataManager::instance().GetRandomLevelPackTableDataList(player, _levelUpType == NoHitLevelPack);
    if (candidates.size() < buttonList.size())  // he has most of the rare ones
        candidates = LevelPackDataManager::instance().GetRandomLevelPackTableDataList(player, false);
    for (std::size_t i = candidates.size(); i-- > 1;) candidates[i].rate -= candidates[i - 1].rate;
    const auto isLastStep = [&](const RandomLevelPackInfo& info) {
        const LevelPackTableData& row = *info.levelPackTableData;
        return StepsOf(row, player.skillProcessor->GetLevelPackStackCount(row.levelPackId)) < StepsOf(row, 0);
    };
    if (candidates.size() - std::size_t(std::ranges::count_if(candidates, isLastStep)) >= kEnough)
        std::erase_if(candidates, isLastStep);
    for (RandomLevelPackInfo& info : candidates)
        if (FitsBuild(*info.levelPackTableData, player)) info.rate *= kFittingWeight;
    Draft draft(player, buttonList.size(), candidates.size(), _levelUpType);
    Json saved = Json::Array();
    for (std::size_t i = 0; i < buttonList.size(); ++i) {
        std::map<int, WeightedDraw<std::size_t>> draws;
        for (std::size_t at = 0; at < candidates.size(); ++at)
            draws[draft.FlawsOf(*candidates[at].levelPackTableData)].Add(at, candidates[at].rate);
        const std::size_t* drawn = draws.empty() ? nullptr : draws.begin()->second.Draw();
        if (!drawn) break;
        const LevelPackTableData& row = *candidates[*drawn].levelPackTableData;
        draft.Add(row);
        SetButton(i, row);
        saved.Add(row.levelPackId);
        if (candidates.size() > 1) candidates.erase(candidates.begin() + std::ptrdiff_t(*drawn));
    }
    ClientSaveData::instance().randomLevelPackData = saved.Dump();
    return !draft.cards().empty();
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
