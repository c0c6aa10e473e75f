// All heroes as a fight shows them, with these tools on their hooks: the way to judge whether a new one is seen, and
// whether everybody is still known from behind by what his level gives him.
//
//     build/release/wear_sheet FOLDER LEVEL [TOOL+TOOL...]...    for example: wear_sheet sheet 12 Equip0301+Equip2401
#include <cstdio>

#include "album.h"
#include "data/actor_rows.h"
#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/render/scene/screen.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/visit_testing.h"

namespace {

constexpr glm::ivec2 kSize{960, 960};

/// In rows before the one who walks, as they go on, and one by one turned to the camera.
void LineUp(TestScene& scene, int level) {
    constexpr int kInRow = 6;
    std::vector<PlayerActor*> heroes;
    const Vec3 middle = BattleInstanceManager::instance().playerActor->transform().position();
    for (int i = 0; const ActorTableData& hero : TableDataManager::instance().actorTable.dataArray) {
        const int row = i / kInRow;
        const Vec3 place(float(i % kInRow) * 1.6f - 4, 0, 2.2f * float(row) - 1.5f);
        PlayerData& player = PlayerData::instance();
        if (!player.ContainsActor(hero.actorId)) player.AddNewCharacter(hero.actorId, "", 1, false);
        player.GetCharacterData(hero.actorId)->powerLevel = level;
        heroes.push_back(
            Instantiate(LoadNow(hero.prefabAddress), middle + place, AngleAxis(i % 3 == 2 ? 160.f : 0, kUp))
                ->Get<PlayerActor>());
        ++i;
    }
    scene.Frames(2);  // from then on they could strike
    for (PlayerActor* hero : heroes) hero->EnableAI(false);
}

/// "Equip0301+Equip2401"
void Wear(std::string tools) {
    TimeSpaceData& loft = TimeSpaceData::instance();
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) loft.Try(slot, nullptr);
    for (std::size_t end; !tools.empty(); tools.erase(0, end + (end < tools.size()))) {
        end = std::min(tools.find('+'), tools.size());
        const auto tool = std::make_shared<EquipData>();
        tool->equipId = tools.substr(0, end);
        const EquipTableData* row = TableDataManager::instance().FindEquipTableData(tool->equipId);
        if (!row) continue;
        tool->mainStatusValue = row->max;
        loft.Try(row->equipType, tool);
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) return std::puts("wear_sheet FOLDER LEVEL [TOOL+TOOL...]..."), 1;
    Album album(arguments[1], kSize);
    TestScene scene("new");
    Screen::SetSizeWithoutWindow(kSize);
    EnterRun(scene);
    OpenChapter(scene, 6, false);
    VisitStage(scene, 1);
    LineUp(scene, std::stoi(arguments[2]));
    for (int i = 3; i < count; ++i) {
        Wear(arguments[i]);
        scene.Frames(40);
        album.painter().Paint();
        album.Keep(std::to_string(i - 2) + " " + arguments[i]);
        album.painter().Paint();
    }
}
