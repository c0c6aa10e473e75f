/*
 * Answers which component a collider belongs to and what a table text means, keeping the results
 * in BattleLookups so that the parent search or the parsing runs once for each key. Colliders are
 * keyed by instance id, texts by their full wording. Texts are split by ForEachPiece, cleaned and
 * read by the small helpers, and stored by Cached. Names, constants and table rows are passed
 * straight on to their own managers and not kept here.
 */
#include "game/battle/battle_lookups.h"

#include <charconv>

#include "engine/animation/animator_hash.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/shader_property.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/team.h"

namespace {

/// The answer is kept, also that there is none: components are not added to actors later.
template <class T>
T* FindOwner(std::unordered_map<int, Ref<T>>& known, const Collider* collider) {
    if (!collider) return nullptr;
    // One lookup both finds and reserves the entry. A new entry starts as null and stays so if no
    // parent has a T, which is how a miss is remembered.
    const auto [found, isNew] = known.try_emplace(collider->instanceId());
    if (isNew) found->second = collider->object().GetInParents<T>();
    return found->second.Get();
}

// Visits one piece more than there are separators, empty ones included: "a,,b" gives "a", "" and
// "b", and "a," gives "a" and "".
template <class Visit>
void ForEachPiece(std::string_view text, char separator, Visit visit) {
    for (std::size_t start = 0; start <= text.size();) {
        // Without a further separator find gives npos, which is cut to the text's size. The last
        // piece then ends there, and start becomes size + 1, which ends the loop.
        const std::size_t end = std::min(text.find(separator, start), text.size());
        visit(text.substr(start, end - start));
        start = end + 1;
    }
}

// Removes spaces inside the piece too, so "a b" becomes "ab"; tabs stay.
std::string WithoutBlanks(std::string_view text) {
    std::string result(text);
    std::erase(result, ' ');
    return result;
}

// Spaces go first because from_chars does not skip them. Reading stops at the first character that
// does not fit, so "12x" gives 12. When nothing can be read or the value is out of range, the
// result is false and number keeps its value.
template <class Number>
bool ReadNumber(std::string_view text, Number& number) {
    const std::string digits = WithoutBlanks(text);
    return std::from_chars(digits.data(), digits.data() + digits.size(), number).ec == std::errc();
}

/// Parses at the first call with a text. The answer stays where it is as long as the scene lives.
template <class Result, class Parse>
const Result& Cached(std::unordered_map<std::string, Result>& known, const std::string& text, Parse parse) {
    // References to values of an unordered_map survive rehashing, so answers given out earlier
    // stay valid as others are added. Erasing an entry would break them.
    const auto [found, isNew] = known.try_emplace(text);
    if (isNew) parse(found->second);
    return found->second;
}

}  // namespace

BattleInstanceManager::BattleInstanceManager() : _lookups(std::make_unique<BattleLookups>()) {}
// Stands where BattleLookups is a complete type, which the unique_ptr needs to delete it.
BattleInstanceManager::~BattleInstanceManager() = default;

AffectorProcessor* BattleInstanceManager::GetAffectorProcessorFromCollider(const Collider* collider) {
    // Walls are turned away before the lookup and so leave no entry. A _wallColliderLayer of 0
    // switches this check off; otherwise everything on layer 0 would be refused.
    if (collider && collider->object().layer == _wallColliderLayer && _wallColliderLayer != 0) return nullptr;
    return FindOwner(_lookups->affectorProcessorByCollider, collider);
}

Team* BattleInstanceManager::GetTeamFromCollider(const Collider* collider) {
    return FindOwner(_lookups->teamByCollider, collider);
}

Transform* BattleInstanceManager::GetTransformFromCollider(const Collider* collider) {
    return collider ? &collider->transform() : nullptr;
}

// Only reads the map: it neither searches the parents nor stores a miss, so a collider gets an
// answer as soon as its hit object is entered.
HitObject* BattleInstanceManager::GetHitObjectFromCollider(const Collider* collider) {
    if (!collider) return nullptr;
    const auto found = _lookups->hitObjectByCollider.find(collider->instanceId());
    return found == _lookups->hitObjectByCollider.end() ? nullptr : found->second.Get();
}

const std::vector<std::string>& BattleInstanceManager::GetCachedString2StringList(const std::string& text) {
    return Cached(_lookups->stringLists, text, [&](std::vector<std::string>& list) {
        ForEachPiece(text, ',', [&](std::string_view piece) { list.push_back(WithoutBlanks(piece)); });
    });
}

// Unreadable pieces are left out and later numbers move up: in "0.5,x,0.25" the 0.25 ends at index
// 1.
const std::vector<float>& BattleInstanceManager::GetCachedMultiHitDamageRatioList(const std::string& text) {
    return Cached(_lookups->damageRatioLists, text, [&](std::vector<float>& list) {
        ForEachPiece(text, ',', [&](std::string_view piece) {
            float number = 0;
            if (ReadNumber(piece, number)) list.push_back(number);
        });
    });
}

const std::map<int, int>& BattleInstanceManager::GetCachedSkillLevel2AffectorLevelData(const std::string& text) {
    return Cached(_lookups->affectorLevelsBySkillLevel, text, [&](std::map<int, int>& levels) {
        ForEachPiece(text, ',', [&](std::string_view pair) {
            const std::size_t colon = pair.find(':');
            int skillLevel = 0, affectorLevel = 0;
            // find and rfind agree only if there is exactly one colon, so "1:2:3" is dropped
            // whole.
            if (colon != pair.npos && pair.rfind(':') == colon && ReadNumber(pair.substr(0, colon), skillLevel) &&
                ReadNumber(pair.substr(colon + 1), affectorLevel))
                levels.try_emplace(skillLevel, affectorLevel);
        });
    });
}

int BattleInstanceManager::GetActionNameHash(const std::string& actionName) {
    return AnimatorHash(actionName);
}

int BattleInstanceManager::GetShaderPropertyId(const std::string& propertyName) {
    return ShaderPropertyId(propertyName);
}

int BattleInstanceManager::GetCachedGlobalConstantInt(const std::string& id) {
    return TableDataManager::instance().GetGlobalConstantInt(id);
}

float BattleInstanceManager::GetCachedGlobalConstantFloat(const std::string& id) {
    return TableDataManager::instance().GetGlobalConstantFloat(id);
}

const std::string& BattleInstanceManager::GetCachedGlobalConstantString(const std::string& id) {
    return TableDataManager::instance().GetGlobalConstantString(id);
}

const StageTableData* BattleInstanceManager::GetCachedStageTableData(int chapter, int stage, bool chaos) {
    return TableDataManager::instance().FindStageTableData(chapter, stage, chaos);
}

const MapTableData* BattleInstanceManager::GetCachedMapTableData(const std::string& mapId) {
    return TableDataManager::instance().FindMapTableData(mapId);
}
