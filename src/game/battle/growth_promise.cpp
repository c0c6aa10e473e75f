/*
 * Picks the sentence that tells a player what new strength brings, by comparing the hero before
 * and after. `Choose` goes through the kinds for use before a walk, and `ChooseOnTheSpot` looks at
 * one lamp only. Neither changes anything: what was shown has to be passed to `Remember` or
 * `RememberOnTheSpot`, or it counts as news again. Foes known to fall in one hit are kept per
 * walk, for `IsFelledAtOnce`.
 */
#include "game/battle/growth_promise.h"

#include "data/stage_rows.h"
#include "game/account/player_data.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/honour.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/monster_actor.h"

GrowthPromise::Words GrowthPromise::Tell(eKind kind, const FoeAhead::Hero& before, const FoeAhead::Hero& after) {
    if (kind == Look) {
        const int look = Honour::FindLook(before.level, after.level);
        return {kind, look > 0 ? GetString("HeroUI_LookJoins", Honour::NameOfLook(look)) : ""};
    }
    if (kind == Boss) return {kind, FoeAhead::TellBoss(before, after)};
    if (kind == Stand) return {kind, FoeAhead::TellStand(before, after)};
    if (kind == StandBeforeBoss) return {kind, FoeAhead::TellStandBeforeNextBoss(before, after)};
    // Only the two kinds about small foes get here; they differ in how great a change the search
    // asks for.
    const std::optional<FoeAhead> foe =
        FoeAhead::Find(before, after, kind == OneHit ? FoeAhead::AtOnce : FoeAhead::Remarkable);
    return foe && foe->IsKnown() ? Words{kind, foe->TellFall(), foe->name()} : Words();
}

void GrowthPromise::Remember(const Words& words) {
    Remember(words.kind);
    // Names and sentences share one set, so `Choose` passes over a foe already named even if the
    // sentence about him is a new one.
    if (!words.who.empty()) _told.insert(words.who);
    if (!words.text.empty()) _told.insert(words.text);
    if (words.kind == OneHit) FellAtOnce(words.who);
}

GrowthPromise::Walk GrowthPromise::CurrentWalk() {
    const PlayerData& player = PlayerData::instance();
    // The same hero on the same road has separate entries with and without chaos mode.
    return {player.mainCharacterId, player.selectedChapter, player.currentChaosMode()};
}

void GrowthPromise::FellAtOnce(const std::string& who) {
    if (!who.empty()) _felledAtOnce[CurrentWalk()].insert(who);
}

bool GrowthPromise::IsFelledAtOnce(const MonsterActor& foe) const {
    if (_felledAtOnce.empty() || foe.bossMonster) return false;
    const auto names = _felledAtOnce.find(CurrentWalk());
    // The set holds names as they are displayed, so the foe's id has to be turned into one before
    // the lookup.
    return names != _felledAtOnce.end() &&
           names->second.contains(GetString("MonsterName_" + HurtCauses::KindOf(foe.actorId)));
}

GrowthPromise::Words GrowthPromise::TellReturning(const FoeAhead::Hero& before, const FoeAhead::Hero& after,
                                                  const StageTableData& lamp) {
    const std::optional<FoeAhead> foe = FoeAhead::FindReturning(before, after, lamp);
    return foe ? Words{OneHit, foe->TellFall(), foe->name()} : Words();
}

GrowthPromise::Words GrowthPromise::ChooseOnTheSpot(const FoeAhead::Hero& before, const FoeAhead::Hero& after,
                                                    const StageTableData& lamp) const {
    // This comes first and asks neither `IsNews` nor `_told`.
    if (Words words = TellReturning(before, after, lamp); words.kind != None) return words;
    if (const int more = IsNews(Stand) ? FoeAhead::FindMoreToBear(before, after, lamp) : 0)
        return {Stand, GetString(more == 1 ? "GameUI_LastsHere_1" : "GameUI_LastsHere", more)};
    if (!IsNews(FewerHits) || _promised == OneHit) return {};  // that would name the same foe
    const std::optional<FoeAhead> foe = FoeAhead::Find(before, after, FoeAhead::Remarkable);
    // The search is not bound to this lamp, so a foe who stands at another one is dropped here.
    if (!foe || !foe->IsKnown() || foe->lamp != lamp.stage) return {};
    // The name is given only if one hit is now enough. With two hits left it stays empty, and
    // `Remember` would note just the sentence.
    return {FewerHits, foe->TellFall(), foe->toFell.after == 1 ? foe->name() : ""};
}

GrowthPromise::Words GrowthPromise::Choose(const FoeAhead::Hero& before, const FoeAhead::Hero& after) const {
    // The order is the preference: the first kind that is news, has a text and has not been told
    // wins.
    for (const eKind kind : {Look, OneHit, Boss, FewerHits, Stand, StandBeforeBoss}) {
        if (!IsNews(kind)) continue;
        Words words = Tell(kind, before, after);
        // Kinds without a foe leave `who` empty. `Remember` never stores an empty name, so that
        // lookup cannot rule them out.
        if (words.text.empty() || _told.contains(words.who) || _told.contains(words.text)) continue;
        // A new look says nothing of strength, so the boss's hits are added, even if they have
        // been told before.
        if (kind == Look) words.hits = Tell(Boss, before, after).text;
        return words;
    }
    return {};  // there is nothing else to say
}
