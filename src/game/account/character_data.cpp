/*
 * Keeps the growth of one character: level, practice points, limit breaks, mastery, stat points,
 * training and wing. Initialize fills it from the back end's statistics; afterwards the On...
 * methods repeat on the client what has been done, and those that change fighting values announce
 * it through AccountNews::heroGrown. The questions in between compare these values with the
 * tables, to tell what can be done next and what it costs. The static helpers at the end need only
 * the actor table and what the player owns.
 */
#include "game/account/character_data.h"

#include <array>
#include <numeric>
#include <utility>

#include "data/record_names.h"
#include "game/account/account_news.h"
#include "game/account/currency_data.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

namespace {

const PowerLevelTableData* FindPowerLevel(int powerLevel) {
    return TableDataManager::instance().FindPowerLevelTableData(powerLevel);
}

int MaxPowerLevel() {
    return TableDataManager::instance().GetGlobalConstantInt("MaxPowerLevel");
}

// Counted from the beginning, not from the level before. A level without a row gives 0.
int AccumulatedPowerPoint(int powerLevel) {
    const PowerLevelTableData* row = FindPowerLevel(powerLevel);
    return row ? row->requiredAccumulatedPowerPoint : 0;
}

const ActorTableData* FindActor(const std::string& actorId) {
    return TableDataManager::instance().FindActorTableData(actorId);
}

void AddTo(std::vector<int>& list, std::initializer_list<int> amounts) {
    // An empty list first becomes zeros, so {} and {1, 0, 2, 0} give {1, 0, 2, 0}.
    list.resize(amounts.size());
    std::transform(list.begin(), list.end(), amounts.begin(), list.begin(), std::plus());
}

}  // namespace

void CharacterData::Initialize(const Json& characterStatistics, const Json& dataObject) {
    const auto read = [&](const char* name, int fallback = 0) { return characterStatistics[name].ToInt(fallback); };
    powerLevel = read(Record::kPowerLevel, 1);
    pp = read(Record::kPowerPoints);
    limitBreakLevel = read(Record::kLimitBreaks);
    transcendLevel = read(Record::kTranscendLevel);
    transcendPoint = read(Record::kTranscendPoints);
    listStatPoint.clear();
    listWingGradeId.clear();
    // What a transcend level has not opened yet does not count, whatever is stored.
    if (transcendLevel >= 1)
        for (const char* name : Record::kStatPoints) listStatPoint.push_back(read(name));
    if (transcendLevel >= 2) trainingValue = read(Record::kTraining);
    if (transcendLevel >= TranscendLevelMax) {
        wingLookId = read(Record::kWingLook);
        for (const char* name : Record::kWingGrades) listWingGradeId.push_back(read(name));
        wingHide = read(Record::kWingHidden) == 1;
    }
    potential = dataObject["poten"].ToInt();
}

bool CharacterData::needLimitBreak() const {
    if (powerLevel >= MaxPowerLevel()) return false;
    const PowerLevelTableData* next = FindPowerLevel(powerLevel + 1);
    // If level 11 asks for one limit break, a character at level 10 with none needs it now; at
    // level 9 he doesn't yet.
    return next && limitBreakLevel < next->requiredLimitBreak;
}

// `more` counts limit breaks as if they were done already. The search goes up from the present
// level and stops at the first one that asks for too many, so it relies on requirements that never
// fall with the level. Levels without a row are passed over. It gives 0 when not even the present
// level is allowed.
int CharacterData::maxPowerLevelOfCurrentLimitBreak(int more) const {
    int reachable = 0;
    for (int level = powerLevel; level <= MaxPowerLevel(); ++level) {
        const PowerLevelTableData* row = FindPowerLevel(level);
        if (!row) continue;
        if (limitBreakLevel + more < row->requiredLimitBreak) break;
        reachable = level;
    }
    return reachable;
}

int CharacterData::maxPpOfCurrentLimitBreak() const {
    return AccumulatedPowerPoint(maxPowerLevelOfCurrentLimitBreak());
}

int CharacterData::maxPp() const {
    return AccumulatedPowerPoint(MaxPowerLevel());
}

int CharacterData::remainStatPoint() const {
    return maxStatPoint() - std::accumulate(listStatPoint.begin(), listStatPoint.end(), 0);
}

