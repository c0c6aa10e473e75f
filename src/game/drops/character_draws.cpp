// Which character comes out of a box, and who gets its power points.

#include <algorithm>
#include <tuple>

#include "engine/core/log.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/drops/drop_manager.h"

namespace {

// The first character, who gets none of the points while others need them; and the two that join through the story.
constexpr const char* kFirstActorId = "Actor0201";
// These two get nearly all the weight in the first chests, see ListPowerPointReceivers.
constexpr const char* kSecondActorId = "Actor1002";
constexpr const char* kThirdActorId = "Actor2103";

// The first character has enough from 49 points on, as the comparison is strict.
constexpr int kEnoughForFirstActor = 48;
// With 100 points as the most that anybody has, weights start from 150: the strongest weighs 50
// and somebody without points 150.
constexpr float kMaxPowerPointRate = 1.5f;

// A view of the table, not a copy: CharacterChance keeps pointers to these rows.
std::span<const ActorTableData> AllActors() {
    return TableDataManager::instance().actorTable.dataArray;
}

bool Contains(const std::vector<std::string>& list, const std::string& id) {
    return std::find(list.begin(), list.end(), id) != list.end();
}

/// Within an evening or so, whatever the Scales give him.
bool WillLackPractice(const CharacterData& hero) {
    // While this lasts, the leader gets the power points of a box ahead of all others, see
    // ListPowerPointReceivers.
    constexpr int kLevels = 6;
    return PracticeNeeded(hero, kLevels) > PracticeOnScales(hero);
}

// An unknown id gives -1, which matches neither grade 0 nor 1, so it is left out when one of these
// is asked for.
int GradeOf(const std::string& actorId) {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    return row ? row->grade : -1;
}

/// Whom a step to Mastery helps today: the leader or, while he has to wait for more of them, somebody as strong as he.
std::vector<CharacterChance>::const_iterator FindWhoRises(const std::vector<CharacterChance>& known) {
    constexpr int kAsStrong = 3;  // levels
    const PlayerData& player = PlayerData::instance();
    const int strong = HighestHeroLevel() - kAsStrong;
    // Tuples are compared from left to right: somebody who rises comes before the leader, the
    // leader before the rest, and power level decides last. If nobody rises, the leader is chosen
    // provided he is in the list. The list must not be empty, because the caller uses the result
    // unchecked.
    return std::ranges::max_element(known, {}, [&](const CharacterChance& one) {
        // Used without a test for null, so the list may hold only characters whom the player owns.
        const CharacterData& hero = *player.GetCharacterData(one.row->actorId);
        const int next = CharacterData::GetTranscendPoint(hero.transcendLevel + 1);
        const bool isLeader = hero.actorId == player.mainCharacterId;
        // Rises means that a single point is missing: with 4 points and the next step at 5, 4 + 1
        // == 5. If the highest level is 20, others than the leader need at least 17.
        const bool rises = hero.transcendPoint + 1 == next && (isLeader || hero.powerLevel >= strong);
        return std::tuple(rises, isLeader, hero.powerLevel);
    });
}

}  // namespace

int DropManager::GetCurrentNotSteakCharCount() const {
    return PlayerData::instance().notStreakCharCount + lobbyDraws.droppedNotStreakCharCount;
}

int DropManager::GetCurrentNotStreakLegendCharCount() const {
    // With 30 saved and 2 in lobbyDraws this gives 32; once a legend has dropped, the saved 30 no
    // longer count and 2 remain.
    return (lobbyDraws.droppedLegendChar ? 0 : PlayerData::instance().notStreakLegendCharCount) +
           lobbyDraws.droppedNotStreakLegendCharCount;
}

// Somebody already drawn is refused, somebody owned is welcome until his points reach the highest
// step, and somebody new if he can be drawn. Only in that last case is useAdjustWeight set; it is
// never reset here, so callers start it at false.
bool DropManager::GetableOrigin(const std::string& actorId, bool& useAdjustWeight) const {
    if (Contains(lobbyDraws.listDroppedActorId, actorId)) return false;
    if (const CharacterDataPtr owned = PlayerData::instance().GetCharacterData(actorId))
        return owned->transcendPoint < CharacterData::GetTranscendPoint(CharacterData::TranscendLevelMax);
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    if (row && !CharacterData::CanBeDrawn(*row)) return false;
    useAdjustWeight = true;
    return true;
}

// Hands the weight of those who can't be had any more to the others of the grade. With 6 that can
// be drawn and 4 still to be had, each of the 4 weighs 1.5 times as much. With nobody left it
// gives 0 instead of dividing by zero.
float DropManager::GetGradeAdjust(const ActorTableData& actorTableData) const {
    int total = 0, left = 0;
    for (const ActorTableData& row : AllActors()) {
        if (row.grade != actorTableData.grade || !CharacterData::CanBeDrawn(row)) continue;
        bool isNew = false;
        ++total;
        if (GetableOrigin(row.actorId, isNew)) ++left;
    }
    return left > 0 ? float(total) / float(left) : 0;
}

