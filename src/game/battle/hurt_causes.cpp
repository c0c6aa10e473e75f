#include "game/battle/hurt_causes.h"

#include <algorithm>
#include <array>

#include "engine/core/game_time.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/monster_actor.h"

std::string HurtCauses::KindOf(std::string_view id) {
    for (const std::string_view form : {"Small", "Rushing", "Big", "Called", "Dim", "Dozing", "Bursting", "Known"})
        if (id.starts_with(form)) id.remove_prefix(form.size());
    return std::string(id);
}

void HurtCauses::Add(eHurtBy cause, Actor* attacker, const std::string& monsterId, int attackState) {
    _last = cause;
    _lastAttacker = attacker;
    const auto* monster = attacker && attacker->IsMonsterActor() ? static_cast<const MonsterActor*>(attacker) : nullptr;
    const std::string& id = monster ? monster->actorId : monsterId;
    _bySmallFoe = monster ? !monster->bossMonster : !monsterId.empty();
    _lastKind = KindOf(id);
    _lastId = id;
    _lastAttackState = attackState;
    if (id.empty() || attackState == 0) return;
    constexpr double kSameMistake = 3;  // seconds: a volley, or ground that burns on
    Mistakes& mistakes = _mistakes[id][attackState];
    if (mistakes.count == 0 || Time::now() - mistakes.last > kSameMistake) ++mistakes.count;
    mistakes.last = Time::now();
}

bool HurtCauses::HasRepeated(const std::string& monsterId, int attackState) const {
    const auto known = _mistakes.find(monsterId);
    return known != _mistakes.end() && std::ranges::any_of(known->second, [=](const auto& entry) {
               return entry.second.count >= 2 && (attackState == 0 || attackState == entry.first);
           });
}

void HurtCauses::LearnAnswer(const std::string& monsterId, int attackState, const std::string& textId) {
    _answers[{monsterId, attackState}] = textId;
}

std::string HurtCauses::AnswerToLast() const {
    constexpr std::array kTexts{"GameUI_FelledGround", "GameUI_FelledShot", "GameUI_FelledTouch",
                                "GameUI_FelledLasting", "GameUI_FelledLasting"};
    if (_last == eHurtBy::Amount) return "";
    const auto learnt = _answers.find({_lastId, _lastAttackState});
    const std::string own = learnt != _answers.end() ? learnt->second : "MonsterAnswer_" + _lastKind;
    return GetString(UIString::instance().HasString(own) ? own : kTexts[std::size_t(_last)]);
}

std::string HurtCauses::TellLast() const {
    const std::string answer = AnswerToLast();
    if (answer.empty()) return "";
    return _lastKind.empty() ? answer : GetString("GameUI_FelledBy", GetString("MonsterName_" + _lastKind), answer);
}
