#pragma once
#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "engine/core/instances.h"

class Actor;

/// What the player was hurt by: a blow on the ground under him, a shot, something that he touched, ground that goes on
/// hurting, or a trap.
enum class eHurtBy { Ground, Shot, Touch, Lasting, Trap, Amount };

/// Remembers it: who has fallen is told what felled him, and who is struck twice by the same, how to avoid it.
class HurtCauses final : public SceneService<HurtCauses> {
public:
    /// `attacker` is none when he has fallen himself meanwhile; `monsterId` still tells who he was. `attackState` is
    /// what he was doing.
    void Add(eHurtBy cause, Actor* attacker, const std::string& monsterId, int attackState = 0);
    /// Small and strong ones, those that a boss has called, that hide or that are known from earlier roads are named
    /// like all others of their kind.
    static std::string KindOf(std::string_view monsterId);
    /// Two mistakes at that attack of his; 0: at any of them.
    bool HasRepeated(const std::string& monsterId, int attackState = 0) const;
    /// What helps against that attack of a boss.
    void LearnAnswer(const std::string& monsterId, int attackState, const std::string& textId);
    eHurtBy last() const { return _last; }
    /// Not by a boss; also when he has fallen since.
    bool isBySmallFoe() const { return _bySmallFoe; }
    const Ref<Actor>& lastAttacker() const { return _lastAttacker; }
    /// What would have helped against it.
    std::string AnswerToLast() const;
    /// "Spitreed got you. Step aside from shots."; empty as long as nothing has hurt him.
    std::string TellLast() const;

private:
    eHurtBy _last = eHurtBy::Amount;
    bool _bySmallFoe = false;
    std::string _lastKind;
    std::string _lastId;
    int _lastAttackState = 0;
    Ref<Actor> _lastAttacker;
    struct Mistakes {
        int count = 0;
        double last = 0;  // second
    };
    std::map<std::string, std::map<int, Mistakes>> _mistakes;     // by monster and attack
    std::map<std::pair<std::string, int>, std::string> _answers;  // the same
};
