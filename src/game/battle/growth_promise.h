#pragma once
#include <map>
#include <set>
#include <string>
#include <tuple>

#include "engine/core/instances.h"
#include "game/battle/foe_ahead.h"

class MonsterActor;

/// What whoever buys strength is promised, and what he reads where he feels it: the best of what is true, and nothing
/// that he has been told lately. "2 hits, not 3" at each level would say that nothing changes.
class GrowthPromise final : public ProcessInstance<GrowthPromise> {
public:
    enum eKind { None, Look, OneHit, Boss, FewerHits, Stand, StandBeforeBoss };  ///< the best one first
    struct Words {
        eKind kind = None;
        std::string text;
        std::string who = {};   ///< of the small ones falls sooner, or on the spot at once
        std::string hits = {};  ///< the next boss, where the text speaks of something else

        bool SpeaksOfHp() const { return kind == Stand || kind == StandBeforeBoss; }
        /// What one buys stands there as one feels it. A percentage beside it would be a second measure of the same.
        bool CountsHits() const { return kind == OneHit || kind == Boss || kind == FewerHits || !hits.empty(); }
        /// All of it, in one line or two.
        std::string Tell() const { return text + (text.empty() || hits.empty() ? "" : "\n") + hits; }
    };

    /// Before the walk; no words where nothing new is true.
    Words Choose(const FoeAhead::Hero& before, const FoeAhead::Hero& after) const;
    /// In the room where he stands.
    Words ChooseOnTheSpot(const FoeAhead::Hero& before, const FoeAhead::Hero& after, const StageTableData& lamp) const;
    /// Whoever took several hits of the former one falls in one: true each time, as it is about somebody else.
    static Words TellReturning(const FoeAhead::Hero& before, const FoeAhead::Hero& after, const StageTableData& lamp);
    /// He has bought it for that.
    void Remember(eKind kind) { _promised = kind == None ? _promised : kind; }
    /// And whoever falls sooner is somebody else the next time. No sentence comes twice in an evening.
    void Remember(const Words& words);
    bool IsTold(const std::string& text) const { return _told.contains(text); }
    /// He has read it there.
    void RememberOnTheSpot(eKind kind) { _felt = kind; }
    /// He has read that one hit fells those of that name now. So any hit of his side does on that road, also a tool's
    /// and where the lamps have made them stronger: whoever looks for it at the next lamp would call it a lie.
    void FellAtOnce(const std::string& who);
    bool IsFelledAtOnce(const MonsterActor& foe) const;

private:
    static Words Tell(eKind kind, const FoeAhead::Hero& before, const FoeAhead::Hero& after);

    /// A hero on a road.
    using Walk = std::tuple<std::string, int, bool>;
    static Walk CurrentWalk();

    /// The hits that fell a boss are others each time.
    bool IsNews(eKind kind) const { return kind == Boss || (kind != _promised && kind != _felt); }

    eKind _promised = None, _felt = None;  // the last time
    std::set<std::string> _told;           // this evening: of whom, and all sentences
    std::map<Walk, std::set<std::string>> _felledAtOnce;
};
