/*
 * Turns the results of walks into a handful of records and derives from them which goal to name,
 * which lamps light in passing, how much of a hero's attack his foes know and how strong a boss
 * is. Remember is the centre: it takes the lamps lit in a walk and updates the furthest, usual,
 * sure and latest counts, the wins and the lights, from which the other functions compute their
 * answers on demand. The first win switches much of this over, since MatchesWalker then holds.
 * RememberStrength has to follow Remember, which clears the old strength after a best walk.
 */
#include "game/account/open_water.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "data/drops.h"
#include "game/account/character_data.h"
#include "game/account/event_manager.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr const char *kFurthest = "_LampsOnOpenWater", *kWins = "_WinsOnOpenWater", *kLight = "_LightOnTheSea",
                     *kUsual = "_UsualOnOpenWater", *kLatest = "_LatestOnOpenWater", *kSure = "_SureOnOpenWater",
                     *kAttack = "_AttackOnOpenWater", *kLastAttack = "_LastAttackOnOpenWater",
                     *kStrength = "_StrengthOnOpenWater", *kSinceBest = "_WalksSinceBestOnOpenWater",
                     *kBossLamp = "_LampOfBossOnOpenWater", *kBossHp = "_HpOfBossOnOpenWater",
                     *kWhoWaits = "_WhoWaitsOnOpenWater", *kHasWaited = "_HasWaitedOnOpenWater",
                     *kToldKnown = "_ToldKnownOnOpenWater";

// Stored is 100 times the natural logarithm, rounded: an attack of 1e9 becomes 2072. One step is
// about one percent, so differences between such records read as percentages as long as they are
// small.
constexpr float kInLog = 100;  // as a logarithm: attack grows far beyond what a record holds

int Chapter() {
    return TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
}

/// What the boss at a lamp drops.
const DropTableData* FindPrize(int lamp) {
    const StageTableData* stage = TableDataManager::instance().FindStageTableData(Chapter(), lamp, true);
    return stage && stage->stageType == BossFight
               ? TableDataManager::instance().FindDropTableData(stage->defaultBossDropId)
               : nullptr;
}

/// In round sums.
int GoldOf(const DropTableData& prize) {
    constexpr int kRound = 100;
    int gold = 0;
    for (std::size_t i = 0; i < prize.dropEnum.size(); ++i)
        if (eDropType(prize.dropEnum[i]) == eDropType::Gold) gold += int(prize.minValue[i]);
    // Whole-number division rounds down: 1250 becomes 1200, and less than 100 becomes 0.
    return gold / kRound * kRound;
}

/// One of them only the first time.
int CountTools(const DropTableData& prize, int lamp) {
    constexpr const char* kOnlyOnce = "v";
    const std::ptrdiff_t tools = std::ranges::count(prize.dropEnum, int(eDropType::Gacha));
    // With three tools, one of them marked, a lamp beyond the furthest counts 3 and one already
    // reached counts 2. The marks are counted over all drops, so this holds only while nothing but
    // tools carries one. Once Remember has raised the furthest lamp, the first count is gone.
    return int(lamp > OpenWater::Furthest() ? tools : tools - std::ranges::count(prize.subValue, kOnlyOnce));
}

std::string TellTurnOf(const CharacterData& hero) {
    return GetString("GameUI_OpenWaterTurn", OpenWater::LampOfLights(),
                     CharacterData::GetLowNameByActorId(hero.actorId));
}

/// It lies behind all roads: when there are more, it is further away and harder.
std::string Here(const char* record) {
    // The chapter number is part of the name, so a new limit begins with empty records while the
    // old ones stay stored. Records of one hero append his id after it.
    return record + std::to_string(Chapter());
}

}  // namespace

bool OpenWater::IsReached() {
    return PlayerData::instance().highestPlayChapter >= Chapter();
}

int OpenWater::LastLamp() {
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(Chapter());
    return row ? row->maxChaosStage : 0;
}

int OpenWater::Furthest() {
    return OwnRecords::Get(Here(kFurthest));
}

int OpenWater::Wins() {
    return OwnRecords::Get(Here(kWins));
}

bool OpenWater::MatchesWalker() {
    return Wins() > 0;
}

int OpenWater::LampOfLights() {
    constexpr int kFirst = 12;
    return MatchesWalker() ? LastLamp() : kFirst;
}

