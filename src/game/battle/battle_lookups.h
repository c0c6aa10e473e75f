/*
 * Keeps the answers of earlier collider and text lookups, one map for each kind. Parsed values are
 * handed out by reference, so their entries must not be erased while callers may hold them.
 */
#pragma once
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/ref.h"

class AffectorProcessor;
class HitObject;
class Team;

/// What BattleInstanceManager has looked up and parsed before.
struct BattleLookups {
    std::unordered_map<int, Ref<AffectorProcessor>> affectorProcessorByCollider;  // by instance id
    std::unordered_map<int, Ref<Team>> teamByCollider;
    std::unordered_map<int, Ref<HitObject>> hitObjectByCollider;

    std::unordered_map<std::string, std::vector<std::string>> stringLists;
    std::unordered_map<std::string, std::vector<float>> damageRatioLists;
    std::unordered_map<std::string, std::map<int, int>> affectorLevelsBySkillLevel;
};
