#pragma once
#include <string>
#include <vector>

#include "data/row_key.h"

class Columns;

/// A skill of an actor. What an overriding flag names is taken from the skill's row of level 1.
struct SkillTableData {
    std::string id;
    std::string actorId;
    int skillType = 0;  ///< 1 active, 2 passive, 3 without animation
    std::string icon;
    float cooltime = 0;  ///< seconds
    std::vector<std::string> tableAffectorValueId;
    std::string nameId;
    std::string descriptionId;
    bool useCooltimeOverriding = false;
    bool useMecanimNameOverriding = false;
    bool useTableAffectorValueIdOverriding = false;
    bool useNameIdOverriding = false;
    bool useDescriptionIdOverriding = false;

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};

/// A skill at one level.
struct SkillLevelTableData {
    std::string skillId;
    int level = 0;
    float cooltime = 0;
    std::string mecanimName;  ///< path of the animator state
    std::vector<std::string> tableAffectorValueId;
    std::string nameId;
    std::string descriptionId;
    std::vector<std::string> parameter;

    RowKey Key() const { return {skillId, level}; }
    void Describe(Columns& columns);
};

/// A perk that is offered when the level of a run rises.
struct LevelPackTableData {
    std::string levelPackId;
    std::string iconAddress;
    std::string kind;        ///< what it changes: Strike, Stand, Friend, Guard, Flight (by itself), Number or Health
    bool exclusive = false;  ///< belongs to one character and is never offered
    bool noHit = false;      ///< also offered after a clear without a hit
    bool colored = false;    ///< shown as a special one
    float dropWeight = 0;    ///< in the offer; 0 is never offered
    std::vector<std::string> affectorValueId;
    std::string nameId;
    std::string descriptionId;
    int max = 0;                                ///< times in one run; -1 for no limit
    bool useAffectorValueIdOverriding = false;  ///< the effects stand in the level rows
    std::vector<std::string> effectAddress;     ///< templates that must be loaded
    int openChapter = 0;                        ///< offered from this chapter on
    std::vector<std::string> uselessFor;        ///< characters who strike so anyway, and packs with which all do
    std::vector<std::string> goesWith;          ///< others that it helps, or that help it: named by one of the two
    int strength = 0;                 ///< 1 to 3: how much sooner foes fall, or how much it does of what else it is for
    std::vector<std::string> leftBy;  ///< bosses: nobody else gives it

    RowKey Key() const { return {levelPackId}; }
    void Describe(Columns& columns);
};

/// A perk taken `level` times: the whole effect, not what the last time added.
struct LevelPackLevelTableData {
    std::string levelPackId;
    int level = 0;
    std::vector<std::string> affectorValueId;
    std::vector<std::string> parameter;  ///< for the placeholders of the description

    RowKey Key() const { return {levelPackId, level}; }
    void Describe(Columns& columns);
};