bool OpenWater::HasLight(const CharacterData& hero) {
    return OwnRecords::Get(Here(kLight) + hero.actorId) > 0;
}

bool OpenWater::BringsLight(int lampsLit, const std::string& actorId) {
    // Has to be asked before Remember, which stores the light and so turns the answer to false.
    return lampsLit >= LampOfLights() && OwnRecords::Get(Here(kLight) + actorId) == 0;
}

int OpenWater::CountLights() {
    const auto& heroes = PlayerData::instance().listCharacterData;
    return int(
        std::count_if(heroes.begin(), heroes.end(), [](const CharacterDataPtr& hero) { return HasLight(*hero); }));
}

std::string OpenWater::TellRecord() {
    if (Furthest() == 0) return "";
    if (Wins() == 0) return GetString("GameUI_ChapterFurthest", Furthest(), LastLamp());
    return GetString("GameUI_ChapterLights", CountLights(), int(PlayerData::instance().listCharacterData.size()));
}

float OpenWater::ShareLit() {
    // The lower bound of 1 avoids a division by zero when the chapter has no row and LastLamp is
    // 0.
    if (Wins() == 0) return float(Furthest()) / float(std::max(LastLamp(), 1));
    return float(CountLights()) / float(std::max<std::size_t>(PlayerData::instance().listCharacterData.size(), 1));
}

const CharacterData* OpenWater::WhoseTurn() {
    const CharacterData* next = nullptr;
    // Among heroes of equal level the first in the list is chosen, because only a higher level
    // replaces him. The pointer belongs to the player's list and is good only as long as that hero
    // stays in it.
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
        if (!HasLight(*hero) && (!next || hero->powerLevel > next->powerLevel)) next = hero.get();
    return next;
}

namespace {

/// Who would walk now, if a light of his own is what to want: not while there are lamps ahead, since nobody is sent
/// back.
const CharacterData* WhoseLightIsGoal() {
    if (OpenWater::Wins() == 0) return nullptr;
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr walker = player.GetCharacterData(player.mainCharacterId);
    return walker && !OpenWater::HasLight(*walker) ? walker.get() : nullptr;
}

}  // namespace

std::string OpenWater::TellGoal() {
    if (const CharacterData* hero = WhoseLightIsGoal()) return TellTurnOf(*hero);
    if (Wins() > 0) return TellLights();
    const int lamp = GoalLamp();
    return lamp == LastLamp() ? GetString("GameUI_LastLamp", lamp) : TellPrize(lamp);
}

bool OpenWater::HasGoalForWalker() {
    return Wins() == 0 || WhoseLightIsGoal();
}

int OpenWater::GoalLamp() {
    if (WhoseLightIsGoal()) return LampOfLights();
    // After a record it lies beyond that. If it was luck, the next walk brings it back within reach.
    if (OwnRecords::Get(Here(kLatest)) == Furthest()) return NextPrize(Furthest());
    // After walks of 35 and then 17 lamps the usual count is 23 and the sure one 17, so the search
    // starts from min(23, 17 + 6) = 23 and finds 24. The sure count thus holds the goal down when
    // the usual one is still high from luck.
    return NextPrize(std::min(OwnRecords::Get(Here(kUsual)), OwnRecords::Get(Here(kSure)) + kWater));
}

std::string OpenWater::TellLights() {
    if (Furthest() < LampOfLights()) return GetString("GameUI_ChapterWaitUpdate", LampOfLights());
    const CharacterData* next = WhoseTurn();
    return next ? TellTurnOf(*next) : GetString("GameUI_OpenWaterAll");
}

std::string OpenWater::NameAt(int lamp) {
    // Lamps 1 to 6 give the name with number 1, lamp 7 the one with number 2.
    return GetString("WaterName_" + std::to_string((lamp - 1) / kWater + 1));
}

int OpenWater::LevelToWin(int lamp) {
    if (MatchesWalker()) return 0;
    std::istringstream levels(TableDataManager::instance().GetGlobalConstantString("LevelsOfWaters"));
    int level = 0;
    // Reads one number for each water up to that of the lamp: lamp 13 lies in the third, so the
    // third number remains. If the list is shorter, the failed read leaves the last level as it
    // was.
    for (int water = 0; water <= (lamp - 1) / kWater; ++water) levels >> level;
    return level;
}

