#pragma once
#include <gtest/gtest.h>

#include <cstdint>
#include <string>

#include "backend/backend.h"
#include "backend/rulebook.h"

/// Small tables in which every kind of rule has its row.
Rulebook SmallRules();

/// A back end over the small tables with a clock that stands still, and a signed-in player.
class PlayerSession {
public:
    explicit PlayerSession(const Backend::Options& options = {});

    /// The result of a call that must succeed.
    Json Get(const std::string& path, const Json& request);
    /// What a server function answered, also when it refused.
    Json Ask(const std::string& function, const Json& arguments = {});
    /// Why a function refused; empty when it did not. Something that changed all the same is a failure.
    std::string Refusal(const std::string& function, const Json& arguments);
    bool Refuses(const std::string& function, const Json& arguments) { return !Refusal(function, arguments).empty(); }
    /// Everything that is stored of the player, as the next login would read it.
    Json State();
    Json Login(const std::string& deviceId = "device", bool create = true);

    /// Starts over as the prepared account, with the player signed in.
    void Play(const std::string& account);
    int Balance(const char* code);
    std::string UserData(const char* key);
    std::string ReadOnly(const char* key);
    int Statistic(const std::string& actorId, const char* name);
    std::string CharacterId(const std::string& actorId);

    std::string device = "device";
    std::int64_t now;
    Backend backend;
    IntegritySum sums;
};

class BackendTest : public testing::Test, public PlayerSession {};

/// A roll of an item that the small tables allow.
Json RolledItem(const std::string& equipId, int options = 0);
