// A picture of every place as a fight shows it, with all heroes and a warning on its ground, and what it costs to draw:
// the way to judge whether everybody stands out. With METRES the hero has gone so far, alone. With CHAPTERS only
// theirs, with -17 that of chapter 17 in its fog; "7/" is every room of the seventh as a whole, "7/Barges7A" one.
//
//     build/release/place_sheet FOLDER [WIDTH HEIGHT [STAGE [METRES [CHAPTER...]]]]
#include <cctype>
#include <cstdio>

#include "album.h"
#include "data/stage_rows.h"
#include "engine/content/load.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/scene/screen.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/nodewar/flats_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

constexpr const char* kHeroes[] = {"Dorrie", "Hubb", "Linnet", "Marrit", "Osk",  "Pell", "Teasel", "Vane",
                                   "Juno",   "Tove", "Mab",    "Eira",   "Corm", "Holm", "Nan",    "Otti"};

/// All of them in three rows before the one who walks, and a warning half run down.
std::vector<Ref<SceneObject>> LineUp() {
    std::vector<Ref<SceneObject>> result;
    const Vec3 middle = BattleInstanceManager::instance().playerActor->transform().position();
    for (int i = 0; const char* hero : kHeroes) {
        const Vec3 place(float(i % 5) * 1.25f - 2.5f, 0, 1.8f + 1.7f * float(i / 5));
        result.push_back(Instantiate(LoadNow(std::string("models/") + hero), middle + place, AngleAxis(180, kUp)));
        ++i;
    }
    result.push_back(Instantiate(LoadNow("AreaWarning"), middle + Vec3(1.6f, 0.05f, -1.7f), kNoRotation));
    result.back()->transform.SetLocalScale(Vec3(1.4f));
    result.back()->Get<SoftShape>()->progress = 0.5f;
    return result;
}

/// One map for each ground of a place, also of those that only fog leads to.
std::vector<std::string> RoomsOf(int chapter) {
    std::vector<std::string> result, grounds;
    const std::string place = "Plane" + std::to_string(chapter);
    for (const MapTableData& map : TableDataManager::instance().mapTable.dataArray) {
        const bool here = map.plane.starts_with(place) && !std::isdigit(map.plane.c_str()[place.size()]);
        if (!here || std::ranges::find(grounds, map.ground) != grounds.end()) continue;
        grounds.push_back(map.ground);
        result.push_back(map.mapId);
    }
    return result;
}

/// From so far that all of it is seen.
void DrawRoom(TestScene& scene, Album& album, const std::string& map) {
    const std::vector<Ref<MonsterActor>> former = BattleInstanceManager::instance().GetLiveMonsterList();
    for (const Ref<MonsterActor>& foe : former) foe->object().SetActive(false);
    VisitMap(scene, map, 1);
    const float before = CustomFollowCamera::instance().closer;
    CustomFollowCamera::instance().closer = -0.75f;
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.EnableAI(false);  // whoever beats somebody there chooses a skill, over the picture
    hero.transform().SetPosition(Vec3(0, 0, -3));
    scene.Frames(60);
    album.Keep(map);
    album.painter().Paint();
    CustomFollowCamera::instance().closer = before;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("place_sheet FOLDER [WIDTH HEIGHT [STAGE [METRES [CHAPTER...]]]]"), 1;
    const auto number = [&](int i, int otherwise) { return count > i ? std::stoi(arguments[i]) : otherwise; };
    const int width = number(2, 540), height = number(3, 960), at = number(4, 1), way = number(5, 0);
    Album album(arguments[1], {width, height});

    const auto draw = [&](TestScene& scene, const std::string& name) {
        PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
        hero.transform().SetPosition(hero.transform().position() + Vec3(0, 0, float(way)));
        scene.Frames(110);
        album.painter().Paint();
        const double cost = album.CostOfPicture();
        const std::vector<Ref<SceneObject>> guests = way ? std::vector<Ref<SceneObject>>() : LineUp();
        scene.Frames(3);
        album.Keep(name);
        album.painter().Paint();
        for (const Ref<SceneObject>& guest : guests) Destroy(guest);
        std::printf("%-8s %5.1f ms\n", name.c_str(), cost);
    };
    TestScene scene("fog");
    Screen::SetSizeWithoutWindow({width, height});
    if (count > 6) {
        EnterRun(scene);
        for (int i = 6; i < count; ++i) {
            const std::string what = arguments[i];
            if (const std::size_t slash = what.find('/'); slash != std::string::npos) {
                OpenChapter(scene, number(i, 1), false);
                const std::string map = what.substr(slash + 1);
                for (const std::string& room : map.empty() ? RoomsOf(number(i, 1)) : std::vector{map})
                    DrawRoom(scene, album, room);
                continue;
            }
            OpenChapter(scene, std::abs(number(i, 1)), number(i, 1) < 0);
            VisitStage(scene, at);
            draw(scene, std::string("place") + arguments[i]);
        }
        return 0;
    }
    FlatsPlayer flats(scene);
    if (flats.Enter() && flats.ChooseLevel(true)) draw(scene, "flats");
    scene.KillAndStartAgain();
    EnterRun(scene);
    for (int place = 1; place <= 16; ++place) {
        const bool fog = place > 9;  // from chapter 4 on there is fog, in the last one nothing else
        const int chapter = fog ? place - 6 : place;
        OpenChapter(scene, chapter, fog);
        VisitStage(scene, at);
        draw(scene, (fog ? "fog" : "place") + std::to_string(chapter));
    }
    return 0;
}