float OpenWater::HpOfBoss(const std::string& monsterId) {
    std::istringstream bosses(TableDataManager::instance().GetGlobalConstantString("BossesOfWaters"));
    std::string id;
    // The constant is a row of pairs, a monster's id and its factor. The loop ends at the first
    // pair that can't be read, and a boss who isn't listed gets 1.
    for (float times = 1; bosses >> id >> times;)
        if (id == monsterId) return times;
    return 1;
}

std::string OpenWater::TellPrize(int lamp) {
    const DropTableData* prize = FindPrize(lamp);
    if (!prize) return "";
    const int tools = CountTools(*prize, lamp);
    constexpr const char* ids[] = {"GameUI_LampPrizeGold", "GameUI_LampPrizeOne", "GameUI_LampPrize"};
    return GetString(ids[std::min(tools, 2)], lamp, GoldOf(*prize), tools);
}

std::string OpenWater::TellSpoils(int lamp) {
    const DropTableData* prize = FindPrize(lamp);
    if (!prize) return "";
    const int tools = CountTools(*prize, lamp);
    if (tools == 0) return GetString("GameUI_SpoilsGold", GoldOf(*prize));
    return tools == 1 ? GetString("GameUI_SpoilsTool") : GetString("GameUI_SpoilsTools", tools);
}

int OpenWater::NextPrize(int lamp) {
    const int last = LastLamp();
    // The last lamp is the end of the search whether or not it has a prize, so from there on the
    // answer is that lamp itself.
    lamp = std::min(lamp + 1, last);
    while (lamp < last && !FindPrize(lamp)) ++lamp;
    return lamp;
}

int OpenWater::Step() {
    // The inner maximum keeps the upper bound from sinking below the lower one, which std::clamp
    // doesn't allow. With 36 lamps the result is at most 35, so the last boss is never among the
    // lamps in passing.
    return std::clamp(OwnRecords::Get(Here(kUsual)), kWater, std::max(LastLamp() - 1, kWater));
}

namespace {

constexpr int kFirstBoss = 3;  // lamps behind those in passing

bool HasJustFallenBeyondFirstBossOf(int water) {
    const int lit = OwnRecords::Get(Here(kLatest));
    return water > 0 && lit >= water + kFirstBoss && lit < water + OpenWater::kWater;
}

}  // namespace

int OpenWater::LampsInPassing() {
    // Step is at least 6 even for a beginner, so without Furthest somebody who has lit 5 lamps
    // would be given 6. With 23 usual and furthest, this gives 18, and if the latest walk also lit
    // 23, the first boss of the next water makes it 21.
    const int waters = std::min(Step(), Furthest()) / kWater * kWater;
    return waters + (HasJustFallenBeyondFirstBossOf(waters) ? kFirstBoss : 0);
}

namespace {

/// What is passed last has a room of its own, all before that shares the first: who falls in one hit is fun for a room
/// or two.
int LampsOfFirstRoom() {
    const int passing = OpenWater::LampsInPassing(), part = passing % OpenWater::kWater;
    // For 15 lamps in passing the part is 3 and the first room takes 12. For 18 the part is 0, so
    // a whole water is left for the second room and the first again takes 12. For 6 or 9 it takes
    // 6.
    return std::max(passing - (part > 0 ? part : OpenWater::kWater), OpenWater::kWater);
}

}  // namespace

int OpenWater::RoomOf(int lamp) {
    if (lamp <= 0 || lamp > LampsInPassing()) return lamp;
    return lamp <= LampsOfFirstRoom() ? 1 : LampsOfFirstRoom() + 1;
}

int OpenWater::RoomAfter(int lamp) {
    if (lamp <= 0 || lamp > LampsInPassing()) return lamp + 1;
    // With 15 lamps in passing the way leads from 0 to room 1, then to 13 and then to 16. RoomOf
    // must divide the lamps in the same way, or a lamp would be fought for in a room that is never
    // entered.
    return (lamp <= LampsOfFirstRoom() ? LampsOfFirstRoom() : LampsInPassing()) + 1;
}