// Shares out the free points in the proportion of those already spent, without changing the
// character. When none are spent there is no proportion to follow, and all go to the first stat.
std::vector<int> CharacterData::statPointsWhenSpent() const {
    std::vector<int> all = listStatPoint;
    all.resize(std::size(Record::kStatPoints));
    int left = remainStatPoint();
    if (left == maxStatPoint()) all[0] = std::exchange(left, 0);
    const std::vector<int> usual = all;
    for (; left > 0; --left) {
        std::size_t next = 0;  // with the fewest new ones for its old ones
        // Compares old points per new point, multiplied crosswise to stay with whole numbers; a
        // tie goes to the earlier stat. With {6, 3, 0, 0} and three left, the first two go to stat
        // 0 and the third to stat 1, as 3 * 3 is more than 6 * 1. That gives {8, 4, 0, 0}. A stat
        // without old points gets nothing.
        for (std::size_t i = 1; i < all.size(); ++i)
            if (usual[i] * (all[next] - usual[next] + 1) > usual[next] * (all[i] - usual[i] + 1)) next = i;
        ++all[next];
    }
    return all;
}

bool CharacterData::IsPlusAlarmState() const {
    if (powerLevel >= MaxPowerLevel() || needLimitBreak()) return false;
    const PowerLevelTableData* next = FindPowerLevel(powerLevel + 1);
    // Only the points gained beyond the present level count towards the next. With 130 points and
    // a level that begins at 100, 30 must cover the price, which depends on the highest hero's
    // level.
    return next && pp - AccumulatedPowerPoint(powerLevel) >= next->PracticeFor(HighestHeroLevel());
}

bool CharacterData::IsTranscendAlarmState() const {
    // Points are not used up by a level: they are compared with the whole sum that the next one
    // needs. The last level is ruled out first, so no level above it is looked up.
    return transcendLevel < TranscendLevelMax && transcendPoint >= GetTranscendPoint(transcendLevel + 1);
}

// Works on a copy and takes as many levels as the points allow. Free stat points are spent only if
// a level was gained; otherwise the player's own choice stays as it is.
CharacterData CharacterData::WithReadyMastery() const {
    CharacterData then = *this;
    while (then.IsTranscendAlarmState()) then.OnTranscend();
    if (then.transcendLevel > transcendLevel) then.listStatPoint = then.statPointsWhenSpent();
    return then;
}

int CharacterData::transcendPrice() const {
    constexpr std::array kPrices{"TranscendGoldOne", "TranscendGoldTwo", "TranscendGoldThree"};
    // The present level picks the price of the step to the next: level 0 pays the first, level 2
    // the third. From level 3 on there is nothing to buy, and the price is 0.
    const auto level = std::size_t(transcendLevel);
    if (level >= kPrices.size()) return 0;
    return PlayerData::instance().GoldOfToday(TableDataManager::instance().GetGlobalConstantInt(kPrices[level]));
}

bool CharacterData::CanPayTranscend() const {
    // The first condition is needed because the price at the last level is 0, which any purse
    // could pay.
    return IsTranscendAlarmState() && CurrencyData::instance().gold >= transcendPrice();
}

bool CharacterData::HasWing() const {
    // A look alone is not enough; at least one of the grades must be above 0.
    return wingLookId != 0 &&
           std::any_of(listWingGradeId.begin(), listWingGradeId.end(), [](int grade) { return grade > 0; });
}

// Someone who joins above level 1 gets the practice points and limit breaks that belong to his
// level. Without them he would stand below the start of his own level. `powerLevel` must therefore
// be set before.
void CharacterData::OnJoined() {
    const PowerLevelTableData* practised = TableDataManager::instance().FindPractisedLevel(powerLevel);
    if (!practised) return;
    pp = practised->requiredAccumulatedPowerPoint;
    limitBreakLevel = practised->requiredLimitBreak;
}

/// Beyond the last level it adds to the attack.
void CharacterData::OnPractice(int newPp) {
    pp = newPp;
    AccountNews::heroGrown(actorId);
}

