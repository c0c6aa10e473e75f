#pragma once
#include <optional>
#include <string>
#include <tuple>
#include <vector>

class Columns;

/// An effect that can lie on an actor.
struct AffectorValueTableData {
    std::string id;
    int affectorId = 0;
    std::string skillLevel2AffectorLevel;

    auto Key() const { return std::tie(id); }
    void Describe(Columns& columns);
};

/// The parameters of an effect at one level. What they mean depends on its type.
struct AffectorValueLevelTableData {
    std::string idForVlookup;
    std::string affectorValueId;
    int level = 0;
    std::vector<std::string> conditionValueId;
    float fValue1 = 0;
    float fValue2 = 0;
    float fValue3 = 0;
    float fValue4 = 0;
    int iValue1 = 0;
    int iValue2 = 0;
    int iValue3 = 0;
    std::string sValue1;
    std::string sValue2;
    std::string sValue3;
    /// A row that is built in code has none, which is not the empty text of a cell: only the latter can be critical.
    std::optional<std::string> sValue4;

    auto Key() const { return std::tie(affectorValueId, level); }
    void Describe(Columns& columns);
};

/// Effects that lie on an actor together, as long as it is in this state.
struct ActorStateTableData {
    std::string actorStateId;
    std::vector<std::string> continuousAffectorValueId;

    auto Key() const { return std::tie(actorStateId); }
    void Describe(Columns& columns);
};

/// A condition that gates an effect.
struct ConditionValueTableData {
    std::string id;
    int conditionId = 0;
    int compareType = 0;
    std::string value;

    auto Key() const { return std::tie(id); }
    void Describe(Columns& columns);
};

/// What the n-th pierced, bounced or repeated hit still does. The common rows stand before those of a character.
struct DamageRateTableData {
    std::string id;
    int number = 0;
    std::vector<float> rate;
    std::string overrideActorId;

    void Describe(Columns& columns);
};
