#pragma once
#include <string>
#include <vector>

#include "data/json.h"

/// Power points that a box gave to an owned character.
struct CharacterPpRequest {
    std::string ChrId;    ///< the character's id at the back end
    int pp = 0;           ///< what it has afterwards
    int add = 0;          ///< what the box added
    std::string actorId;  ///< stays on the device
};

/// A transcend point for an owned character that was drawn again.
struct CharacterTrpRequest {
    std::string ChrId;
    int trp = 0;  ///< what it has afterwards
    std::string actorId;
};

template <class Value>
Json ToJson(const std::vector<Value>& list) {
    return Json::Elements(list.begin(), list.end());
}
Json ToJson(const std::vector<CharacterPpRequest>& list);
Json ToJson(const std::vector<CharacterTrpRequest>& list);
