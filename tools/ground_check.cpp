// How far each foe stands out from each ground on which he waits, in its light and at the size that players see:
// who is hard to find where, who has the colour of his floor, and who is small. With a picture of each.
//
//     build/release/ground_check FOLDER [CHAPTER...]
//
// Somebody who stands out 1 time is one more speck in the floor, from 2 on he is found at a glance. All of
// him together has the colour of the floor at 0, and another one from 0.5 on.
#include <algorithm>
#include <cstdio>
#include <map>
#include <set>

#include "album.h"
#include "data/stage_rows.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/scene/screen.h"
#include "game/account/contents_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/sight_testing.h"
#include "game/run/visit_testing.h"

namespace {

constexpr glm::ivec2 kSize(540, 960);
constexpr float kFound = 2, kOtherColor = 0.5f, kSmall = 0.004f;

struct Ground {
    std::string map;  // one that has it
    std::set<std::string> folk;
};

std::map<std::string, Ground> GroundsOf(int chapter) {
    std::map<std::string, Ground> result;
    const std::string place = "Plane" + std::to_string(chapter);
    for (const MapTableData& map : TableDataManager::instance().mapTable.dataArray) {
        if (!map.plane.starts_with(place) || std::isdigit(map.plane.c_str()[place.size()]) || map.folk.empty())
            continue;
        Ground& ground = result[map.ground];
        ground.map = map.mapId;
        ground.folk.insert(map.folk.begin(), map.folk.end());
    }
    return result;
}

/// Those whom everybody meets there, without fog.
std::vector<const MapTableData*> BossesOf(int chapter) {
    std::vector<const MapTableData*> result;
    const TableDataManager& tables = TableDataManager::instance();
    for (const StageTableData& stage : tables.stageTable.dataArray) {
        const MapTableData* map = tables.FindMapTableData(stage.firstFixedMap);
        if (stage.chapter == chapter && !stage.chaos && map && !map->bossName.empty()) result.push_back(map);
    }
    return result;
}

struct Finding {
    Appearance looks;
    int chapter;
    std::string foe, ground;
};

/// Where the first ones of that room wait, who are there but not to be seen, so that no others come. The hero stands
/// before them and does nothing.
std::vector<Vec3> EmptyRoom(TestScene& scene, const std::string& map) {
    constexpr float kBefore = 4.5f;
    constexpr std::size_t kMost = 3;
    constexpr Vec3 kAhead[] = {{-1.8f, 0, 0}, {1.5f, 0, 1.5f}, {-0.5f, 0, 3}};
    VisitMap(scene, map, 1);
    auto& battle = BattleInstanceManager::instance();
    battle.playerActor->EnableAI(false);
    std::vector<Vec3> places;
    const std::vector<Ref<MonsterActor>> waiting = battle.GetLiveMonsterList();
    for (const Ref<MonsterActor>& one : waiting) {
        places.push_back(one->transform().position());
        one->object().SetActive(false);
    }
    const Vec3 hero = battle.playerActor->transform().position();
    if (places.empty())
        for (const Vec3& place : kAhead) places.push_back(hero + place + Vec3(0, 0, kBefore));
    std::ranges::sort(places, {}, [&](const Vec3& place) { return Length(place - hero); });
    places.resize(std::min(places.size(), kMost));
    battle.playerActor->transform().SetPosition(places[0] - Vec3(0, 0, kBefore));
    scene.Frames(60);
    return places;
}

/// In the shade into which places and foes step back in a crowd.
Appearance Look(TestScene& scene, Album& album, const std::string& foe, const std::vector<Vec3>& places,
                const std::string& name) {
    std::vector<Ref<SceneObject>> all;
    all.reserve(places.size());
    for (const Vec3& place : places) all.push_back(Instantiate(LoadNow(foe), place, AngleAxis(180, kUp)));
    scene.Frames(2);
    Environment::quiet = 1;
    const auto isOneOfThem = [&](const Renderer& renderer) {
        const auto* foe = IsAnyFoe(renderer) ? renderer.object().GetInParents<MonsterActor>() : nullptr;
        return foe && std::ranges::find(all, &foe->object()) != all.end();
    };
    const Appearance looks = MeasureAppearance(album.painter(), isOneOfThem, int(all.size()));
    album.Keep(name);
    album.painter().Paint();
    for (const Ref<SceneObject>& one : all) {
        BattleInstanceManager::instance().OnDieMonster(*one->Get<MonsterActor>());
        Destroy(one);
    }
    scene.Frames(1);
    return looks;
}

Appearance LookAtBoss(TestScene& scene, Album& album, const MapTableData& map) {
    constexpr float kBefore = 5;
    VisitMap(scene, map.mapId, 1);
    auto& battle = BattleInstanceManager::instance();
    battle.playerActor->EnableAI(false);
    for (const Ref<MonsterActor>& foe : battle.GetLiveMonsterList())
        if (foe->bossMonster)
            battle.playerActor->transform().SetPosition(foe->transform().position() - Vec3(0, 0, kBefore));
    scene.Frames(60);
    const auto isBoss = [](const Renderer& renderer) {
        return IsAnyFoe(renderer) && renderer.object().GetInParents<MonsterActor>()->bossMonster;
    };
    const Appearance looks = MeasureAppearance(album.painter(), isBoss, 1);
    album.Keep(map.mapId);
    album.painter().Paint();
    const std::vector<Ref<MonsterActor>> all = battle.GetLiveMonsterList();
    for (const Ref<MonsterActor>& one : all) {  // or they come along to the next room
        battle.OnDieMonster(*one);
        Destroy(Ref(one->object()));
    }
    scene.Frames(1);
    return looks;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("ground_check FOLDER [CHAPTER...]"), 1;
    Album album(arguments[1], kSize);
    TestScene scene("fog");
    Screen::SetSizeWithoutWindow(kSize);
    EnterRun(scene);
    std::vector<int> chapters;
    for (int i = 2; i < count; ++i) chapters.push_back(std::stoi(arguments[i]));
    for (int chapter = 1; count == 2 && ContentsManager::HasClearRoad(chapter); ++chapter) chapters.push_back(chapter);
    std::vector<Finding> findings;
    for (const int chapter : chapters) {
        OpenChapter(scene, chapter, false);
        for (const auto& [address, ground] : GroundsOf(chapter)) {
            const std::vector<Vec3> places = EmptyRoom(scene, ground.map);
            for (const std::string& foe : ground.folk)
                findings.push_back({Look(scene, album, foe, places, foe + "_" + address), chapter, foe, address});
        }
        for (const MapTableData* map : BossesOf(chapter))
            findings.push_back({LookAtBoss(scene, album, *map), chapter, map->bossName, map->ground});
    }
    std::erase_if(findings, [](const Finding& one) { return one.looks.prominence < 0; });
    if (findings.empty()) return 0;
    std::ranges::sort(findings, {}, [](const Finding& one) { return one.looks.prominence; });
    std::printf("%zu pairs, the middle one stands out %.2f times, the lowest tenth %.2f\n", findings.size(),
                double(findings[findings.size() / 2].looks.prominence),
                double(findings[findings.size() / 10].looks.prominence));
    for (const Finding& one : findings)
        if (one.looks.prominence < kFound)
            std::printf("%5.2f  road %d: %s on %s\n", double(one.looks.prominence), one.chapter, one.foe.c_str(),
                        one.ground.c_str());
    std::ranges::sort(findings, {}, [](const Finding& one) { return one.looks.color; });
    std::printf("of another colour: the middle one %.2f, the lowest tenth %.2f\n",
                double(findings[findings.size() / 2].looks.color), double(findings[findings.size() / 10].looks.color));
    for (const Finding& one : findings)
        if (one.looks.color < kOtherColor)
            std::printf("%5.2f  road %d: %s has the colour of %s\n", double(one.looks.color), one.chapter,
                        one.foe.c_str(), one.ground.c_str());
    std::map<std::string, float> sizes;  // where all of him is in the picture
    for (const Finding& one : findings) sizes[one.foe] = std::max(sizes[one.foe], one.looks.part);
    std::vector<std::pair<float, std::string>> small;
    for (const auto& [foe, size] : sizes)
        if (size < kSmall) small.emplace_back(size, foe);
    std::ranges::sort(small);
    for (const auto& [size, foe] : small) std::printf("%.2f%% of the picture: %s\n", 100 * double(size), foe.c_str());
    return 0;
}
