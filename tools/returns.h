/*
 * Prints one line per return, naming what has grown in the account since the last look. Print sets
 * the old snapshot aside, lets Look take a new one from PlayerData and TimeSpaceData, and compares
 * the two. Calling Look once before the first Print gives it a starting point; otherwise
 * everything already owned is reported as new.
 */
#pragma once
#include <cstdio>
#include <map>
#include <string>

#include "data/equip_rows.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/ui_string.h"

/// What is new each time somebody comes home: who has joined, what he struck or bought, and how a box has helped. No
/// two returns in a row should read the same.
class Returns {
public:
    void Print(int run) {
        const PlayerData& player = PlayerData::instance();
        // Exchanging leaves this object empty, so heroes or tools no longer in the account do not
        // linger in the new snapshot.
        const Returns before = std::exchange(*this, Returns());
        Look();
        std::printf("return %2d ", run);
        if (_chapter > before._chapter) std::printf("  chapter %d", _chapter);
        for (const auto& [id, hero] : _heroes) {
            const std::string name = CharacterData::GetLowNameByActorId(id);
            // Mastery is looked at only if steps have risen: steps 4 to 5 with mastery 1 to 2
            // prints "gains a Mastery", with mastery still 1 "a step to Mastery".
            const auto old = before._heroes.find(id);
            if (old == before._heroes.end())
                std::printf("  + %s", name.c_str());
            else if (hero.steps > old->second.steps)
                std::printf("  %s %s", name.c_str(),
                            hero.mastery > old->second.mastery ? "gains a Mastery" : "a step to Mastery");
        }
        // Tools are told apart by uniqueId, so a second one of the same name is reported too.
        for (const auto& [one, name] : _fineTools)
            if (!before._fineTools.contains(one)) std::printf("  Epic %s", name.c_str());
        if (_boxes > before._boxes) std::printf("  (%d boxes)", _boxes - before._boxes);
        if (_chests > before._chests) std::printf("  chest");
        if (_pages > before._pages) std::printf("  %d pages", _pages - before._pages);
        const std::string& leader = player.mainCharacterId;
        // Both levels belong to the present leader, even if another led before; one who has just
        // joined has no old level and is skipped. The leader must be in listCharacterData, or at()
        // throws.
        if (before._heroes.contains(leader))
            std::printf("  %s level %d > %d", CharacterData::GetLowNameByActorId(leader).c_str(),
                        before._heroes.at(leader).level, _heroes.at(leader).level);
        std::puts("");
    }

    // Adds and overwrites but removes nothing; Print empties the maps beforehand.
    void Look() {
        const PlayerData& player = PlayerData::instance();
        for (const CharacterDataPtr& hero : player.listCharacterData)
            _heroes[hero->actorId] = {hero->powerLevel, hero->transcendPoint, hero->transcendLevel};
        for (int kind = 0; kind < TimeSpaceData::Amount; ++kind)
            for (const EquipDataPtr& tool : TimeSpaceData::instance().GetEquipListByType(kind))
                if (tool->cachedEquipTableData()->grade >= 3)
                    _fineTools[tool->uniqueId] = GetString(tool->cachedEquipTableData()->nameId);
        _chapter = player.highestPlayChapter, _pages = player.researchLevel;
        _boxes = player.characterBoxOpenCount, _chests = player.originOpenCount;
    }

private:
    struct Hero {
        // Look fills these by position, so their order must match its list of values.
        int level, steps, mastery;
    };
    std::map<std::string, Hero> _heroes;
    std::map<std::string, std::string> _fineTools;  // names of single ones
    int _chapter = 0, _pages = 0, _boxes = 0, _chests = 0;
};