const std::vector<std::string>* DropManager::FindIncompleteFixedCharacterGroup() const {
    // One member owned or already drawn is enough for a group to count as served. The first group
    // without any is returned, as a pointer into the table.
    for (const FixedCharTableData& group : TableDataManager::instance().fixedCharTable.dataArray)
        if (std::none_of(group.actorId.begin(), group.actorId.end(), [&](const std::string& actorId) {
                return PlayerData::instance().ContainsActor(actorId) ||
                       Contains(lobbyDraws.listDroppedActorId, actorId);
            }))
            return &group.actorId;
    return nullptr;
}

float DropManager::GetCharacterWeight(const ActorTableData& row, bool isNew, bool originDrop,
                                      bool characterBoxDrop) const {
    const float weight = row.charGachaWeight * (isNew ? row.noHaveTimes : 1);
    const float gradeAdjust = GetGradeAdjust(row);
    // Legends leave here, so the bonuses for chests and boxes below don't apply to them. How long
    // none has come matters only in character boxes.
    if (CharacterData::IsUseLegendWeight(row)) {
        const float notStreakRate =
            characterBoxDrop
                ? TableDataManager::instance().FindNotLegendCharAdjustWeight(GetCurrentNotStreakLegendCharCount())
                : 1;
        return weight * gradeAdjust * CharacterData::GetLegendAdjustWeightByCount() * notStreakRate;
    }
    if (!isNew) return weight * gradeAdjust;
    // The grade adjustment is added on the plain weight instead of multiplying the bonuses. With a
    // charGachaWeight of 10, noHaveTimes 2 and an adjustment of 1.5, a chest gives 20 * 3 + 10 *
    // 0.5 = 65.
    return weight * (originDrop ? 3 : characterBoxDrop ? 1.5f : 1) + row.charGachaWeight * (gradeAdjust - 1);
}

std::vector<CharacterChance> DropManager::ListCharacterChances(bool originDrop, bool characterBoxDrop,
                                                               int grade) const {
    const PlayerData& player = PlayerData::instance();
    const std::vector<std::string>* fixedGroup = FindIncompleteFixedCharacterGroup();
    // Any other number leaves the grade open. When a grade is chosen, only characters not yet
    // owned are listed.
    const bool choosesGrade = grade == 0 || grade == 1;
    const bool onlyNew = originDrop && player.originOpenCount <= 10;  // the first chests hold nobody twice

    std::vector<CharacterChance> chances;
    for (const ActorTableData& row : AllActors()) {
        if (!CharacterData::CanBeDrawn(row)) continue;
        const bool owned = player.ContainsActor(row.actorId);
        if (owned && (choosesGrade || onlyNew)) continue;
        if (choosesGrade && row.grade != grade) continue;
        bool isNew = false;
        // Until there is somebody of each fixed group, nobody else joins.
        const bool fixedFirst = fixedGroup && !choosesGrade;
        // Members of the waiting group skip GetableOrigin: none of them is owned or drawn yet. So
        // isNew stays false and they get no bonus for being new. While the group waits, others
        // pass only if they are owned and can still be had.
        if (!fixedFirst || !Contains(*fixedGroup, row.actorId))
            if ((fixedFirst && !owned) || !GetableOrigin(row.actorId, isNew)) continue;
        chances.push_back({&row, GetCharacterWeight(row, isNew, originDrop, characterBoxDrop), owned});
    }
    // Whoever waits for somebody new waits no longer because he knows many: known ones come again when all are there.
    const auto isOwned = [](const CharacterChance& chance) { return chance.owned; };
    // After this the list of a chest or box holds either only new characters or only known ones.
    if ((originDrop || characterBoxDrop) && !std::all_of(chances.begin(), chances.end(), isOwned))
        std::erase_if(chances, isOwned);
    // That is why looking at the first is enough. With known ones only, a character box leaves
    // nothing to chance: one entry remains, and its weight of 1 merely has to be positive.
    if (characterBoxDrop && !chances.empty() && chances[0].owned) chances = {{FindWhoRises(chances)->row, 1, true}};
    return chances;
}

