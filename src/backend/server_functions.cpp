/*
 * Makes the default answers of server functions and holds the table that finds a function by name.
 */
#include "backend/server_functions.h"

Json ServerFunction::Answer(bool refused) const {
    const char* flag = refused ? "1" : "0";
    // Without members the flag itself is the whole answer; otherwise it goes into retErr, beside
    // the empty members.
    if (!json) return flag;
    Json answer = Json::Object({{"retErr", flag}});
    for (const char* member : members) answer[member] = "";
    return answer;
}

const ServerFunctions& AllServerFunctions() {
    // Built on the first call and shared afterwards. The keys are views, so the names must outlive
    // the table, as string literals do.
    static const ServerFunctions s_functions = [] {
        ServerFunctions functions;
        AddRunFunctions(functions);
        AddChaosFunctions(functions);
        AddNodeWarFunctions(functions);
        AddBoxFunctions(functions);
        AddShopFunctions(functions);
        AddAccountFunctions(functions);
        AddCharacterFunctions(functions);
        AddEquipmentFunctions(functions);
        AddQuestFunctions(functions);
        AddMailFunctions(functions);
        AddEventFunctions(functions);
        return functions;
    }();
    return s_functions;
}
