#pragma once
#include <string>
#include <vector>

#include "game/account/account_testing.h"
#include "game/account/lobby_drop_info.h"
#include "game/basics/table_data_manager.h"

/// A player who does random things, each the way the game's screens do them: they look up prices, roll, and apply what
/// the requests leave to them. Now and then a reply gets lost.
class RandomClient : public AccountTest {
public:
    RandomClient() : AccountTest({.testStore = true}) {}

    struct Play {
        const char* name;
        bool (*play)(RandomClient& client);  ///< false when it is not possible now
    };
    /// Does something and answers what.
    std::string Step();

    bool PaysGold(int price) { return wallet().gold >= price; }
    bool PaysDia(int price) { return wallet().dia >= price; }
    int Constant(const char* id) { return tables().GetGlobalConstantInt(id); }
    TableDataManager& tables() { return TableDataManager::instance(); }

    int Roll(int least, int most) { return Random::global().Between(least, most); }
    bool Chance(int percent) { return Roll(1, 100) <= percent; }
    template <class Element>
    const Element& Pick(const std::vector<Element>& all) {
        return all[std::size_t(Roll(0, int(all.size()) - 1))];
    }
    /// Now the clocks of device and back end may show different days.
    bool IsMidnight() const;
    CharacterDataPtr AnyHero() { return Pick(player().listCharacterData); }
    std::vector<EquipDataPtr> AllItems();
    EquipDataPtr AnyItem();
    /// Items that may be spent on that one, or sold when there is none.
    std::vector<EquipDataPtr> Materials(int most, const std::function<bool(const EquipData& item)>& fits);
    std::string AnyEquipId(int highestGrade);
    /// What a box could hold: some power points, sometimes a character.
    LobbyDropInfo RollBox(const char* dropId);

    int restarts = 0;

private:
    void AnswerQuestions();
};

std::vector<RandomClient::Play> RunPlays();
std::vector<RandomClient::Play> HeroPlays();
std::vector<RandomClient::Play> ItemPlays();
std::vector<RandomClient::Play> LobbyPlays();
