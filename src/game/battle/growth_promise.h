#pragma once
#include <initializer_list>
#include <set>
#include <string>

#include "engine/core/instances.h"
#include "game/battle/foe_ahead.h"

/// What whoever buys strength is promised, and what he reads where he feels it: the best of what is true, and nothing
/// that he has been told lately. "2 hits, not 3" at each level would say that nothing changes.
class GrowthPromise final : public ProcessInstance<GrowthPromise> {
public:
    enum eKind { None, Look, OneHit, Boss, FewerHits, Stand, StandBeforeBoss };  ///< the best one first
    struct Words {
        eKind kind = None;
        std::string text;
        std::string who = {};  ///< of the small ones falls sooner, or on the spot at once

        bool SpeaksOfHp() const { return kind == Stand || kind == StandBeforeBoss; }
    };

    /// Before the walk; no words where nothing new is true.
    Words Choose(const FoeAhead::Hero& before, const FoeAhead::Hero& after) const;
    /// Before he stands where that walk begins: nobody knows yet who waits on it, but for the bosses.
    Words ChooseFromAfar(const FoeAhead::Hero& before, const FoeAhead::Hero& after) const;
    /// In the room where he stands.
    Words ChooseOnTheSpot(const FoeAhead::Hero& before, const FoeAhead::Hero& after, const StageTableData& lamp) const;
    /// Whoever took several hits of the former one falls in one: true each time, as it is about somebody else.
    static Words TellReturning(const FoeAhead::Hero& before, const FoeAhead::Hero& after, const StageTableData& lamp);
    /// He has bought it for that.
    void Remember(eKind kind) { _promised = kind == None ? _promised : kind; }
    /// And whoever falls sooner is somebody else the next time. No sentence comes twice in an evening.
    void Remember(const Words& words);
    /// He has read it there.
    void RememberOnTheSpot(eKind kind) { _felt = kind; }

private:
    static Words Tell(eKind kind, const FoeAhead::Hero& before, const FoeAhead::Hero& after);
    Words ChooseOf(std::initializer_list<eKind> kinds, const FoeAhead::Hero& before, const FoeAhead::Hero& after) const;

    bool IsNews(eKind kind) const { return kind != _promised && kind != _felt; }

    eKind _promised = None, _felt = None;  // the last time
    std::set<std::string> _told;           // this evening: of whom, and all sentences
};
