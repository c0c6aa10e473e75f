#include "game/battle/growth_promise.h"

#include "game/basics/text/ui_string.h"
#include "game/battle/honour.h"

std::string GrowthPromise::Tell(eKind kind, const FoeAhead::Hero& before, const FoeAhead::Hero& after) {
    if (kind == Look) {
        const int look = Honour::FindLook(before.level, after.level);
        return look > 0 ? GetString("HeroUI_LookJoins", Honour::NameOfLook(look)) : "";
    }
    if (kind == Boss) {
        constexpr int kFelt = 10;
        const int sooner = FoeAhead::FindBossFallsSooner(before, after);
        return sooner >= kFelt ? GetString("GameUI_BossFallsSooner", sooner) : "";
    }
    if (kind == Stand) return FoeAhead::TellStand(before, after);
    const std::optional<FoeAhead> foe =
        kind == OneHit ? FoeAhead::Find(before, after, 1) : FoeAhead::Find(before, after);
    return foe ? foe->TellFall() : "";
}

GrowthPromise::Words GrowthPromise::Choose(const FoeAhead::Hero& before, const FoeAhead::Hero& after) const {
    Words again;
    for (const eKind kind : {Look, OneHit, Boss, FewerHits, Stand}) {
        const Words words{kind, Tell(kind, before, after)};
        if (words.text.empty()) continue;
        if (kind != _last) return words;
        again = words;
    }
    return again;  // there is nothing else to say
}
