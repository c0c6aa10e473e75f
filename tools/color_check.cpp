// How far heroes stand out by their colours alone, before anybody moves: how red each of them is, whom of the others he
// is most like, which bosses, and on the roads where many walk with him, which ground and which small foes. Foes who
// are red are named as well.
//
//     build/release/color_check
//
// 100% are the same colours in the same parts, from 60% on one has to look for somebody.
#include <cstdio>

#include "data/actor_rows.h"
#include "game/account/contents_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/palette_testing.h"
#include "game/test_scene_testing.h"

namespace {

void PrintMostAlike(const Palette& hero, const std::map<std::string, Palette>& others, std::size_t count) {
    std::vector<std::pair<float, std::string>> alike;
    for (const auto& [name, other] : others)
        if (&other != &hero) alike.emplace_back(hero.LikenessTo(other), name);
    std::ranges::sort(alike, std::greater());
    alike.resize(std::min(count, alike.size()));
    for (const auto& [how, name] : alike) std::printf("  %s %.0f%%", name.c_str(), 100. * double(how));
}

}  // namespace

int main() {
    TestScene scene("new");
    const auto& actors = TableDataManager::instance().actorTable.dataArray;
    std::map<std::string, Palette> heroes;
    for (const ActorTableData& hero : actors) heroes[hero.actorId] = Palette::Of(hero.prefabAddress);
    const std::map<std::string, Palette> bosses = Bosses();
    for (const ActorTableData& hero : actors) {
        const Palette& colors = heroes[hero.actorId];
        std::printf("%s %s, red %.0f%%, like", hero.actorId.c_str(), GetString(hero.nameId).c_str(),
                    100. * double(colors.ShareOf(kDangerRed)));
        PrintMostAlike(colors, heroes, 3);
        std::printf("\n    bosses:");
        PrintMostAlike(colors, bosses, 4);
        for (const int chapter : RoadsOfMany(hero)) {
            std::printf("\n    road %d:", chapter);
            PrintMostAlike(colors, FoesOfRoad(chapter), 4);
            PrintMostAlike(colors, GroundsOfRoad(chapter), 1);
        }
        std::puts("");
    }
    for (int chapter = 0; ContentsManager::HasClearRoad(chapter); ++chapter)
        for (const auto& [name, foe] : FoesOfRoad(chapter))
            if (const float red = foe.ShareOf(kDangerRed); red >= 0.04f)
                std::printf("road %d: %s is red, %.0f%%\n", chapter, name.c_str(), 100. * double(red));
}
