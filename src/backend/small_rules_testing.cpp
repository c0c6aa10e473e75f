/*
 * Builds a small, complete set of rules in memory, so that backend tests can work with round and
 * predictable numbers. SmallRules starts with an empty Rulebook, lets one helper after another
 * fill its tables, then adds checksums, offers and sample accounts. The tables refer to each other
 * by text, such as drop ids and item names, so a name changed in one place must be changed
 * wherever it is used. Tests and random plays repeat many of these prices and limits as plain
 * numbers and depend on them too.
 */
#include "backend/backend_testing.h"
#include "data/drops.h"

namespace {

// Makes one row for each number from first to last, both included: 0 and 9 give ten rows, and a
// last below first gives none. Row has to be named by the caller, since it cannot be deduced from
// the arguments.
template <class Row, class Make>
std::vector<Row> Rows(int first, int last, Make make) {
    std::vector<Row> rows;
    for (int i = first; i <= last; ++i) rows.push_back(make(i));
    return rows;
}

using enum eDropType;

/// A drop whose entries always come: pairs of kind and amount.
DropTableData Drop(std::string id, std::vector<std::pair<eDropType, float>> entries) {
    // The five lists run in parallel, one place for each entry, so each turn of the loop must add
    // to all of them. Equal minimum and maximum leave no spread in the amount.
    DropTableData row{std::move(id)};
    for (const auto& [kind, amount] : entries) {
        row.dropEnum.push_back(int(kind));
        // No entry has a sub-value, but the empty place keeps the indexes in step with the other
        // lists.
        row.subValue.emplace_back();
        row.probability.push_back(1);
        row.minValue.push_back(amount);
        row.maxValue.push_back(amount);
    }
    return row;
}

// These amounts are the upper limits that the plays and tests count on. The daily box holds 20 and
// 20 power points, 40 in all, and the character box 20 and 16, so a claim of 37 is too much. An
// entry listed several times comes several times: the box of eight repeats the item eight times.
std::vector<DropTableData> Drops() {
    const std::pair<eDropType, float> item{Gacha, 1};
    return {Drop("Monster", {{Gold, 10}, item}),
            Drop("Revert", {{Gold, 900}, {Diamond, 8}, item}),
            Drop(DropIds::kDailyBox, {{Gold, 300}, {Diamond, 10}, {Origin, 1}, {PowerPoint, 20}, {PowerPoint, 20}}),
            Drop(DropIds::kBigDailyBox, {{Gold, 600}, {Diamond, 20}, {Origin, 1}, {Origin, 1}, {PowerPoint, 80}}),
            Drop(DropIds::kCharacterBox, {{Origin, 1}, {PowerPoint, 20}, {PowerPoint, 16}}),
            Drop(DropIds::kEquipBox1, {item}),
            Drop(DropIds::kEquipBox8, {item, item, item, item, item, item, item, item}),
            Drop("Package", {item, item, item}),
            Drop(DropIds::FlatsBox(1, false), {item, item}),
            Drop(DropIds::kBuiltEquip, {item})};
}

void AddConstants(TableSet& tables) {
    // Several values have a counterpart in the random plays and must change with it: 6 seals open
    // the daily box, every fifth one counts twice, and shop slots cost 100, 200 and 350.
    const std::pair<const char*, int> values[] = {
        {"RequiredEnergyToPlay", 5},   {"RefillEnergyDiamond", 10},   {"TimeSecToGetOneEnergy", 240},
        {"MaxPowerLevel", 20},         {"MaxEquipLevel", 5},          {"MaxResearchLevel", 5},
        {"ChaosChapterLimit", 9},      {"PurifyMaxCount", 3},         {"SealMaxCount", 6},
        {"SealBigCount", 5},           {"TrainingGold", 300},         {"TrainingDiamond", 15},
        {"TrainingMulti", 3},          {"TranscendGoldOne", 3000},    {"TranscendGoldTwo", 12000},
        {"TranscendGoldThree", 40000}, {"WingsChange", 150},          {"WingsLook", 50},
        {"WingsAbility", 80},          {"StatsResetDiamond", 30},     {"SubQuestGoldDoubleDiamond", 10},
        {"BalanceGoldOnce", 80},       {"BalancePowerPointsDay", 10}, {"BalancePowerPointsDiamond", 30},
        {"ExtendPeriodShopOne", 100},  {"ExtendPeriodShopTwo", 200},  {"ExtendPeriodShopThree", 350},
        {"NodeWarAgainDiamond", 30},   {"RefillBoostCount", 5},       {"RefillBoostDiamond", 50},
        {"NodeWarRepeatBoost", 3},
    };
    std::vector<GlobalConstantIntTableData> rows;
    for (const auto& [id, value] : values) rows.push_back({id, value});
    tables.globalConstantIntTable = rows;
}

void AddWorld(TableSet& tables) {
    // The chapters are alike, with 10 stages and 6 in chaos, except that chapter 6 alone has a
    // chest, with 700 gold and 40 diamonds.
    tables.chapterTable = Rows<ChapterTableData>(0, 9, [](int chapter) {
        return ChapterTableData{.chapter = chapter,
                                .maxStage = 10,
                                .maxChaosStage = 6,
                                .revertDropId = "Revert",
                                .noneRevertDropId = "Revert",
                                .purifyGold = 500,
                                .chestGold = chapter == 6 ? 700 : 0,
                                .chestDiamond = chapter == 6 ? 40 : 0};
    });
    // Each chapter gets a row for stage 1 only, and it names the Monster drop from Drops.
    tables.stageTable = Rows<StageTableData>(0, 9, [](int chapter) {
        return StageTableData{.chapter = chapter, .stage = 1, .defaultNormalDropId = "Monster"};
    });
    tables.nodeWarTable = Rows<NodeWarTableData>(1, 20, [](int level) {
        return NodeWarTableData{
            .level = level, .firstRewardDiamond = 20, .firstRewardGold = 300, .repeatRewardGold = 250};
    });
    tables.dropTable = Drops();
}

void AddCharacters(TableSet& tables) {
    // The order matters, because the loop further down reaches into the finished list by index.
    // Actor1039 is the only one of grade 2 and the one that the random plays count as a legend.
    const std::pair<const char*, int> grades[] = {{"Actor0201", 0}, {"Actor1002", 1}, {"Actor2103", 1},
                                                  {"Actor0104", 0}, {"Actor1005", 0}, {"Actor1039", 2}};
    std::vector<ActorTableData> actors;
    for (const auto& [id, grade] : grades)
        actors.push_back({.actorId = id, .grade = grade, .charGachaWeight = 10, .trainingMin = 60, .trainingMax = 140});
    // The number serves as index and as chapter: Actor1002 at index 1 joins at chapter 1,
    // Actor2103 at index 2 joins at chapter 2.
    for (const int chapter : {1, 2}) actors[std::size_t(chapter)].joinsAtChapter = chapter;
    // This one and the next are added after the loop, so they get neither its grade nor its gacha
    // weight, and they join only at chapter 9.
    actors.push_back({.actorId = "Actor1017", .trainingMin = 60, .trainingMax = 140, .joinsAtChapter = 9});
    actors.push_back(
        {.actorId = "Actor1141", .trainingMin = 60, .trainingMax = 140, .joinsAtChapter = 9, .joinsAtStage = 4});
    tables.actorTable = actors;
    // Each level above 1 costs 8 points, so level 11 needs 80 in total; the rich account's
    // Actor2103 has 79 at level 10 and is one short. The limit break uses whole division and is
    // held at 0 for low levels: level 12 gives 0, level 13 gives 1 and level 20 gives 4.
    tables.powerLevelTable = Rows<PowerLevelTableData>(1, 20, [](int level) {
        return PowerLevelTableData{.powerLevel = level,
                                   .requiredLimitBreak = std::max(0, (level - 11) / 2),
                                   .requiredLimitBreakDiamond0 = 60,
                                   .requiredLimitBreakDiamond1 = 80,
                                   .requiredLimitBreakDiamond2 = 120,
                                   .requiredPowerPoint = level > 1 ? 8 : 0,
                                   .requiredAccumulatedPowerPoint = 8 * (level - 1),
                                   .requiredGold = 100 * level};
    });
    tables.researchTable = Rows<ResearchTableData>(1, 5, [](int level) {
        return ResearchTableData{
            .level = level, .requiredAccumulatedPowerLevel = 3 * level, .requiredGold = 500, .rewardDiamond = 10};
    });
    tables.wingLookTable = Rows<WingLookTableData>(1, 3, [](int look) { return WingLookTableData{look, "", 1}; });
    // Twelve rows are spread over four looks with three steps each: 0 becomes look 0 step 1, 7
    // becomes look 2 step 2, and 11 becomes look 3 step 3.
    tables.wingPowerTable = Rows<WingPowerTableData>(0, 11, [](int i) { return WingPowerTableData{i / 3, i % 3 + 1}; });
    // The types are texts from 1 to 8. The first two needs and rewards, 2 for 180 and 4 for 300,
    // are those the random plays use for even and odd quests.
    tables.subQuestTable = Rows<SubQuestTableData>(1, 8, [](int type) {
        return SubQuestTableData{.type = std::to_string(type), .needCount = {2, 4, 6}, .rewardGold = {180, 300, 450}};
    });
}

void AddEquipment(TableSet& tables) {
    std::vector<EquipTableData> items;
    // The item's name is made of slot and grade: slot 1 with grade 4 is Equip14, slot 7 with grade
    // 3 is Equip73, and slot 0 gives Equip0 to Equip4. Slot 7 alone has option type 1, the others
    // have 0. Main values lie between 10 and 20, so 20.01 is already out of range.
    for (int slot : {0, 1, 7})
        for (int grade = 0; grade <= 4; ++grade)
            items.push_back({.equipId = "Equip" + std::to_string(slot * 10 + grade),
                             .equipType = slot,
                             .grade = grade,
                             .innerGrade = grade,
                             .optionType = slot == 7,
                             .min = 10,
                             .max = 20,
                             .equipGachaWeight = 1});
    tables.equipTable = items;
    // The enhancing prices rise by 10 with the grade in the field's name and are the same in each
    // row: 50 for grade 1, 70 for grade 3. Reconstruction points follow the row's own grade, so
    // grade 3 is worth 800.
    tables.innerGradeTable = Rows<InnerGradeTableData>(0, 4, [](int grade) {
        return InnerGradeTableData{.innerGrade = grade,
                                   .innerGradeZeroEnhanceGold = 40,
                                   .innerGradeOneEnhanceGold = 50,
                                   .innerGradeTwoEnhanceGold = 60,
                                   .innerGradeThreeEnhanceGold = 70,
                                   .innerGradeFourEnhanceGold = 80,
                                   .amplifyMainMin = 1.05f,
                                   .amplifyMainMax = 1.1f,
                                   .amplifyMainGold = 400,
                                   .amplifyRandomGold = 300,
                                   .transmuteRandomGold = 500,
                                   .transferGold = 100,
                                   .reconstructPoint = 200 * (grade + 1),
                                   .sellGold = 15};
    });
    std::vector<TransferTableData> transfers;
    std::vector<OptionTableData> options;
    // Each grade gets six transfer rows, for levels 0 to 5, and six option rows, three kinds for
    // each of two types. That makes 30 of each, and no grade or type is without options to roll.
    for (int grade = 0; grade <= 4; ++grade) {
        for (int level = 0; level <= 5; ++level)
            transfers.push_back({.innerGrade = grade,
                                 .enhance = level,
                                 .transferRate = 0.8f,
                                 .sameSum = 10.f * level,
                                 .innerGradeZeroAmount = 10,
                                 .innerGradeOneAmount = 10,
                                 .innerGradeTwoAmount = 10,
                                 .innerGradeThreeAmount = 10,
                                 .innerGradeFourAmount = 10});
        for (int type : {0, 1})
            for (const char* kind : {"CriticalRate", "AttackAddRate", "MaxHp"})
                options.push_back({.optionType = type,
                                   .option = kind,
                                   .innerGrade = grade,
                                   .createWeight = 1,
                                   .min = 1,
                                   .max = 3,
                                   .amplifyMin = 0.1f,
                                   .amplifyMax = 0.5f});
    }
    tables.transferTable = transfers;
    tables.optionTable = options;
}

// Prices and amounts are the ones the random plays book in their model, for instance 30 diamonds
// for 1000 gold and 280 for the box of eight. package3 brings 3 equipment keys, and its drop
// Package holds three items to match.
void AddShop(TableSet& tables) {
    tables.shopGoldTable = std::vector<ShopGoldTableData>{
        {.goldPack = "1", .serverItemId = "gold1", .requiredDiamond = 30, .buyingGold = 1000}};
    tables.shopDiamondTable = std::vector<ShopDiamondTableData>{{.serverItemId = "diamonds1", .buyingGems = 100}};
    tables.shopBoxTable =
        std::vector<ShopBoxTableData>{{"CharacterBox", 120}, {"EquipmentBox1", 40}, {"EquipmentBox8", 280}};
    tables.shopLevelPackageTable = std::vector<ShopLevelPackageTableData>{
        {.level = 1, .serverItemId = "package1", .buyingGems = 80, .buyingEnergy = 10},
        {.level = 3, .serverItemId = "package3", .buyingGems = 90, .buyingEquipKey = 3, .equipKeyDrop = "Package"}};
    tables.shopDailyDiamondTable = std::vector<ShopDailyDiamondTableData>{
        {.serverItemId = "daily", .buyingGems = 50, .dailyCount = 14, .GemsDailyGems = 20}};
    tables.shopReturnScrollTable =
        std::vector<ShopReturnScrollTableData>{{.serverItemId = "scrolls", .buyingGold = 10, .buyingReturnScrolls = 3}};
}

// Lists in one entry are read side by side: the free gift's first code GO goes with 150, DI and EN
// with 10 each. Slots 0 to 3 are the ones the random plays buy from, with the same characters,
// items and prices. Slot 11 appears twice, once with own and once without, so sl alone does not
// identify an entry.
constexpr const char* kOffers = R"({
    "daShp": [
        {"sl": 0, "tp": "fp", "vl": "Actor0201", "cn": 12, "pt": "GO", "pr": 250},
        {"sl": 1, "tp": "upn", "cn": 12, "pt": "GO", "pr": 250},
        {"sl": 2, "tp": "fe", "vl": ["Equip1", "Equip2"], "cn": 1, "pt": "DI", "pr": 30},
        {"sl": 3, "tp": "fc", "vl": "Actor1005", "cn": 1, "pt": "DI", "pr": 100},
        {"sl": 5, "tp": "fl1", "vl": ["Actor0201", "Actor2103"], "cn": 1, "pt": "DI", "pr": 60},
        {"sl": 8, "tp": "bn", "vl": "", "cn": 1, "pt": "DI", "pr": 160},
        {"guest": 1, "sl": 7, "tp": "fl4", "vl": "Actor1005", "cn": 1, "pt": "GO", "pr": 900},
        {"own": 1, "sl": 9, "tp": "fp", "vl": "Actor0201", "cn": 12, "pt": "GO", "pr": 250},
        {"own": 1, "sl": 10, "tp": "upn", "cn": 12, "pt": "GO", "pr": 250},
        {"own": 1, "sl": 11, "tp": "upn", "cn": 12, "pt": "GO", "pr": 250},
        {"sl": 11, "tp": "fe", "vl": "Equip1", "cn": 1, "pt": "GO", "pr": 300}],
    "daFre": [{"cd": ["GO", "DI", "EN"], "cn": [150, 10, 10]}],
    "mail": [
        {"id": "ev", "tp": "cu", "vl": "DI", "cn": 15, "ti": 3, "cc": 0, "ci": ""},
        {"id": "tool", "day": 3, "open": 2, "tp": "be", "vl": "2", "cn": 1, "ti": 5, "cc": 2, "ci": ""}],
    "evntTp": [{"id": "na", "td": 2}, {"id": "no", "td": 1}, {"id": "co", "td": 1}],
    "evntRw": [
        {"id": "na", "da": 1, "tp1": "cu", "vl1": "GO", "cn1": 400, "tp2": "cu", "vl2": "XX", "cn2": 1},
        {"id": "na", "da": 2, "tp1": "be", "vl1": "1", "cn1": 2},
        {"id": "no", "da": 1, "tp1": "fe", "vl1": "Equip3", "cn1": 1},
        {"id": "co", "da": 1, "tp1": "cu", "vl1": "EN", "cn1": 20}]
})";

