#pragma once
#include "data/actor_status.h"

struct EquipTableData;
struct OptionTableData;

/// The rolls that make an item: its main value, how many options it has, and each of them.
class RandomOption {
public:
    static constexpr int RandomOptionCountMax = 3;
    enum eRandomCalculateType { Uniform, Curve, Exponential, Linear, Distribution };

    /// `leftRight` 1 turns the distribution round.
    static float GetRandomRange(float min, float max, int randType, float f1, int leftRight);
    /// Four decimals, never rounded up.
    static float GetTruncate(float value);
    static float GetRandomEquipMainOption(const EquipTableData& equipTableData);
    static float GetRandomEquipSubOption(const OptionTableData& optionTableData);
    static int GetRandomOptionCount(int innerGrade);
    static int GetTransmuteRemainCount(int innerGrade);
    /// Leaves both alone when the tables have no such option.
    static void GenerateRandomOption(int optionType, int innerGrade, eActorStatus& status, float& value,
                                     eActorStatus exceptType = eActorStatus::ExAmount);
};
