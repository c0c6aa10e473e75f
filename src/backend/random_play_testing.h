#pragma once
#include <functional>
#include <random>
#include <string>
#include <vector>

#include "backend/backend_testing.h"
#include "backend/model_player_testing.h"

/// Plays with random legal calls, the way a client sends them, and keeps the model along. Some replies get lost: then
/// the same call comes again where a client repeats it. Now and then a tampered copy of a call comes first.
class RandomPlay : public PlayerSession {
public:
    RandomPlay() : PlayerSession({.testStore = true}) {}

    void Start(const std::string& account, unsigned seed);
    /// Does something that is possible now, and says what.
    std::string Step();

    int Roll(int least, int most) { return std::uniform_int_distribution(least, most)(_random); }
    bool Chance(int percent) { return Roll(1, 100) <= percent; }
    template <class Element>
    Element& Pick(std::vector<Element>& all) {
        return all[static_cast<std::size_t>(Roll(0, static_cast<int>(all.size()) - 1))];
    }

    /// The answer of an accepted call; null when it was carried out and the answer got lost.
    Json Send(const std::string& function, const Json& arguments = {});
    Json SendPlain(const std::string& path, const Json& request);
    /// Takes a price out of the model, when there is enough.
    bool Pay(const char* code, int price);

    /// So many rolled items; `kinds` are ids to choose from.
    Json RollItems(int count, std::vector<std::string> kinds);
    std::string SumOf(const Json& list) const { return list.empty() ? "" : sums.Of(list.Dump()); }
    /// Puts granted items into the model. `answer` may be null.
    void Receive(const Json& list, const Json& answer);
    /// As strong as the best hero or as his chapter asks, and ready for more levels.
    void Join(const std::string& actorId, const std::string& id);

    ModelPlayer model;
    std::string runKey;     ///< as the device has saved it
    std::string pulledRun;  ///< in which a line was used
    bool running = false;
    std::string nodeKey;
    std::string nodeEntered;

private:
    Json Tampered(const Json& value);
    bool TryTampered(const std::string& path, const Json& request, BackendAnswer& answer);
    Json Deliver(const std::string& name, const std::string& path, const Json& request, bool repeats);

    std::mt19937 _random;
};

struct NamedPlay {
    const char* name;
    bool (*play)(RandomPlay& play);  ///< false when it is not possible now
};
/// How much the quest of that place asks for.
int NeedOfQuest(int index);
std::vector<NamedPlay> RunPlays();
std::vector<NamedPlay> ShopPlays();
std::vector<NamedPlay> CharacterPlays();
std::vector<NamedPlay> EquipmentPlays();