void CharacterData::OnPowerLevelUp() {
    // Asked before the level rises. With the highest hero at 6, the step from 5 to 6 is taught,
    // the step from 6 to 7 is not; asked afterwards, the first would be missed.
    const bool isTaught = powerLevel < HighestHeroLevel();
    ++powerLevel;
    if (isTaught)
        if (const PowerLevelTableData* practised = TableDataManager::instance().FindPractisedLevel(powerLevel, 0))
            pp = std::max(pp, practised->requiredAccumulatedPowerPoint);
    AccountNews::heroGrown(actorId);
}

// The arguments are added to what is there, not put in its place.
void CharacterData::OnApplyStats(int strAddPoint, int dexAddPoint, int intAddPoint, int vitAddPoint) {
    AddTo(listStatPoint, {strAddPoint, dexAddPoint, intAddPoint, vitAddPoint});
    AccountNews::heroGrown(actorId);
}

void CharacterData::OnResetStats() {
    // No stat points are opened yet, so nothing changes and nothing is announced. Otherwise the
    // list keeps its length, and with zeros in it remainStatPoint gives everything back.
    if (listStatPoint.empty()) return;
    std::fill(listStatPoint.begin(), listStatPoint.end(), 0);
    AccountNews::heroGrown(actorId);
}

void CharacterData::OnTraining(int addTrainingPoint) {
    trainingValue += addTrainingPoint;
    AccountNews::heroGrown(actorId);
}

void CharacterData::OnChangeWing(int changeType, int newWingLookId, int gradeIndex0, int gradeIndex1, int gradeIndex2,
                                 int gradeIndex3) {
    // 0 changes look and grades, 1 the look only, 2 the grades only; other numbers do nothing. A
    // change of look returns before the announcement, which is for fighting values.
    if (changeType == 0 || changeType == 1) wingLookId = newWingLookId;
    if (changeType != 0 && changeType != 2) return;
    listWingGradeId = {gradeIndex0, gradeIndex1, gradeIndex2, gradeIndex3};
    AccountNews::heroGrown(actorId);
}

// The table counts from the beginning, so one level's share is a difference: with sums of 10 and
// 30, the second level takes 20.
int CharacterData::GetTranscendDenominatorPoint(int transcendLevel) {
    return GetTranscendPoint(transcendLevel) - GetTranscendPoint(transcendLevel - 1);
}

std::string CharacterData::GetAddressByActorId(const std::string& actorId) {
    const ActorTableData* row = FindActor(actorId);
    return row ? row->prefabAddress : "";
}

std::string CharacterData::GetNameByActorId(const std::string& actorId) {
    const ActorTableData* row = FindActor(actorId);
    return row ? GetString(row->nameId) : "";
}

std::string CharacterData::GetLowNameByActorId(const std::string& actorId) {
    const ActorTableData* row = FindActor(actorId);
    return row ? GetString(row->lowNameId) : "";
}

// Empty when the actor's chapter has no row. A stage above 0 is named in the text; otherwise the
// text speaks of the end of the chapter.
std::string CharacterData::TellWhereToMeet(const ActorTableData& actor) {
    const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(actor.WaitsInChapter());
    if (!road) return "";
    const std::string name = GetString(actor.lowNameId), place = GetString(road->nameId);
    return actor.joinsAtStage > 0 ? GetString("GameUI_WaitsAtLamp", name, place, actor.joinsAtStage)
                                  : GetString("GameUI_WaitsAtEnd", name, place);
}

bool CharacterData::IsUseLegendWeight(const ActorTableData& actorTableData) {
    return actorTableData.grade > 1;
}

// Whoever is not in the boxes can still come out of them once the player has him, provided that he
// has a weight.
bool CharacterData::CanBeDrawn(const ActorTableData& actorTableData) {
    return actorTableData.IsInBoxes() ||
           (actorTableData.charGachaWeight > 0 && PlayerData::instance().ContainsActor(actorTableData.actorId));
}

// Multiplied by this factor, the weights of all drawable characters above grade 1 add up to 12,
// however many there are. Weights of 2 and 4 give 12 / 6 = 2, and so 4 and 8. The sum changes when
// the player gains a character whom only owning makes drawable.
float CharacterData::GetLegendAdjustWeightByCount() {
    float sum = 0;
    for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
        if (IsUseLegendWeight(row) && CanBeDrawn(row)) sum += row.charGachaWeight;
    return 12 / sum;
}
