/*
 * Checks that the shipped tables and texts fit together, with GoogleTest and without a running
 * game. GoogleTest builds a new fixture for each test, so each loads the content again and starts
 * with an empty list. Need, and the helpers that go through it, append to `problems`, and TearDown
 * turns the entries into failures, so one run can show many of them. An ASSERT is used where the
 * next lines need the row. Paths are relative: the tests have to start in the folder that holds
 * content and src.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <regex>
#include <set>

#include "data/actor_status.h"
#include "data/drops.h"
#include "data/read_rows.h"
#include "data/string_rows.h"
#include "data/tables.h"

namespace {

/// The tables and texts that the game ships, and a list of what is wrong with them.
class Content : public testing::Test {
protected:
    // GoogleTest calls this even when an ASSERT has left the test early, so what was collected
    // before it is still shown.
    void TearDown() override {
        for (const std::string& problem : problems) ADD_FAILURE() << problem;
    }

    // Both texts are built before the call, even when the check holds. A text that reads through a
    // pointer therefore needs that pointer checked beforehand.
    void Need(bool good, const std::string& row, const std::string& what) {
        if (!good) problems.push_back(row + ": " + what);
    }
    /// Every id that is not empty has a row.
    template <class Row>
    void Resolve(const std::string& row, const std::vector<std::string>& ids, const Table<Row>& table) {
        // An empty id stands for no reference and passes. Where one is required, the test has to
        // ask for it apart, as ChaptersAndMaps does for the map of a lobby.
        for (const std::string& id : ids) Need(id.empty() || table.Find(id), row, "no row for " + id);
    }
    template <class Row>
    void Resolve(const std::string& row, const std::string& id, const Table<Row>& table) {
        Resolve(row, std::vector{id}, table);
    }
    void Text(const std::string& row, const std::string& id) { Resolve(row, id, strings); }
    template <class Row>
    void Unique(const char* name, const Table<Row>& table) {
        // Find gives one row for a key, so of two rows with the same key at least one is not the
        // row found. This compares addresses: the loop has to take rows by reference, as a copy
        // would fail.
        for (const Row& row : table.dataArray) Need(table.Find(row.Key()) == &row, name, "two rows with one key");
    }

    std::vector<std::string> problems;
    // Has to stand before `tables` and `strings`: members are initialized in the order of their
    // declaration, and both loaders write into this list.
    std::vector<std::string> unreadable;
    const TableSet tables = LoadTables("content/tables", unreadable);
    const Table<StringTableData> strings = LoadStrings("content/strings", unreadable);
};

// What `kind` may say in LevelPackTable. Exclusive perks are not held to it.
const std::set<std::string> kKindsOfPerks{"Strike", "Stand", "Friend", "Guard", "Flight", "Number", "Health"};

std::string Name(const StageTableData& row) {
    return "chapter " + std::to_string(row.chapter) + " stage " + std::to_string(row.stage) + (row.chaos ? " fog" : "");
}

/// The numbers in braces, as written: "{0} of {1:N0}" has "0" and "1".
std::set<std::string> Placeholders(std::string_view text) {
    std::set<std::string> found;
    for (std::size_t at = text.find('{'); at != std::string_view::npos; at = text.find('{', at + 1))
        found.emplace(text.substr(at + 1, text.find_first_of(":}", at) - at - 1));
    return found;
}

/// Korean particles change with the last sound before them: none fits every name and number.
bool NeedsOtherParticles(std::string_view korean) {
    static const std::set<std::string_view> s_particles = {"은", "는",   "이",   "가",     "을",   "를",
                                                           "과", "와",   "로",   "으로",   "나",   "이나",
                                                           "랑", "이랑", "예요", "이에요", "라면", "이라면"};
    for (std::size_t at = korean.find('}'); at != std::string_view::npos; at = korean.find('}', at + 1)) {
        const std::string_view rest = korean.substr(at + 1);
        // In UTF-8 the bytes of Korean letters have the high bit set, while spaces, digits and
        // ASCII punctuation do not. So a run of such bytes is the word part that is attached to
        // the placeholder.
        const auto isLetter = [](char c) { return (c & 0x80) != 0; };
        const auto end = std::find_if_not(rest.begin(), rest.end(), isLetter);
        // The whole run has to be a particle: "{0}은 " gives "은" and is caught, "{0}번은 " gives "번은"
        // and passes, since there the sound before the particle is known. A space right after the
        // brace gives an empty run, which is not in the set.
        if (s_particles.contains(rest.substr(0, std::size_t(end - rest.begin())))) return true;
    }
    return false;
}

/// Sources and templates, apart from tests.
void ForEachFile(std::initializer_list<const char*> folders,
                 const std::function<void(const std::string& file, const std::string& text)>& visit) {
    for (const char* folder : folders)
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            const std::string file = entry.path().string();
            const std::string type = entry.path().extension().string();
            // Tests are left out because this very file quotes names of constants: read along with
            // the sources, it would make them count as asked for. The word is looked for in the
            // whole path, so a folder with "_test" in its name is skipped too.
            if ((type != ".cpp" && type != ".h" && type != ".json") || file.find("_test") != std::string::npos)
                continue;
            std::ifstream in(file);
            visit(file, std::string(std::istreambuf_iterator<char>(in), {}));
        }
}

}  // namespace

// Each fixture fills `unreadable` while loading, but only this test passes it on to TearDown. A
// bad cell so fails here once and not in each test.
TEST_F(Content, EveryCellCanBeRead) {
    problems = unreadable;
}

// The tables are listed by hand, so a new one whose rows are looked up by key needs a line here.
TEST_F(Content, KeysAreUnique) {
    Unique("ActorTable", tables.actorTable);
    Unique("ActionTable", tables.actionTable);
    Unique("AffectorValueTable", tables.affectorValueTable);
    Unique("AffectorValueLevelTable", tables.affectorValueLevelTable);
    Unique("MonsterTable", tables.monsterTable);
    Unique("LevelPackTable", tables.levelPackTable);
    Unique("LevelPackLevelTable", tables.levelPackLevelTable);
    Unique("StageTable", tables.stageTable);
    Unique("MapTable", tables.mapTable);
    Unique("DropTable", tables.dropTable);
    Unique("EquipTable", tables.equipTable);
    Unique("OptionTable", tables.optionTable);
    Unique("GlobalConstantIntTable", tables.globalConstantIntTable);
    Unique("GlobalConstantFloatTable", tables.globalConstantFloatTable);
    Unique("strings", strings);
}

// "The next boss throws many shots" stood over a road on which hardly anything was shot.
TEST_F(Content, WhyToTakeSomebodyNewNamesWhatWaitsOnHisRoad) {
    for (const ActorTableData& hero : tables.actorTable.dataArray) {
        if (hero.joinsAtChapter <= 0 || hero.joinsAtStage > 0) continue;  // out at sea everybody comes along
        // Collects ids of texts: the chapter's own name, then the names of maps with a boss that
        // its stages outside the fog have as firstFixedMap. One of them in the hero's text is
        // enough.
        std::vector<std::string> names{"ChapterName_" + std::to_string(hero.joinsAtChapter)};
        for (const StageTableData& lamp : tables.stageTable.dataArray) {
            const MapTableData* map = lamp.chaos ? nullptr : tables.FindMapTableData(lamp.firstFixedMap);
            if (map && lamp.chapter == hero.joinsAtChapter && !map->bossName.empty()) names.push_back(map->nameId);
        }
        const StringTableData* use = strings.Find("HeroUse_" + hero.actorId);
        // Each language is checked by itself, and the name has to stand in the sentence letter for
        // letter. Renaming a chapter or such a map can therefore fail this test until the HeroUse_
        // text follows.
        for (const auto language : {&StringTableData::eng, &StringTableData::kor})
            Need(use && std::ranges::any_of(names,
                                            [&](const std::string& name) {
                                                const StringTableData* text = strings.Find(name);
                                                return text &&
                                                       (use->*language).find(text->*language) != std::string::npos;
                                            }),
                 hero.actorId, "nobody of his road is named");
    }
}

TEST_F(Content, CharactersAndPerks) {
    for (const ActorTableData& row : tables.actorTable.dataArray) {
        for (const std::string& id : {row.lowNameId, row.nameId, row.storyId, row.descId, row.ultimateId})
            Text(row.actorId, id);
        // Asked for those with a joinsAtStage above 0 as well, whom the test before passes over.
        if (row.joinsAtChapter > 0) Text(row.actorId, "HeroUse_" + row.actorId);
        Need(row.multiAtk > 0 && row.multiHp > 0 && row.attackDelay > 0, row.actorId, "no strength");
    }
    for (const ActorLevelPackTableData& row : tables.actorLevelPackTable.dataArray) {
        Resolve(row.levelPack, row.actorId, tables.actorTable);
        const LevelPackTableData* pack = tables.FindLevelPackTableData(row.levelPack);
        // Exclusive perks are let off the check of kinds below, so a perk tied to an actor needs
        // the flag here.
        Need(pack && pack->exclusive, row.levelPack, "is no perk of its own");
    }
    for (const ActionTableData& row : tables.actionTable.dataArray) {
        Resolve(row.actorId + " " + row.actionName, row.controlId, tables.controlTable);
        // An action belongs to a character or to a monster. Ids that begin with "Default" need no
        // row in either table.
        Need(row.actorId.starts_with("Default") || tables.FindActorTableData(row.actorId) ||
                 tables.FindMonsterTableData(row.actorId),
             "ActionTable", "nobody is called " + row.actorId);
    }
    for (const ActorInfoTableData& row : tables.actorInfoTable.dataArray)
        Resolve("ActorInfoTable", row.actorId, tables.actorTable);
    for (const SkillTableData& row : tables.skillTable.dataArray) {
        Resolve(row.id, row.actorId, tables.actorTable);
        Text(row.id, row.nameId);
        Text(row.id, row.descriptionId);
    }
    int noHit = 0;
    std::set<std::string> leavers;
    for (const LevelPackTableData& row : tables.levelPackTable.dataArray) {
        Text(row.levelPackId, row.nameId);
        Text(row.levelPackId, row.descriptionId);
        Need(row.exclusive || kKindsOfPerks.contains(row.kind), row.levelPackId, "is of no kind");
        Resolve(row.levelPackId, row.affectorValueId, tables.affectorValueTable);
        const StringTableData* text = strings.Find(row.descriptionId);
        // Levels count from 1 up to and including `max`. Raising `max` by one asks for a new row
        // in LevelPackLevelTable and one for each affector value of the perk.
        for (int level = 1; level <= row.max; ++level) {
            const auto* values = tables.FindLevelPackLevelTableData(row.levelPackId, level);
            Need(values, row.levelPackId, "a level is missing");
            // A text with {0} and {1} needs two parameters or more; parameters that the text does
            // not show are fine. The set counts different numbers, so {0} written twice needs one
            // value.
            Need(!values || !text || Placeholders(text->eng).size() <= values->parameter.size(), row.descriptionId,
                 "has more placeholders than its perk has values");
            for (const std::string& value : row.affectorValueId)
                Need(tables.FindAffectorValueLevelTableData(value, level), value, "a level is missing");
        }
        // Adds 1 for a perk that has noHit and is open from chapter 0; those that open later do
        // not count towards the three.
        noHit += row.noHit && row.openChapter == 0;
        leavers.insert(row.leftBy.begin(), row.leftBy.end());
    }
    std::set<std::string> bosses;
    for (const MapTableData& map : tables.mapTable.dataArray)
        if (!map.bossName.empty()) bosses.insert(map.bossName);
    // Comparing sets works both ways: it fails for a boss whom no perk names in leftBy, and for a
    // name in leftBy that no map has as its boss.
    EXPECT_EQ(leavers, bosses) << "each leaves a skill of his own";
    Need(noHit >= 3, "LevelPackTable", "too few perks for a clear without a hit");
    // Goes by position: whoever sorts the table anew has to keep a perk with a weight above 0 in
    // the first row.
    Need(tables.levelPackTable.dataArray[0].dropWeight > 0, "LevelPackTable", "the first perk is the one that is left");
}

TEST_F(Content, Effects) {
    // Level 1 is asked of each effect; the further levels are asked for in CharactersAndPerks, as
    // far as perks reach them.
    for (const AffectorValueTableData& row : tables.affectorValueTable.dataArray)
        Need(tables.FindAffectorValueLevelTableData(row.id, 1), row.id, "has no first level");
    for (const AffectorValueLevelTableData& row : tables.affectorValueLevelTable.dataArray) {
        Resolve(row.idForVlookup, row.affectorValueId, tables.affectorValueTable);
        Resolve(row.idForVlookup, row.conditionValueId, tables.conditionValueTable);
    }
    for (const MonsterTableData& row : tables.monsterTable.dataArray) {
        Resolve(row.monsterId, row.passiveAffectorValueId, tables.affectorValueTable);
        Resolve(row.monsterId, row.addDropId, tables.dropTable);
        Need(row.moveSpeed >= 1, row.monsterId, "is too slow for its steering");
    }
    for (const StagePenaltyTableData& row : tables.stagePenaltyTable.dataArray) {
        Resolve(row.stagePenaltyId, row.affectorValueId, tables.affectorValueTable);
        Text(row.stagePenaltyId, row.penaltyName);
        Text(row.stagePenaltyId, row.penaltyMindText);
    }
    for (const DamageRateTableData& row : tables.damageRateTable.dataArray)
        Need(!row.rate.empty(), row.id, "has no rate");
}

TEST_F(Content, ChaptersAndMaps) {
    const int limit = tables.GetGlobalConstantInt("ChaosChapterLimit");
    // Together with the loop below, which wants a row for each chapter from 0 to the limit, this
    // ties the constant to the table: a chapter added at the end fails until the constant is
    // raised.
    Need(!tables.FindChapterTableData(limit + 1), "ChaosChapterLimit", "is not the last chapter");
    for (int chapter = 0; chapter <= limit; ++chapter) {
        const ChapterTableData* row = tables.FindChapterTableData(chapter);
        // Leaves the test at once, since the lines below read through `row`. Later chapters and
        // the tables after the loop stay unchecked until this row is there.
        ASSERT_TRUE(row) << chapter;
        Text("chapter", row->nameId);
        Text("chapter", row->descriptionId);
        for (const char* told : {"ChapterLit_", "ChapterSeen_", "ChapterAsks_"})
            if (chapter < limit) Text("chapter", told + std::to_string(chapter));
        Resolve(row->nameId, row->revertDropId, tables.dropTable);
        Resolve(row->nameId, row->noneRevertDropId, tables.dropTable);
        // Stage 0 outside the fog is the lobby. The last chapter needs one too, although it is let
        // off the plain stages below.
        const StageTableData* lobby = tables.FindStageTableData(chapter, 0, false);
        Need(lobby && !lobby->overridingMap.empty() && lobby->defaultNormalDropId.empty() &&
                 lobby->stagePenaltyId.empty() && lobby->createEliteRate == 0,
             row->nameId, "its lobby needs a map and nothing else");
        // The limit is part of the condition, so for the last chapter the loop does not run at
        // all; its stages in the fog are still checked after it.
        for (int stage = 1; chapter < limit && stage <= row->maxStage; ++stage)
            Need(tables.FindStageTableData(chapter, stage, false), row->nameId, "a stage is missing");
        for (int stage = 1; stage <= row->maxChaosStage; ++stage)
            Need(tables.FindStageTableData(chapter, stage, true), row->nameId, "a stage in the fog is missing");
    }
    for (const StageTableData& row : tables.stageTable.dataArray) {
        Resolve(Name(row), row.overridingMap, tables.mapTable);
        Resolve(Name(row), row.firstFixedMap, tables.mapTable);
        Resolve(Name(row), row.addRandomMap, tables.mapTable);
        Resolve(Name(row), row.mapSetId, tables.mapSetTable);
        Resolve(Name(row), row.stagePenaltyId, tables.stagePenaltyTable);
        Resolve(Name(row), row.defaultNormalDropId, tables.dropTable);
        Resolve(Name(row), row.defaultBossDropId, tables.dropTable);
        Need(!row.environmentSetting.empty(), Name(row), "has no light");
        Need(row.chaos || !row.overridingMap.empty() || !row.firstFixedMap.empty() || !row.addRandomMap.empty(),
             Name(row), "has no map");
        const MapTableData* map = tables.FindMapTableData(row.firstFixedMap);
        // Two answers have to agree: no boss with 0 passes, a boss with 0 fails, and so does a
        // ratio without a boss. BlowsAndHealthGrowTogether relies on this, as it knows stages with
        // a boss by their ratio.
        Need(!map || map->bossName.empty() == (row.bossHpRatioPer1Line == 0), Name(row), "gauge lines are for bosses");
    }
    for (const MapSetTableData& row : tables.mapSetTable.dataArray)
        for (const auto* list : {&row.normalMonsterMapEarly, &row.angelMap, &row.normalMonsterMapLate,
                                 &row.rightBeforeBossMap, &row.bossMap}) {
            // Resolve passes an empty list, so that case is caught here.
            Need(!list->empty(), row.mapSetId, "lacks maps of a kind");
            Resolve(row.mapSetId, *list, tables.mapTable);
        }
    for (const MapTableData& row : tables.mapTable.dataArray) {
        for (const std::string& piece : {row.plane, row.ground, row.wall, row.spawnFlag, row.portalFlag})
            Need(!piece.empty(), row.mapId, "all five pieces must load");
        Text(row.mapId, row.nameId);
        Text(row.mapId, row.descriptionId);
        Resolve(row.mapId, row.suggestedActorId, tables.actorTable);
        Resolve(row.mapId, row.folk, tables.monsterTable);
    }
    // Portals went with the rooms that had them, and nobody met one before the seventeenth chapter.
    constexpr int kFirstEvening = 8;
    // A map that is not found counts as having no portals. One map with them among the
    // addRandomMap of chapters up to 8 satisfies the check below.
    const auto hasPortals = [this](const std::string& mapId) {
        const MapTableData* map = tables.FindMapTableData(mapId);
        return map && map->portalFlag != "PortalsNone";
    };
    Need(std::ranges::any_of(tables.stageTable.dataArray,
                             [&](const StageTableData& row) {
                                 return row.chapter <= kFirstEvening &&
                                        std::ranges::any_of(row.addRandomMap, hasPortals);
                             }),
         "MapTable", "nobody meets a portal on the first evening");
    for (const NodeWarSpawnTableData& row : tables.nodeWarSpawnTable.dataArray)
        Resolve("NodeWarSpawnTable", row.monsterId, tables.monsterTable);
}

TEST_F(Content, Drops) {
    for (const DropTableData& row : tables.dropTable.dataArray) {
        const std::size_t count = row.dropEnum.size();
        // The lists run side by side: element i of each belongs to the same drop, so their lengths
        // have to agree.
        Need(count > 0 && row.subValue.size() == count && row.probability.size() == count &&
                 row.minValue.size() == count && row.maxValue.size() == count,
             row.dropId, "needs as many elements in each list");
        // Stops at the shorter list, so that a row just reported for its lengths is not read past
        // its end.
        for (std::size_t i = 0; i < std::min(row.minValue.size(), row.maxValue.size()); ++i)
            Need(row.minValue[i] <= row.maxValue[i], row.dropId, "amounts run backwards");
    }
    // The drop processor treats ids with these words in a way of their own.
    const std::set<std::string> special = {"ShopGold", "ShopDiamond", "DailyDiamond", "ReconstructDiamond"};
    // A word counts anywhere in the id: "ShopBonus" would fail with "Shop" as the message. An id
    // that is meant to get that treatment has to be added to the set.
    for (const DropTableData& row : tables.dropTable.dataArray)
        for (const char* word : {"Shop", "Daily", "Reconstruct"})
            Need(row.dropId.find(word) == std::string::npos || special.contains(row.dropId), row.dropId, word);
    using namespace DropIds;
    for (const char* id :
         {kQuestGold, kGold, kDiamond, kDailyDiamond, kBuiltDiamond, kReturnScroll, kReturnScrollsAndGold})
        Resolve("program", id, tables.dropTable);
    std::vector<std::string> boxes{kDailyBox,           kBigDailyBox, kCharacterBox, kNormalCharacterBox,
                                   kHeroicCharacterBox, kEquipBox1,   kEquipBox8,    kBuiltEquip};
    boxes.insert(boxes.end(), kFlatsBoxes.begin(), kFlatsBoxes.end());
    // Adds fifteen ids, five counts for each of three grades, built by the same function as the
    // program's.
    for (const char* grade : {"1", "2", "3"})
        for (int count = 1; count <= 5; ++count) boxes.push_back(EquipBoxOfGrade(grade, count));
    for (const std::string& id : boxes) {
        const DropTableData* row = tables.FindDropTableData(id);
        Need(row, "program", "no row for " + id);
        using enum eDropType;
        // The kinds of drop that a box may hold. A new kind belongs here once opening a box gives
        // it to the player.
        constexpr eDropType kBooked[] = {Gold, Gacha, Diamond, Origin, PowerPoint, Balance};
        // For a missing row, which was reported just above, the loop runs over an empty list and
        // does not touch the pointer.
        for (const int kind : row ? row->dropEnum : std::vector<int>())
            Need(std::find(std::begin(kBooked), std::end(kBooked), eDropType(kind)) != std::end(kBooked), id,
                 "spills something that no box gives to the player");
    }
    Need(tables.FindRemainTableData(0) && tables.FindRemainTableData(0)->adjustWeight == 0, "RemainTable", "ends at 0");
    Need(tables.FindNotStreakAdjustWeight(0) == 1 && tables.FindNotCharAdjustProb(0) == 1 &&
             tables.FindNotLegendCharAdjustWeight(0) == 1,
         "pity tables", "start at 0 with 1");
}

TEST_F(Content, ToolsAndTheirGrowth) {
    std::set<int> slots;
    float storied = 0;
    for (const EquipTableData& row : tables.equipTable.dataArray) {
        Text(row.equipId, row.nameId);
        Need(row.min < row.max, row.equipId, "has no range");
        Need(tables.FindInnerGradeTableData(row.innerGrade), row.equipId, "its inner grade has no prices");
        int kinds = 0;
        for (const OptionTableData& option : tables.optionTable.dataArray)
            kinds += option.optionType == row.optionType && option.innerGrade == row.innerGrade;
        Need(kinds >= 4, row.equipId, "has too few kinds of option");
        slots.insert(row.equipType);
        // Sums weights instead of asking for each tool: single ones above grade 3 may have weight
        // 0, as long as one can be drawn.
        if (row.grade > 3) storied += row.equipGachaWeight;
    }
    // Counts different values of equipType, so a tenth slot fails as well as a missing one.
    Need(slots.size() == 9, "EquipTable", "a slot has no tool");
    Need(storied > 0, "EquipTable", "nothing of the highest grade can be drawn");
    for (const OptionTableData& row : tables.optionTable.dataArray) {
        eActorStatus status;
        Need(ParseActorStatus(row.option, status), row.option, "is no status");
        Need(row.min < row.max, row.option, "has no range");
    }
    // Level 0 counts too: with a MaxEquipLevel of 9, each inner grade needs ten rows in
    // EnhanceTable and ten in TransferTable.
    for (const InnerGradeTableData& row : tables.innerGradeTable.dataArray)
        for (int level = 0; level <= tables.GetGlobalConstantInt("MaxEquipLevel"); ++level)
            Need(tables.FindEnhanceTableData(row.innerGrade, level) &&
                     tables.FindTransferTableData(row.innerGrade, level),
                 "inner grade " + std::to_string(row.innerGrade), "an enhance level is missing");
}

// The constants set how far each table must reach, so raising one asks for new rows. One that is
// missing counts as 0, and its loop then asks for nothing.
TEST_F(Content, LevelsHaveNoGaps) {
    for (int level = 1; level <= tables.GetGlobalConstantInt("MaxPowerLevel"); ++level)
        Need(tables.FindPowerLevelTableData(level), "PowerLevelTable", std::to_string(level));
    for (int level = 1; level <= tables.GetGlobalConstantInt("MaxResearchLevel"); ++level)
        Need(tables.FindResearchTableData(level), "ResearchTable", std::to_string(level));
    for (int level = 1; level <= tables.GetGlobalConstantInt("MaxNodeWarLevel"); ++level)
        Need(tables.FindNodeWarTableData(level), "NodeWarTable", std::to_string(level));
    const auto runs = tables.stageExpTable.dataArray;
    Need(static_cast<int>(runs.size()) == tables.GetGlobalConstantInt("MaxStageLevel"), "StageExpTable",
         "wrong length");
    Need(runs[0].level == 1 && runs[0].requiredAccumulatedExp == 0, "StageExpTable", "starts with level 1 at 0");
    Need(tables.GetGlobalConstantInt("TimeSecToGetOneEnergy") > 0, "TimeSecToGetOneEnergy",
         "would fill energy at once");
}

/// Prices of levels and the pay of walks are written apart. Whoever has just got strong enough buys the next one.
TEST_F(Content, OneToThreeWalksPayForALevelOfTheirChapter) {
    for (const ChapterTableData& row : tables.chapterTable.dataArray) {
        const DropTableData* pay = tables.FindDropTableData(row.noneRevertDropId);  // of a walk, in gold
        const PowerLevelTableData* level = tables.FindPowerLevelTableData(row.winningPowerLevel + 1);
        // Chapters without pay are passed over, and so are those after whose winning level the
        // table has no further one.
        if (!pay || !level) continue;
        // With a pay of 400, a price of 1000 makes 2.5 walks and passes, while 1200 makes exactly
        // 3 and fails. A change to the prices or to the drops so has to keep to the other table.
        const float walks = float(level->requiredGold) / pay->minValue.at(0);
        Need(walks > 0.7f && walks < 3, "chapter " + std::to_string(row.chapter), std::to_string(walks) + " walks");
    }
}

/// What a plain blow takes from who typically comes is felt on each road, nowhere more than a quarter of his HP, and
/// grows from room to room: once it was three times all he had on some roads, and three hundredths on their neighbours.
TEST_F(Content, BlowsAndHealthGrowTogether) {
    constexpr int kFirstRoad = 2;
    const float skills = tables.GetGlobalConstantFloat("HeroHpPerLamp");
    const StageTableData* before = nullptr;
    float takenBefore = 0;
    for (const StageTableData& row : tables.stageTable.dataArray) {
        const bool isBoss = row.bossHpRatioPer1Line > 0;  // his blows follow from the level that wins there
        if (row.chapter < kFirstRoad || row.stage == 0 || row.chaos || isBoss) continue;
        const int level = tables.FindChapterTableData(row.chapter)->arrivalPowerLevel;
        // HP grows by a share for each lamp behind him. With 1000 HP, a share of 0.05 and stage 11
        // he has 1000 * (1 + 0.05 * 10) = 1500; a blow of 150 then takes 0.1, which lies within
        // the bounds.
        const float hp = tables.FindPowerLevelTableData(level)->hp * (1 + skills * float(row.stage - 1));
        const float taken = row.standardAtk / hp;
        const std::string place = "road " + std::to_string(row.chapter) + ", lamp " + std::to_string(row.stage);
        Need(taken > 0.04f && taken < 0.25f, place, "a plain blow takes " + std::to_string(taken) + " of his HP");
        // Compares with the last row that was not skipped, so the rows of a road have to stand in
        // order of their stages. The stage after a boss is measured against the one before him,
        // and the first of a road against none.
        if (before && before->chapter == row.chapter) Need(taken > takenBefore, place, "strikes no harder than before");
        before = &row, takenBefore = taken;
    }
}

TEST_F(Content, WhoeverJoinsHasPractisedForHisLevel) {
    for (const PowerLevelTableData& row : tables.powerLevelTable.dataArray) {
        // The level found may be higher than the one asked for, but not lower.
        const PowerLevelTableData* practised = tables.FindPractisedLevel(row.powerLevel);
        Need(practised && practised->powerLevel >= row.powerLevel, std::to_string(row.powerLevel),
             "he would be a beginner");
    }
}

TEST_F(Content, ShopWingsAndQuests) {
    for (const char* box : {"CharacterBox", "EquipmentBox1", "EquipmentBox8"})
        Resolve("program", box, tables.shopBoxTable);
    for (const ShopBoxTableData& row : tables.shopBoxTable.dataArray) {
        Text(row.boxPack, row.boxName);
        Text(row.boxPack, row.addText);
    }
    const auto goldForAPearl = [](const ShopGoldTableData& row) {
        return float(row.buyingGold) / float(row.requiredDiamond);
    };
    const float usual = goldForAPearl(tables.shopGoldTable.dataArray.front());
    for (const ShopGoldTableData& row : tables.shopGoldTable.dataArray) {
        Text(row.goldPack, row.addText);
        // If the first pack gives 1000 gold for 100 diamonds, the usual rate is 10. A pack of 6000
        // for 500 gives 12, and 100 * (12 / 10 - 1) = 20 is what it has to promise. The tolerance
        // leaves room for rounding to whole percents.
        const float more = 100 * (goldForAPearl(row) / usual - 1);
        Need(std::abs(more - float(row.addTextValue)) <= 0.51f, row.goldPack,
             "promises another share more than it has");
    }
    for (const ShopDiamondTableData& row : tables.shopDiamondTable.dataArray) Text(row.diamondPack, row.addText);
    for (const ShopDailyDiamondTableData& row : tables.shopDailyDiamondTable.dataArray) {
        Text(row.dailyPack, row.boxName);
        Text(row.dailyPack, row.addText);
    }
    // Whoever was interrupted before opening a package is known by the keys that are left.
    std::set<std::pair<int, int>> keys = {{0, 0}};
    for (const ShopLevelPackageTableData& row : tables.shopLevelPackageTable.dataArray) {
        const DropTableData* tools = tables.FindDropTableData(row.equipKeyDrop);
        const int count = row.buyingEquipKey + row.buyingLegendEquipKey;
        Need(row.level <= tables.GetGlobalConstantInt("MaxResearchLevel"), row.serverItemId, "is never offered");
        // Packages without keys pass before emplace is reached, so several may have none.
        // Otherwise the pair counts, not the sum: (2, 1) and (1, 2) can stand together, but a
        // second (2, 1) is refused.
        Need(count == 0 || keys.emplace(row.buyingEquipKey, row.buyingLegendEquipKey).second, row.serverItemId,
             "has the keys of another package");
        // A package without a row for equipKeyDrop has no tools and must have no keys; otherwise
        // the keys of both kinds together match the entries of that row.
        Need(count == (tools ? int(tools->dropEnum.size()) : 0), row.serverItemId, "needs a key for each tool");
        Text(row.serverItemId, row.boxName);
        Resolve(row.serverItemId, row.showingDrop, tables.dropTable);
        Resolve(row.serverItemId, row.equipKeyDrop, tables.dropTable);
    }
    for (const WingPowerTableData& row : tables.wingPowerTable.dataArray) Text("WingPowerTable", row.gradeName);
    for (const SubQuestTableData& row : tables.subQuestTable.dataArray) {
        Text("quest " + row.type, row.nameId);
        Text("quest " + row.type, row.descriptionId);
        // Targets and rewards run side by side, so a target added to one list needs its gold in
        // the other.
        Need(row.needCount.size() >= 2 && row.needCount.size() == row.rewardGold.size(), "quest " + row.type,
             "needs two targets or more, each with its reward");
    }
}

TEST_F(Content, TranslationsKeepTheirPlaceholders) {
    for (const StringTableData& row : strings.dataArray) {
        Need(!row.eng.empty(), row.id, "has no English text");
        // A missing Korean text is allowed. Sets are compared, so the order may differ, and so may
        // formats: "{1:N0}" and "{1}" are the same here.
        Need(row.kor.empty() || Placeholders(row.kor) == Placeholders(row.eng), row.id, "placeholders differ");
        Need(!NeedsOtherParticles(row.kor), row.id, "has a particle that does not fit every name or number");
    }
}

/// Who reads a sentence of ten words has not seen what it speaks of.
TEST_F(Content, InAFightNobodyReadsMoreThanSevenWords) {
    // Words are counted by the spaces between them: seven words have six, and 6 < 7 passes. A
    // double space would count as one word more.
    constexpr int kMost = 7;
    const std::regex inFights("(Monster(Desc|Hint|Roused)|Stand|Pit)_.*");
    for (const StringTableData& row : strings.dataArray)
        if (std::regex_match(row.id, inFights))
            Need(std::ranges::count(row.eng, ' ') < kMost, row.id, "is read instead of the fight");
}

/// It is the first that he hears of a fight: nobody has been named before.
TEST_F(Content, SignsOfFightsNameWhomTheyMean) {
    // "one" and "any" count at the end of a sentence, with or without "in front": "Dodge one."
    // fails, "Dodge one blow." passes.
    const std::regex pronoun(R"(\b(him|her|them|their|(one|any)( in front)?\.))");
    for (const StringTableData& row : strings.dataArray)
        if (row.id.starts_with("Stand_")) Need(!std::regex_search(row.eng, pronoun), row.id, "means nobody");
}

/// "The Queen and the Kite waits at lamp 30."
TEST_F(Content, SentencesAboutBossesAreRightForTwo) {
    // Catches a verb for one right after the name: "{0} waits at lamp {1}" fails, while "{0} will
    // wait at lamp {1}" suits one and two alike.
    const std::regex ofOne(R"(^\{0\} ([a-z]+s|was|has) )");
    for (const char* id : {"GameUI_BossAtLamp", "GameUI_FogBossKeeps", "GameUI_BossFallsSooner", "GameUI_BeatenBoss",
                           "GameUI_FelledBy"}) {
        const StringTableData* row = strings.Find(id);
        ASSERT_TRUE(row) << id;
        Need(!std::regex_search(row->eng, ofOne), id, "means one alone");
    }
}

TEST_F(Content, LanguagesHaveTextsAndFonts) {
    // These tables are read straight into `problems`, so a cell that cannot be read fails this
    // test.
    const Table<FontTableData> fonts = ReadRows<FontTableData>("content/tables/FontTable.csv", problems);
    const std::vector<LanguageTableData> languages =
        ReadRows<LanguageTableData>("content/tables/LanguageTable.csv", problems);
    Need(!languages.empty() && fonts.Find("Unlocalized"), "LanguageTable", "needs a language, and a font for numbers");
    // One id serves twice: as the key of a font and as the code by which a row of texts finds its
    // language.
    for (const LanguageTableData& row : languages) {
        Resolve(row.id, row.id, fonts);
        Need(strings.dataArray[0].Find(row.id), row.id, "is no region code");
    }
    const Table<StringTermsTableData> terms =
        ReadRows<StringTermsTableData>("content/tables/StringTermsTable.csv", problems);
    for (const char* id : {"GameUI_TermsOfServiceFullOne", "GameUI_TermsOfServiceFullTwo", "GameUI_PrivacyPolicyFull"})
        Resolve("program", id, terms);
}

/// A constant that is not there counts as 0, and one that nobody names is there in vain.
TEST_F(Content, ConstantsThatTheProgramNames) {
    std::set<std::string> known, unnamed;
    const auto collect = [&](const auto& table) {
        for (const auto& row : table.dataArray) known.insert(row.id);
    };
    collect(tables.globalConstantIntTable);
    collect(tables.globalConstantFloatTable);
    collect(tables.globalConstantStringTable);
    unnamed = known;
    // Whoever asks for one calls something like GetGlobalConstantInt("MaxPowerLevel") or Constant("MaxPowerLevel").
    constexpr std::string_view kAsks = "Constant", kEndsOfName = "Int(\"Float(\"String(\"";
    ForEachFile({"src"}, [&](const std::string& file, const std::string& text) {
        // Strikes out an id that stands in quotes anywhere in the file, even far from a call, as
        // names may be passed on through variables. With the quotes a longer name does not count
        // for a shorter one that it contains.
        std::erase_if(unnamed, [&](const std::string& id) { return text.find('"' + id + '"') != std::string::npos; });
        for (std::size_t at = text.find(kAsks); at != std::string::npos; at = text.find(kAsks, at + 1)) {
            // When no quote follows, find gives npos and adding 1 wraps `begin` to 0. The length
            // below then wraps as well, and the piece compared runs to the end of the file, where
            // ordinary code does not match.
            const std::size_t begin = text.find('"', at) + 1, end = text.find('"', begin);
            // For GetGlobalConstantInt("MaxPowerLevel") the piece between is Int(" and for
            // Constant("MaxPowerLevel") it is (" alone; both occur in the list of ends. A type
            // name such as GlobalConstantIntTableData is followed by something else and is
            // skipped.
            if (kEndsOfName.find(text.substr(at + kAsks.size(), begin - at - kAsks.size())) == std::string::npos)
                continue;
            const std::string id = text.substr(begin, end - begin);
            Need(known.contains(id), file, "no constant " + id);
        }
    });
    // Has to wait until the sources have been walked through. A constant that is named in tests
    // alone is reported too, because ForEachFile leaves them out.
    for (const std::string& id : unnamed) Need(false, id, "is a constant that nobody asks for");
}

/// Texts that code or templates ask for by name. What ends where a number or name is added counts as a beginning.
TEST_F(Content, TextsThatTheProgramNames) {
    const Table<StringTermsTableData> terms =
        ReadRows<StringTermsTableData>("content/tables/StringTermsTable.csv", problems);
    // Whole ids are tried first; the walk through the texts for a beginning is needed just for
    // names that are not ids themselves.
    const auto known = [&](const std::string& id) {
        if (strings.Find(id) || terms.Find(id)) return true;
        return std::any_of(strings.dataArray.begin(), strings.dataArray.end(),
                           [&](const StringTableData& row) { return row.id.starts_with(id); });
    };
    // Asks for an opening quote but no closing one: a match ends at the first character after the
    // underscore that is neither letter nor digit. "GameUI_Fog{0}" is thus looked up as
    // GameUI_Fog. Group 1 is the name without the quote.
    const std::regex quoted(R"re("((?:[A-Z][A-Za-z]*UI[A-Za-z]*|Tutorial|MailName|MailDesc)_[A-Za-z0-9]*))re");
    ForEachFile({"src", "content"}, [&](const std::string& file, const std::string& text) {
        for (std::sregex_iterator match(text.begin(), text.end(), quoted), end; match != end; ++match)
            Need(known((*match)[1]), file, "no text " + (*match)[1].str());
    });
}
