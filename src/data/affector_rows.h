#pragma once
#include <optional>
#include <string>
#include <vector>

#include "data/row_key.h"

class Columns;

/// An effect that can lie on an actor.
struct AffectorValueTableData {
    std::string id;
    int affectorId = 0;                    ///< type of the effect
    std::string skillLevel2AffectorLevel;  ///< "1:1,3:2" maps skill levels; empty when they are the same

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};

/// The parameters of an effect at one level. What they mean depends on its type.
struct AffectorValueLevelTableData {
    std::string idForVlookup;  ///< for spreadsheets; the program does not read it
    std::string affectorValueId;
    int level = 0;
    std::vector<std::string> conditionValueId;  ///< all must hold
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

    RowKey Key() const { return {affectorValueId, level}; }
    void Describe(Columns& columns);
};

/// Effects that lie on an actor together, as long as it is in this state.
struct ActorStateTableData {
    std::string actorStateId;
    std::vector<std::string> continuousAffectorValueId;

    RowKey Key() const { return {actorStateId}; }
    void Describe(Columns& columns);
};

/// A condition that gates an effect.
struct ConditionValueTableData {
    std::string id;
    int conditionId = 0;  ///< what is measured
    int compareType = 0;  ///< 1 =, 2 !=, 3 <, 4 >, 5 <=, 6 >=
    std::string value;

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};

/// What the n-th pierced, bounced or repeated hit still does. The common rows stand before those of a character.
struct DamageRateTableData {
    std::string id;               ///< kind of shot upgrade
    int number = 0;               ///< how many of them the attacker has
    std::vector<float> rate;      ///< by hit; the last one counts for all later hits
    std::string overrideActorId;  ///< empty for a common row

    void Describe(Columns& columns);
};