// Tests pick one of these by name, and their numbers sit close to limits on purpose of the cases:
// the rich Actor0201 has 300 points, so a gain of 10 must be reported as 310, and a balance of 50
// makes 51 too much. Worn items carry a level and loose ones do not, which is how the tests tell
// them apart.
constexpr const char* kAccounts = R"({
    "new": {
        "balances": {"EN": 30, "LE": 20},
        "statistics": {"highestPlayChapter": 0, "highestClearStage": 0, "nodClLv": 0},
        "userData": {"mainCharacterId": "Actor0201", "selectedChapter": 0, "seal": 0},
        "characters": {"Actor0201": {"pow": 1}}
    },
    "tired": {"balances": {"EN": 10}},
    "rich": {
        "balances": {"GO": 1000000, "DI": 100000, "EN": 1000, "LE": 30, "RE": 100},
        "statistics": {"highestPlayChapter": 8, "highestClearStage": 2, "nodClLv": 2},
        "userData": {"selectedChapter": 8, "seal": 6, "SHchaOpn": 1, "SHpur": 3},
        "readOnlyData": {"balancePp": 50, "nodCuLv": 2, "recon": 2000, "orCnt": 3},
        "characters": {
            "Actor0201": {"pow": 10, "pp": 300, "tr": 3, "trp": 5}, "Actor1002": {"pow": 5, "pp": 60, "trp": 6},
            "Actor2103": {"pow": 10, "pp": 79}},
        "items": [
            {"equipId": "Equip1", "count": 12, "options": 2}, {"equipId": "Equip1", "worn": true, "enhan": 3},
            {"equipId": "Equip14", "count": 3}, {"equipId": "Equip73", "worn": true, "enhan": 1}, {"equipId": "Equip73", "count": 6}]
    }
})";

}  // namespace

Rulebook SmallRules() {
    Rulebook rules;
    AddConstants(rules.tables);
    AddWorld(rules.tables);
    AddCharacters(rules.tables);
    AddEquipment(rules.tables);
    AddShop(rules.tables);
    std::vector<std::string> problems;
    rules.sums.Load("content/integrity.json", problems);
    rules.offers = Json::ParseOrNull(kOffers);
    rules.accounts = Json::ParseOrNull(kAccounts);
    // Comes last, when tables, offers and accounts are in place. EN is capped at 30, which the new
    // account already has; for LE, 21600 seconds are six hours.
    rules.Apply(Json::ParseOrNull(R"({"EN": {"max": 30}, "LE": {"max": 30, "seconds": 21600}})"));
    return rules;
}