std::string OpenWater::TellInPassing(int nextLamp) {
    const std::string text = GetString("GameUI_KnownWater", nextLamp);
    const int passing = LampsInPassing();
    if (passing <= OwnRecords::Get(Here(kToldKnown))) return text;
    // Asking changes the answer: a second call with the same count returns only the first line.
    OwnRecords::Set(Here(kToldKnown), passing);
    return text + "\n" + GetString("GameUI_KnownFoes", passing);
}

namespace {

/// Times what he struck with on his last walk; 0: he has never been there.
float GrowthSinceLastWalk(const std::string& actorId, float attack) {
    const int before = OwnRecords::Get(Here(kLastAttack) + actorId);
    return before == 0 ? 0 : attack / std::exp(float(before) / kInLog);
}

}  // namespace

int OpenWater::LampsOutgrown(const std::string& actorId, float attack) {
    constexpr float kGreatRise = 2.2f;  // a little more than two levels
    const float growth = GrowthSinceLastWalk(actorId, attack);
    const bool isNew = growth == 0 && MatchesWalker();
    if (attack <= 0 || !(isNew || growth > kGreatRise)) return LampsInPassing();
    // With 18 in passing and a furthest lamp of 35 he fells all up to 21; if his furthest is 20,
    // it ends there, since nothing beyond his best is given away.
    return std::max(std::min(LampsInPassing() + kFirstBoss, Furthest()), LampsInPassing());
}

float OpenWater::ShareKnown(const std::string& actorId, float attack) {
    // Times: an evening's luck leads nobody to the last lamp, and behind it nobody outgrows the sea.
    const float mostFelt = MatchesWalker() ? 2 : 3;
    const int known = OwnRecords::Get(Here(kAttack) + actorId);
    if (known == 0 || attack <= 0) return 1;
    // If foes know an attack of 1000 and he comes with 2000, they know half of it. With 4000 it
    // would be a quarter, but the bound keeps it at a third, or at a half after the first win. A
    // weaker attack than the known one gives 1.
    return std::clamp(std::exp(float(known) / kInLog) / attack, 1 / mostFelt, 1.f);
}

float OpenWater::ShareKnownInRoom(const std::string& actorId, float attack, int lamp) {
    constexpr float kInFirstRooms = 3, kLater = 1.5f, kMostFelt = 20;
    const float share = ShareKnown(actorId, attack), growth = GrowthSinceLastWalk(actorId, attack);
    if (growth <= 1 || lamp > Furthest()) return share;
    // An attack grown by 1.2 is felt as 1.2 cubed, about 1.73, up to the first boss, and as about
    // 1.31 after that. Small foes then know 0.58 or 0.76 of it, or less if ShareKnown is lower.
    const float felt = std::pow(growth, lamp <= LampsInPassing() + kFirstBoss ? kInFirstRooms : kLater);
    return std::min(share, 1 / std::min(felt, kMostFelt));
}

void OpenWater::RememberAttack(const std::string& actorId, float attack) {
    constexpr float kLearned = 1 / 3.f;  // of what is new, in one walk
    const std::string record = Here(kAttack) + actorId;
    // Without a record the present attack is the default, so after a first walk it is known in
    // full. Later the record moves a third of the way: from 2000 towards 2300 it goes to 2100. The
    // attack must be above 0, as its logarithm is taken.
    const float now = kInLog * std::log(attack), known = float(OwnRecords::Get(record, int(now)));
    OwnRecords::Set(Here(kLastAttack) + actorId, int(std::lround(now)));
    OwnRecords::Set(record, int(std::lround(std::lerp(known, now, kLearned))));
}

float OpenWater::HpAsLastTime(const std::string& actorId, int lamp, float hp) {
    constexpr float kFewerSkills = 0.6f;
    if (LampsInPassing() % kWater > 0) hp *= kFewerSkills;
    if (MatchesWalker() || OwnRecords::Get(Here(kBossLamp) + actorId) != lamp) return hp;
    // The minimum means that the record can only make a boss weaker, never stronger. After the
    // first win, or at another lamp than the recorded one, it isn't used at all.
    return std::min(hp, std::exp(float(OwnRecords::Get(Here(kBossHp) + actorId)) / kInLog));
}

void OpenWater::RememberBoss(const std::string& actorId, int lamp, float hp) {
    OwnRecords::Set(Here(kBossLamp) + actorId, lamp);
    OwnRecords::Set(Here(kBossHp) + actorId, int(std::lround(kInLog * std::log(hp))));
}

