#pragma once
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/instances.h"

class Actor;

/// What the player was hurt by: a blow on the ground under him, a shot, something that he touched, ground that goes on
/// hurting, or a trap.
enum class eHurtBy { Ground, Shot, Touch, Lasting, Trap, Amount };

/// Remembers it: who has fallen is told which blow it was, and whom a boss has struck, how to avoid that.
class HurtCauses final : public SceneService<HurtCauses> {
public:
    /// `attacker` is none when he has fallen himself meanwhile; `monsterId` still tells who he was. `attackState` is
    /// what he was doing, `share` what it took of the health of somebody unhurt, `answerId` what helps against just
    /// that.
    void Add(eHurtBy cause, Actor* attacker, const std::string& monsterId, int attackState = 0, float share = 1,
             const std::string& answerId = "");
    /// Small and strong ones, those that a boss has called, that hide or that are known from earlier roads are named
    /// like all others of their kind.
    static std::string KindOf(std::string_view monsterId);
    /// That one, or another of his kind, with that attack; 0: with any.
    bool HasHurtSince(double time, const std::string& monsterId, int attackState = 0) const;
    /// What helps against that attack of a boss.
    void LearnAnswer(const std::string& monsterId, int attackState, const std::string& textId);
    eHurtBy last() const { return _hurts.empty() ? eHurtBy::Amount : _hurts.back().cause; }
    /// What the last attacker was doing.
    int lastAttack() const { return _hurts.empty() ? 0 : _hurts.back().attackState; }
    eHurtBy worst() const { return Worst().cause; }
    /// Not by a boss; also when he has fallen since.
    bool isBySmallFoe() const { return Worst().bySmallFoe; }
    const Ref<Actor>& worstAttacker() const { return Worst().attacker; }
    /// What would have helped against it.
    std::string AnswerToWorst() const;
    /// The same where it helps against nothing else; empty if any shot or blow is dodged like that.
    std::string OwnAnswerToWorst() const;
    /// "The Spitreed won this time." Where nobody has struck him, what would have helped; empty as long as nothing has
    /// hurt him.
    std::string TellWinner() const;

private:
    struct Hurt {
        eHurtBy cause = eHurtBy::Amount;
        std::string id;  // who he was
        int attackState = 0;
        bool bySmallFoe = false;
        Ref<Actor> attacker;
        float share = 0;  // that the last one took
        float taken = 0;  // of his health by all of them; what is long ago counts less
        double last = 0;
        std::string answerId;
    };
    /// The last blow, and when that was a scratch, what took most of his health in the end.
    const Hurt& Worst() const;

    std::vector<Hurt> _hurts;  // the last one ends it
    double _lastTime = 0;
    std::map<std::pair<std::string, int>, std::string> _answers;  // by monster and attack
};
