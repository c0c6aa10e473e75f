// The stage behind the result of a walk, with each hero in turn, a tool of another kind on his back, and another boss
// behind him: nobody's face may be covered, nobody cut off.
//
//     build/release/result_sheet FOLDER [WIDTHxHEIGHT [won|lost [HERO]]]
#include <cstdio>
#include <set>

#include "album.h"
#include "data/actor_rows.h"
#include "data/equip_rows.h"
#include "data/json.h"
#include "data/stage_rows.h"
#include "engine/content/load.h"
#include "engine/render/scene/screen.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/result/result_stage.h"
#include "game/run/visit_testing.h"

namespace {

/// One map for each boss.
std::vector<const MapTableData*> FindBosses() {
    std::vector<const MapTableData*> maps;
    // Seeding the set with an empty name leaves out maps without a boss; of several maps with the
    // same bossName the first in the table stays.
    std::set<std::string> known{""};
    for (const MapTableData& map : TableDataManager::instance().mapTable.dataArray)
        if (known.insert(map.bossName).second) maps.push_back(&map);
    return maps;
}

/// The largest one of each shape.
std::vector<const EquipTableData*> FindTools() {
    constexpr int kEpic = 3;
    std::vector<const EquipTableData*> tools;
    std::set<std::string> known;
    // The first row of grade 3 or higher stands for its prefabAddress, and later rows with that
    // address are passed over. The result points into the table itself, so the table must outlive
    // it.
    for (const EquipTableData& row : TableDataManager::instance().equipTable.dataArray)
        if (row.grade >= kEpic && known.insert(row.prefabAddress).second) tools.push_back(&row);
    return tools;
}

// Every slot is emptied first, so that the tool of the previous picture does not stay on beside
// the new one. The tool is made up on the spot with the row's max as its main value, and equipType
// serves as the slot number.
void Wear(const EquipTableData& row) {
    TimeSpaceData& loft = TimeSpaceData::instance();
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) loft.Try(slot, nullptr);
    const auto tool = std::make_shared<EquipData>();
    tool->equipId = row.equipId;
    tool->mainStatusValue = row.max;
    loft.Try(row.equipType, tool);
}

}  // namespace

int main(int count, char** arguments) {
    glm::ivec2 size{540, 960};
    // Both numbers of the size must be read: "540x960" passes, "540" alone ends with the usage
    // line.
    if (count < 2 || (count > 2 && std::sscanf(arguments[2], "%dx%d", &size.x, &size.y) != 2))
        return std::puts("result_sheet FOLDER [WIDTHxHEIGHT [won|lost [HERO]]]"), 1;
    // Only the exact word "lost" gives the lost stage; anything else counts as won.
    const bool won = count < 4 || std::string(arguments[3]) != "lost";
    const std::string only = count > 4 ? arguments[4] : "";
    Album album(arguments[1], size);
    TestScene scene("new");
    Screen::SetSizeWithoutWindow(size);
    EnterRun(scene);
    OpenChapter(scene, 4, false);
    VisitStage(scene, 1);
    scene.Frames(90);  // until it has faded in
    StageManager& stage = StageManager::instance();
    stage.playStage = stage.GetCurrentMaxStage();
    // A lost walk is made by emptying his HP before the result canvas is refreshed and hurried on.
    if (!won) BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    BattleResultCanvas::instance().RefreshChapterInfo("");
    BattleResultCanvas::instance().OnClickHurry();
    scene.Frames(120);

    const auto& heroes = TableDataManager::instance().actorTable.dataArray;
    const std::vector<const MapTableData*> bosses = FindBosses();
    const std::vector<const EquipTableData*> tools = FindTools();
    // The longest list sets the number of pictures and the shorter ones start over: with 16
    // heroes, 20 bosses and 12 tools, picture 17 shows hero 1, boss 17 and tool 5. None of the
    // lists may be empty, as each size is a divisor. A hero named on the command line does not
    // shorten the loop.
    for (std::size_t i = 0; i < std::max({heroes.size(), bosses.size(), tools.size()}); ++i) {
        const std::string hero = only.empty() ? heroes[i % heroes.size()].actorId : only;
        const MapTableData& boss = *bosses[i % bosses.size()];
        const EquipTableData& tool = *tools[i % tools.size()];
        // The key must be the playStage set above, here mapped to the one map of this boss. Map
        // and tool are both in place before Show builds the stage.
        StageDataManager::instance().SetCachedMapData(
            Json::Object({{std::to_string(stage.playStage), boss.mapId}}).Dump());
        Wear(tool);
        ResultStage::Leave();
        stage.playChapter = int(i);
        ResultStage::Show(BattleResultCanvas::instance().resultStagePrefab, hero, won);
        if (won) ResultStage::Cheer();
        scene.Frames(won ? 220 : 60);  // he has taken the pose in which he stays
        album.painter().Paint();
        char name[160];
        // The leading number keeps the pictures in loop order when sorted by name, up to 99; a
        // name over 159 characters is cut.
        std::snprintf(name, sizeof name, "%02d %s %s %s", int(i), hero.c_str(), boss.bossName.c_str(),
                      tool.prefabAddress.c_str());
        album.Keep(name);
        album.painter().Paint();
    }
}
