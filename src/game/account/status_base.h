#pragma once
#include <array>
#include <cmath>

#include "data/actor_status.h"

/// HP, SP and status values of an actor. A copy of it travels with every attack as the attacker's snapshot.
class StatusBase {
public:
    static constexpr int kPlayerAmount = int(eActorStatus::BaseAmount);
    static constexpr int kMonsterAmount = int(eActorStatus::MonsterStatusAmount);

    explicit StatusBase(int count = kPlayerAmount) : _count(count) {}

    float _hp = 0;
    float _sp = 0;

    int count() const { return _count; }
    /// 0 for every kind that this list does not hold.
    float Get(eActorStatus status) const { return int(status) < _count ? _values[std::size_t(status)] : 0; }
    void Set(eActorStatus status, float value) {
        if (int(status) < _count) _values[std::size_t(status)] = value;
    }
    void Add(eActorStatus status, float value) { Set(status, Get(status) + value); }
    void ClearValue() { _values.fill(0); }

    // A rating: the same step always means the same share more, however high the value stands. 85 points of attack or
    // 137 of HP double it. Tools are compared by it, and what several things add is summed in its points.
    static float GetDisplayAttack(float value) { return kAttackScore * std::log(value) + kAttackZero; }
    static float GetDisplayMaxHp(float value) { return kMaxHpScore * std::log(value) + kMaxHpZero; }
    /// What a value comes to with so many more points of attack.
    static float GrowAttack(float value, float points) { return value * std::exp(points / kAttackScore); }
    static float GrowMaxHp(float value, float points) { return value * std::exp(points / kMaxHpScore); }
    // The value that a rating stands for.
    static double AttackOf(double rating) { return std::exp((rating - kAttackZero) / kAttackScore); }
    static double MaxHpOf(double rating) { return std::exp((rating - kMaxHpZero) / kMaxHpScore); }
    /// As pages write it.
    static int Round(float score) { return int(std::lround(score)); }
    /// What is written before and this make what is written after.
    static int Gain(float scoreBefore, float scoreAfter) { return Round(scoreAfter) - Round(scoreBefore); }

    bool isPlayerBaseStatus() const { return _count == kPlayerAmount; }
    bool IsMonsterStatus() const { return _count == kMonsterAmount; }

private:
    static constexpr float kAttackScore = 123.31517f, kMaxHpScore = 197.30428f;
    static constexpr float kAttackZero = -282.94366f, kMaxHpZero = -766.85889f;  // of the value 1

    int _count;
    std::array<float, kPlayerAmount> _values{};
};

/// What a character begins with.
struct ActorStatusList final : StatusBase {};

/// Monsters have only the first kinds.
struct MonsterStatusList final : StatusBase {
    MonsterStatusList() : StatusBase(kMonsterAmount) {}
};

/// The status of one item, or of all that are equipped: every kind there is.
struct EquipStatusList {
    std::array<float, std::size_t(eActorStatus::ExAmount)> valueList{};

    float Get(eActorStatus status) const { return valueList[std::size_t(status)]; }
    void ClearValue() { valueList.fill(0); }
};
