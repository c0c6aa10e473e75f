/*
 * Keeps settings apart for each account by adding the account's id to the name. Reads and writes
 * alike go through KeyOf, which first moves over a number stored under the bare name.
 */
#include "game/account/own_records.h"

#include "engine/core/settings.h"
#include "game/account/play_fab_api_manager.h"

namespace {

std::string KeyOf(const std::string& name) {
    std::string key = name + '_' + PlayFabApiManager::instance().playFabId;
    if (Settings::Has(name)) {  // from a version that kept one for all accounts
        // The first account to ask takes the shared number over its own; the delete keeps it from
        // the others.
        Settings::Set(key, Settings::GetInt(name));
        Settings::Delete(name);
    }
    return key;
}

}  // namespace

int OwnRecords::Get(const std::string& name, int otherwise) {
    return Settings::GetInt(KeyOf(name), otherwise);
}

void OwnRecords::Set(const std::string& name, int value) {
    Settings::Set(KeyOf(name), value);
}

std::string OwnRecords::GetText(const std::string& name) {
    return Settings::GetText(KeyOf(name));
}

void OwnRecords::SetText(const std::string& name, const std::string& text) {
    Settings::Set(KeyOf(name), text);
}
