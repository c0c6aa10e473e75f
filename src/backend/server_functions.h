#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/json.h"

class Call;

/// A function that the client calls by its name.
struct ServerFunction {
    void (*run)(Call& call);
    /// Members of the JSON answer, all texts that are empty when there is nothing to say. Without any, the answer is a
    /// plain text.
    std::vector<const char*> members;
    bool json = !members.empty();

    Json Answer(bool refused) const;
};

using ServerFunctions = std::unordered_map<std::string_view, ServerFunction>;

/// All of them. Each theme has its file and adds its own.
const ServerFunctions& AllServerFunctions();

void AddRunFunctions(ServerFunctions& functions);
void AddChaosFunctions(ServerFunctions& functions);
void AddNodeWarFunctions(ServerFunctions& functions);
void AddBoxFunctions(ServerFunctions& functions);
void AddShopFunctions(ServerFunctions& functions);
void AddAccountFunctions(ServerFunctions& functions);
void AddCharacterFunctions(ServerFunctions& functions);
void AddEquipmentFunctions(ServerFunctions& functions);
void AddQuestFunctions(ServerFunctions& functions);
void AddMailFunctions(ServerFunctions& functions);
void AddEventFunctions(ServerFunctions& functions);
