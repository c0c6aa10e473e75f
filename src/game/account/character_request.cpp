/*
 * Turns lists of points for characters into JSON arrays for requests to the back end; the actorId
 * of an entry is left out of both.
 */
#include "game/account/character_request.h"

Json ToJson(const std::vector<CharacterPpRequest>& list) {
    Json json = Json::Array();
    for (const CharacterPpRequest& entry : list)
        json.Add(Json::Object({{"ChrId", entry.ChrId}, {"pp", entry.pp}, {"add", entry.add}}));
    return json;
}

Json ToJson(const std::vector<CharacterTrpRequest>& list) {
    Json json = Json::Array();
    for (const CharacterTrpRequest& entry : list) json.Add(Json::Object({{"ChrId", entry.ChrId}, {"trp", entry.trp}}));
    return json;
}
