/*
 * Keeps what has hurt the player and turns it into the words he reads about it. Add fades the
 * older entries and merges equal ones, Worst picks the one to blame, and the methods that answer
 * look for words about just that one before they take general ones. Worst searches from the back
 * of _hurts, so the newest entry has to stay there.
 */
#include "game/battle/hurt_causes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/core/game_time.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/monster_actor.h"

std::string HurtCauses::KindOf(std::string_view id) {
    // Each form comes off at most once and in this order: "SmallRushingX" becomes "X", but
    // "RushingSmallX" keeps its "Small".
    for (const std::string_view form :
         {"Small", "Rushing", "Big", "Called", "Dim", "Dozing", "Bursting", "Known", "Beaten"})
        if (id.starts_with(form)) id.remove_prefix(form.size());
    return std::string(id);
}

void HurtCauses::Add(eHurtBy cause, Actor* attacker, const std::string& monsterId, int attackState, float share,
                     const std::string& answerId) {
    constexpr float kHalfForgotten = 8;  // seconds
    const auto* monster = attacker && attacker->IsMonsterActor() ? static_cast<const MonsterActor*>(attacker) : nullptr;
    const std::string& id = monster ? monster->actorId : monsterId;
    // The factor halves every 8 seconds since the last Add, so after 16 it is 0.25. All entries
    // fade alike, so they can be compared later without fading them again.
    const float left = std::exp2(float(std::exchange(_lastTime, Time::now()) - Time::now()) / kHalfForgotten);
    Hurt hurt{cause, id,          attackState, monster ? !monster->bossMonster : !monsterId.empty(), attacker, share,
              share, Time::now(), answerId};
    for (Hurt& other : _hurts) other.taken *= left;
    // One entry stays for each cause, id, attack and answer. The faded sum moves into the new one,
    // whose share remains that of the new blow alone.
    std::erase_if(_hurts, [&](const Hurt& other) {
        const bool isSame =
            other.cause == cause && other.id == id && other.attackState == attackState && other.answerId == answerId;
        if (isSame) hurt.taken += other.taken;
        return isSame;
    });
    _hurts.push_back(std::move(hurt));
}

/// Of equal ones the last.
const HurtCauses::Hurt& HurtCauses::Worst() const {
    static const Hurt kNone;
    constexpr float kScratch = 0.1f;
    constexpr double kJustNow = 3;
    // Counted back from the last hurt, not from now, so the choice stays the same however late
    // somebody asks.
    const auto blow = std::find_if(_hurts.rbegin(), _hurts.rend(), [&](const Hurt& hurt) {
        return hurt.share >= kScratch && hurt.last > _lastTime - kJustNow;
    });
    if (blow != _hurts.rend()) return *blow;
    const auto worst = std::ranges::max_element(_hurts.rbegin(), _hurts.rend(), {}, &Hurt::taken);
    return worst == _hurts.rend() ? kNone : *worst;
}

bool HurtCauses::HasHurtSince(double time, const std::string& monsterId, int attackState) const {
    return std::ranges::any_of(_hurts, [&, kind = KindOf(monsterId)](const Hurt& hurt) {
        return hurt.last > time && KindOf(hurt.id) == kind && (attackState == 0 || attackState == hurt.attackState);
    });
}

void HurtCauses::LearnAnswer(const std::string& monsterId, int attackState, const std::string& textId) {
    _answers[{monsterId, attackState}] = textId;
}

std::string HurtCauses::OwnAnswerToWorst() const {
    const Hurt& hurt = Worst();
    if (!hurt.answerId.empty()) return GetString(hurt.answerId);
    const auto learnt = _answers.find({hurt.id, hurt.attackState});
    // Learnt answers go by the exact id and attack, the general one by kind, so all forms of a
    // monster share it.
    const std::string own = learnt != _answers.end() ? learnt->second : "MonsterAnswer_" + KindOf(hurt.id);
    return UIString::instance().HasString(own) ? GetString(own) : "";
}

std::string HurtCauses::AnswerToWorst() const {
    constexpr std::array kTexts{"GameUI_FelledGround", "GameUI_FelledShot", "GameUI_FelledTouch",
                                "GameUI_FelledLasting", "GameUI_FelledLasting"};
    // Has to come first: Amount would index past the end of kTexts, which follows the order of
    // eHurtBy.
    if (worst() == eHurtBy::Amount) return "";
    const std::string own = OwnAnswerToWorst();
    return own.empty() ? GetString(kTexts[std::size_t(worst())]) : own;
}

std::string HurtCauses::TellWinner() const {
    const std::string kind = KindOf(Worst().id);
    if (kind.empty()) return AnswerToWorst();
    return GetString(Worst().bySmallFoe ? "GameUI_WonSmallFoe" : "GameUI_Won", GetString("MonsterName_" + kind));
}
