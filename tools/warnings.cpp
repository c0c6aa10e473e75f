// Says for each attack of each monster how one could have known of it: since when the ground was red or the shot in the
// air, how long it takes to see that and to walk out of it, and what it takes. The worst thirty; of monsters that are
// named, all.
//
//     build/release/warnings
//     build/release/warnings Bilgemop KelpBull
//     build/release/warnings MotherNet MotherNet MotherNet    (each time with other luck)
#include <algorithm>
#include <cstdio>
#include <map>

#include "game/basics/table_data_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/blow_watch_testing.h"

namespace {

constexpr float kSeconds = 60;
constexpr std::size_t kMost = 30;

std::vector<std::string> AllMonsters() {
    BattleScene scene;
    std::vector<std::string> monsters;
    for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray)
        monsters.push_back(row.monsterId);
    return monsters;
}

/// How many seconds are missing.
float Lack(const WatchedBlow& blow) {
    return blow.IsFair() ? blow.needed - blow.warned - 10 : blow.needed - blow.warned;
}

}  // namespace

int main(int count, char** arguments) {
    std::vector<std::string> monsters(arguments + 1, arguments + count);
    const bool isAll = monsters.empty();
    if (isAll) monsters = AllMonsters();
    struct Attack {
        WatchedBlow worst;
        int blows = 0, unfair = 0;
    };
    std::map<std::pair<std::string, std::string>, Attack> attacks;
    std::map<std::string, std::uint64_t> times;
    for (const std::string& monster : monsters) {
        for (const WatchedBlow& blow : WatchBlows(monster, kSeconds, ++times[monster])) {
            Attack& attack = attacks[{monster, blow.attack}];
            if (attack.blows++ == 0 || Lack(blow) > Lack(attack.worst)) attack.worst = blow;
            attack.unfair += !blow.IsFair();
        }
    }
    std::vector<Attack> sorted;
    for (const auto& [name, attack] : attacks)
        if (!isAll || attack.unfair > 0) sorted.push_back(attack);
    std::ranges::sort(sorted, std::greater(), [](const Attack& attack) { return Lack(attack.worst); });
    if (isAll) std::printf("%zu attacks, %zu come without enough warning\n", attacks.size(), sorted.size());
    if (isAll && sorted.size() > kMost) sorted.resize(kMost);
    for (const auto& [worst, blows, unfair] : sorted)
        std::printf("%-22s %-12s %3d of %3d  warned %4.2f s, needs %4.2f s, takes %2.0f %%, from %3.1f m\n",
                    worst.monster.c_str(), worst.attack.c_str(), unfair, blows, worst.warned, worst.needed,
                    100 * worst.taken, worst.distance);
}