namespace {

std::string WaitingRecord(int lamp) {
    return Here(kWhoWaits) + "Lamp" + std::to_string(lamp);
}

/// Whoever has fallen to him twice wants to see somebody else.
void LetWaitOnceMore(int lamp) {
    // The first fall to a noted boss stores his lamp; the second in a row at that lamp clears both
    // his name and the mark. A boss noted only after Remember has run starts to count with the
    // next walk.
    const bool hasWaited = OwnRecords::Get(Here(kHasWaited)) == lamp;
    if (hasWaited) OpenWater::MeetBoss("", lamp);
    OwnRecords::Set(Here(kHasWaited), hasWaited || OpenWater::WhoWaitsAt(lamp).empty() ? 0 : lamp);
}

}  // namespace

std::string OpenWater::WhoWaitsAt(int lamp) {
    return OwnRecords::GetText(WaitingRecord(lamp));
}

void OpenWater::MeetBoss(const std::string& bossName, int lamp) {
    OwnRecords::SetText(WaitingRecord(lamp), bossName);
}

namespace {

/// Of both in equal shares.
int Strength(float attack, float hp) {
    return int(std::lround(kInLog * (std::log(attack) + std::log(hp)) / 2));
}

}  // namespace

int OpenWater::Reach(const std::string& actorId, float attack, float hp) {
    if (MatchesWalker()) return LampsOutgrown(actorId, attack);
    constexpr int kGrown = 3;  // percent
    const int known = OwnRecords::Get(Here(kStrength));
    // Without a recorded strength the walker counts as grown, so the last lamp of his best walk is
    // within reach. A fall of 3 or more gives 0, and anything between -3 and 3 takes one lamp off.
    const int growth = known == 0 ? kGrown : Strength(attack, hp) - known;
    if (growth <= -kGrown) return 0;
    return Furthest() - int(growth < kGrown) + OwnRecords::Get(Here(kSinceBest));
}

void OpenWater::RememberStrength(float attack, float hp) {
    const std::string record = Here(kStrength);
    // Later walks that are no better leave this alone, so growth is measured from the best walk
    // and not from the latest.
    if (OwnRecords::Get(record) == 0) OwnRecords::Set(record, Strength(attack, hp));
}

void OpenWater::Remember(int lampsLit, const std::string& actorId) {
    // Furthest must still hold the former best here; it is raised further down.
    const bool isBest = lampsLit > Furthest() || lampsLit >= LastLamp();
    if (isBest) OwnRecords::Set(Here(kStrength), 0);  // told when the walk is over
    constexpr int kMostHelp = 3;
    OwnRecords::Set(Here(kSinceBest), isBest ? 0 : std::min(OwnRecords::Get(Here(kSinceBest)) + 1, kMostHelp));
    // One lucky walk is not the measure of all others: soon it is again what he reaches.
    constexpr int kMost = 2 * kWater;
    // After 36 lamps Step is 35. A walk of 13 then leaves 23, and another one 13, so the usual
    // count sinks by at most 12 a walk but rises at once.
    OwnRecords::Set(Here(kUsual), std::max(lampsLit, Step() - kMost));
    // Nor is it what he can do: that he has done twice in a row.
    OwnRecords::Set(Here(kSure), std::min(lampsLit, OwnRecords::Get(Here(kLatest), lampsLit)));
    // Has to come after the sure count, which compares this walk with the one before. The other
    // way round, a single walk would count as sure.
    OwnRecords::Set(Here(kLatest), lampsLit);
    OwnRecords::Set(Here(kFurthest), std::max(Furthest(), lampsLit));
    if (lampsLit >= LastLamp()) {
        if (Wins() == 0) EventManager::instance().OnEventSeaLit();
        OwnRecords::Set(Here(kWins), Wins() + 1);
    }
    // A first win has just moved LampOfLights to the last lamp, but whoever won has lit that one
    // too, so he still gets his light here.
    if (BringsLight(lampsLit, actorId)) OwnRecords::Set(Here(kLight) + actorId, 1);
    for (int lamp = 1; lamp <= lampsLit; ++lamp)
        if (!WhoWaitsAt(lamp).empty()) MeetBoss("", lamp);
    // The bosses up to the last lit lamp have just been cleared; this is the lamp where he fell.
    LetWaitOnceMore(lampsLit + 1);
}
