/*
 * Looks up a condition row by its id, measures what the row names on the attacker's hit data or on
 * the defender, and compares that with the row's value. The value's text is read as a number for
 * ratios and the power source, and as an id for actor states and affectors, where the compare type
 * plays no part. A missing row, attacker status or defender makes the condition fail, whatever
 * comparison was asked for.
 */
#include "game/battle/condition.h"

#include <cstdlib>

#include "engine/core/log.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"

bool Condition::CheckCondition(const std::string& conditionValueId, const HitParameter& hitParameter,
                               const AffectorProcessor* defenderAffectorProcessor, const Actor* defenderActor) {
    const TableDataManager& tables = TableDataManager::instance();
    const ConditionValueTableData* row = tables.FindConditionValueTableData(conditionValueId);
    if (!row) {
        Log::Error("Not Found ConditionValueId = {}", conditionValueId);
        return false;
    }
    // The measured value stands on the left: 40 of 100 hp against "0.5" with LittleOrEqual asks
    // 0.4 <= 0.5 and holds. Text that is no number is read as 0.
    const auto compare = [row](float measured) {
        return CompareValue(eCompareType(row->compareType), measured, std::strtof(row->value.c_str(), nullptr));
    };
    switch (row->conditionId) {
        case AttackerHpRatio:
            return hitParameter.statusBase &&
                   compare(hitParameter.statusBase->_hp / hitParameter.statusBase->Get(eActorStatus::MaxHp));
        case DefenderHpRatio:
            return defenderActor && compare(defenderActor->actorStatus->GetHPRatio());
        case DefenderActorState:
            return defenderAffectorProcessor && defenderAffectorProcessor->IsActorState(row->value);
        case DefenderAffectorValueId:
            return defenderAffectorProcessor && defenderAffectorProcessor->IsContinuousAffectorValueId(row->value);
        // An actor without a table row fails here even under NotEqual.
        case DefenderPowerSource: {
            const ActorTableData* actor = defenderActor ? tables.FindActorTableData(defenderActor->actorId) : nullptr;
            return actor && CompareValue(eCompareType(row->compareType), float(actor->powerSource),
                                         float(std::atoi(row->value.c_str())));
        }
        case DistanceOnFire:
            return compare(0);
        default:
            return false;  // what the attacker's side is in cannot be seen from here
    }
}

bool Condition::CompareValue(eCompareType compareType, float baseValue, float value) {
    switch (compareType) {
        case Equal:
            return baseValue == value;
        case NotEqual:
            return baseValue != value;
        case Little:
            return baseValue < value;
        case Greater:
            return baseValue > value;
        case LittleOrEqual:
            return baseValue <= value;
        case GreaterOrEqual:
            return baseValue >= value;
    }
    // Table numbers are cast to the enum unchecked, so one outside it, such as 7, ends here and
    // never holds.
    return false;
}
