/*
 * Checks that the content addresses named in the game's source and tables exist in the installed
 * content. One collector searches the .cpp files with a regular expression, the other reads
 * columns of the loaded tables. Both fill sets, so a name used in many places is looked up once.
 * The paths are relative, so the test has to run from the folder that holds src and content.
 */
#include <filesystem>
#include <regex>
#include <set>

#include "data/file.h"
#include "data/tables.h"
#include "engine/content/content.h"
#include "engine/core/engine_testing.h"

namespace {

std::string Read(const std::string& file) {
    std::string text;
    ReadFile(file, text);
    return text;
}

/// Every address that the source asks for with one of the loading operations.
void CollectFromSource(std::set<std::string>& templates) {
    // Finds only a literal of word characters right after the bracket: Load("Abc") gives Abc,
    // while a name with a slash or one passed in a variable is not matched. Nothing marks the
    // start of the word, so a longer function name with one of these endings matches too.
    const std::regex asked(R"re((?:ShowCanvasAsync|GetAddressableGameObject|LoadNow|Load|Begin|PlayBgm)\("(\w+)")re");
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src/game")) {
        const std::string file = entry.path().string();
        // The search covers the whole path, so a folder with _test in its name is left out as
        // well.
        if (entry.path().extension() != ".cpp" || file.find("_test") != std::string::npos) continue;
        const std::string text = Read(file);
        for (std::sregex_iterator match(text.begin(), text.end(), asked), end; match != end; ++match)
            templates.insert((*match)[1]);
    }
}

void CollectFromTables(const TableSet& tables, std::set<std::string>& templates, std::set<std::string>& sprites) {
    for (const ActorTableData& row : tables.actorTable.dataArray) {
        templates.insert({row.prefabAddress, row.battltMusicOverriding});
        sprites.insert(row.portraitAddress);
    }
    for (const EquipTableData& row : tables.equipTable.dataArray) {
        templates.insert(row.prefabAddress);
        sprites.insert(row.shotAddress);
        if (!row.joinsIcon.empty()) sprites.insert(row.joinsIcon);
    }
    for (const LevelPackTableData& row : tables.levelPackTable.dataArray) {
        // One row holds a list of addresses here, so the whole range goes in.
        templates.insert(row.effectAddress.begin(), row.effectAddress.end());
        sprites.insert(row.iconAddress);
    }
    for (const StageTableData& row : tables.stageTable.dataArray)
        templates.insert(row.environmentSetting.begin(), row.environmentSetting.end());
    for (const MapTableData& row : tables.mapTable.dataArray)
        templates.insert({row.plane, row.ground, row.wall, row.spawnFlag, row.portalFlag});
    for (const NodeWarTableData& row : tables.nodeWarTable.dataArray) {
        templates.insert(row.environmentSetting.begin(), row.environmentSetting.end());
        templates.insert(row.addPlane.begin(), row.addPlane.end());
    }
    for (const ChapterTableData& row : tables.chapterTable.dataArray) templates.insert(row.chapterMusic);
    // The id of a monster is itself the address of its template.
    for (const MonsterTableData& row : tables.monsterTable.dataArray) templates.insert(row.monsterId);
    for (const WingLookTableData& row : tables.wingLookTable.dataArray) templates.insert(row.prefabAddress);
    // Looked up as a sprite, whatever the column is called.
    for (const ShopLevelPackageTableData& row : tables.shopLevelPackageTable.dataArray) sprites.insert(row.imagePrefab);
    for (const ChapterTrapTableData& row : tables.chapterTrapTable.dataArray) templates.insert(row.trapAddress);
}

}  // namespace

TEST(Addresses, AllThatCodeAndTablesNameAreThere) {
    TestEngine engine;
    // Has to be open before HasTemplates and the catalog are asked below.
    Content::Open({Content::FindInstalled(), {}, {}});
    std::vector<std::string> problems;
    const TableSet tables = LoadTables("content/tables", problems);
    std::set<std::string> templates, sprites;
    CollectFromSource(templates);
    CollectFromTables(tables, templates, sprites);

    const auto need = [&](const std::string& address, bool isThere) {
        // An empty table cell lands in the sets as an empty string and is passed over here.
        // ADD_FAILURE doesn't stop the test, so one run names everything that is absent.
        if (!address.empty() && !isThere) ADD_FAILURE() << "there is no " << address;
    };
    for (const std::string& address : templates) need(address, Content::HasTemplates(address));
    // A sprite called Abc needs the catalog entry sprites/Abc.json.
    for (const std::string& sprite : sprites)
        need(sprite, Content::catalog().FindFile("sprites/" + sprite + ".json") != nullptr);
}