std::string DropManager::GetGachaCharacterId(bool originDrop, bool characterBoxDrop, int grade, bool ignoreCheckLobby) {
    // Outside the lobby nothing is drawn and lobbyDraws stays untouched, unless the caller asks
    // for it.
    if (!CurrentScene::IsInLobby() && !ignoreCheckLobby) return "";
    WeightedDraw<const ActorTableData*> draw;
    for (const CharacterChance& chance : ListCharacterChances(originDrop, characterBoxDrop, grade))
        draw.Add(chance.row, chance.weight);
    const ActorTableData* const* drawn = draw.Draw();
    if (!drawn) return "";
    // Only character boxes keep this record, just as only they use it in GetCharacterWeight.
    if (characterBoxDrop) {
        if (CharacterData::IsUseLegendWeight(**drawn))
            lobbyDraws.droppedLegendChar = true;
        else
            ++lobbyDraws.droppedNotStreakLegendCharCount;
    }
    // Keeps GetableOrigin from offering the same character again, and lets his fixed group count
    // as served before he is in the player's data.
    lobbyDraws.listDroppedActorId.push_back((*drawn)->actorId);
    return (*drawn)->actorId;
}

std::string DropManager::GetGachaPowerPointId(bool originDrop, bool characterBoxDrop, int grade,
                                              bool ignoreCheckLobby) {
    if (!CurrentScene::IsInLobby() && !ignoreCheckLobby) return "";
    const std::vector<CharacterDataPtr>& characters = PlayerData::instance().listCharacterData;
    std::vector<std::string>& rewarded = lobbyDraws.listDroppedPowerPointId;
    // Everybody has had a turn: the next round begins.
    if (rewarded.size() >= characters.size()) rewarded.clear();
    const bool box = originDrop || characterBoxDrop;
    WeightedDraw<std::string> draw = ListPowerPointReceivers(originDrop, box, grade);
    // With 5 characters and 4 rewarded, the fifth may be the first character, whom the list skips
    // while he has enough. The round could then never fill up, so it is ended early and drawn
    // again.
    if (draw.empty() && rewarded.size() + 1 == characters.size() && box && HasFirstActorEnough()) {
        rewarded.clear();  // only the first character was left
        draw = ListPowerPointReceivers(originDrop, box, grade);
    }
    const std::string* drawn = draw.Draw();
    if (!drawn) {
        // Boxes are expected to find somebody; other draws may come back empty without a word.
        if (box) Log::Error("Invalid Gacha PowerPoint. Nothing has been selected.");
        return "";
    }
    // Keeps him out of the following draws until the round starts over.
    rewarded.push_back(*drawn);
    return *drawn;
}

WeightedDraw<std::string> DropManager::ListPowerPointReceivers(bool originDrop, bool box, int grade) const {
    const PlayerData& player = PlayerData::instance();
    int most = 0;
    // Taken over all characters, including those left out below, so that no weight falls under
    // half of the most.
    for (const CharacterDataPtr& character : player.listCharacterData) most = std::max(most, character->pp);
    const bool skipsFirstActor = box && HasFirstActorEnough();
    const bool isFirstChest = originDrop && player.originOpenCount <= 2;

    WeightedDraw<std::string> draw;
    for (const CharacterDataPtr& character : player.listCharacterData) {
        const std::string& actorId = character->actorId;
        if (Contains(lobbyDraws.listDroppedPowerPointId, actorId)) continue;
        if ((grade == 0 || grade == 1) && GradeOf(actorId) != grade) continue;
        // Comes after the checks for the round and the grade, so even the leader is served once a
        // round and only if his grade fits.
        if (box && !isFirstChest && actorId == player.mainCharacterId && WillLackPractice(*character)) {
            draw.Clear();  // the shop has promised it to whoever leads, and nobody else overtakes him
            draw.Add(actorId, 1);
            return draw;
        }
        if (skipsFirstActor && actorId == kFirstActorId) continue;
        // Who is behind the strongest gets more.
        float weight = (most == 0 ? 15 : float(most) * kMaxPowerPointRate) - float(character->pp);
        // If the most is 100, somebody with 40 points weighs 150 - 40 = 110, here cut to 0.11, so
        // the two who join through the story nearly always win while they are in the draw. If
        // nobody has points, all start from 15, as weights of zero would leave nothing to choose
        // by.
        if (isFirstChest && actorId != kSecondActorId && actorId != kThirdActorId) weight *= 0.001f;
        draw.Add(actorId, weight);
    }
    return draw;
}

bool DropManager::HasFirstActorEnough() const {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr first = player.GetCharacterData(kFirstActorId);
    // Chests and boxes are counted together: once more than 5 have been opened, he no longer
    // counts as having enough.
    if (!first || player.originOpenCount + player.characterBoxOpenCount > 5) return false;
    int points = first->pp;
    // A pending request may already hold a higher total than the saved one: with 40 saved and 55
    // requested, 55 counts and is over 48.
    for (const CharacterPpRequest& request : GetPowerPointInfo())
        if (request.ChrId == first->serverCharacterId) points = std::max(points, request.pp);
    return points > kEnoughForFirstActor;
}
