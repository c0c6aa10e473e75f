/*
 * Names the kinds of condition and comparison that table rows refer to by number, and offers the
 * test of a whole row as well as the bare comparison.
 */
#pragma once
#include <string>

class Actor;
class AffectorProcessor;
struct HitParameter;

/// Tests the conditions that gate affectors and animator choices.
struct Condition {
    // Rows store these numbers, so a new kind belongs at the end: inserting one shifts the meaning
    // of those after it.
    enum eConditionType {
        AttackerHpRatio = 1,
        DefenderHpRatio,
        AttackerActorState,
        DefenderActorState,
        AttackerAffectorValueId,
        DefenderAffectorValueId,
        DefenderPowerSource,
        AttackerUltimateSkillGaugeRatio,
        AttackerUniqueGaugeRatio,
        DistanceOnFire,
    };
    enum eCompareType { Equal = 1, NotEqual, Little, Greater, LittleOrEqual, GreaterOrEqual };

    static bool CheckCondition(const std::string& conditionValueId, const HitParameter& hitParameter,
                               const AffectorProcessor* defenderAffectorProcessor, const Actor* defenderActor);
    static bool CompareValue(eCompareType compareType, float baseValue, float value);
};
