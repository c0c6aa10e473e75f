#include "game/run/growth_since_walk.h"

#include <utility>

#include "game/account/character_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/growth_promise.h"
#include "game/battle/new_strength.h"
#include "game/battle/player_actor.h"

namespace {

const StageTableData* FirstLamp() {
    return TableDataManager::instance().FindStageTableData(StageManager::instance().playChapter, 1,
                                                           PlayerData::instance().currentChaosMode());
}

/// "You hit far harder now" stood on every other road. Nobody believes it in a room where all take several hits.
std::string TellWhoFallsAtOnce(const FoeAhead::Hero& hero) {
    const StageTableData* lamp = FirstLamp();
    const std::string who = lamp ? FoeAhead::FindWhoFallsAtOnce(hero, *lamp) : "";
    if (who.empty()) return "";
    GrowthPromise::instance().FellAtOnce(who);
    return GetString("GameUI_FallsAtOnceHere", who);
}

}  // namespace

/// As soon as the road can be seen.
Routine GrowthSinceWalk::Shine(Ref<const PlayerActor> player) {
    co_await Seconds(0.8f);
    if (!player) co_return;
    BattleInstanceManager::instance().GetCachedObject(BattleManager::instance().playerLevelUpEffectPrefab,
                                                      player->transform().position(), kNoRotation, &player->object());
}

GrowthSinceWalk::Strength GrowthSinceWalk::Now(const CharacterData& hero) {
    const HeroScore score = HeroScore::Of(hero);
    return {FoeAhead::Hero::Rated(hero, score.attack, score.hp), score};
}

GrowthSinceWalk::Strength& GrowthSinceWalk::Find(const CharacterData& hero) {
    return _last.try_emplace({PlayFabApiManager::instance().playFabId, hero.actorId}, Now(hero)).first->second;
}

/// Of much growth what comes of it in this very room.
std::string GrowthSinceWalk::TellOnTheSpot(const Strength& last, const Strength& now, const FoeAhead::Hero& former) {
    constexpr int kTold = 50;  // percent; less is felt once more has come together
    if (HeroGrowth{last.score, now.score}.HitsHarder() < kTold) return "";
    const StageTableData* lamp = FirstLamp();
    // Nobody has fought as him before? Then whoever walked last has counted those hits.
    const auto words = !lamp            ? GrowthPromise::Words()
                       : last.hasWalked ? GrowthPromise::instance().ChooseOnTheSpot(last.hero, now.hero, *lamp)
                                        : GrowthPromise::TellReturning(former, now.hero, *lamp);
    GrowthPromise::instance().RememberOnTheSpot(words.kind);
    GrowthPromise::instance().FellAtOnce(words.who);
    if (!words.text.empty()) return words.text;
    const std::string boss = FoeAhead::TellBoss(last.hero, now.hero);
    return GrowthPromise::instance().IsTold(boss) ? "" : boss;  // on the page of the victory
}

void GrowthSinceWalk::Tell(const PlayerActor& player) {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(player.actorId);
    if (!character) return;
    const Strength now = Now(*character);
    Strength& known = Find(*character);
    const Strength last = known;
    known.hasWalked = true;
    const FoeAhead::Hero former = std::exchange(
        _walkedLast.try_emplace(PlayFabApiManager::instance().playFabId, now.hero).first->second, now.hero);
    if (last.hero.attack > 0) NewStrength::instance().times = now.hero.attack / last.hero.attack;
    constexpr int kFar = 100;  // percent
    const HeroGrowth growth{last.score, now.score};
    const int harder = growth.HitsHarder();
    const bool isFelt = growth.IsFelt();
    if (isFelt || now.hero.attack <= last.hero.attack) known = {now.hero, now.score, true};
    if (!isFelt) return;
    Scheduler::Run(Shine(player));
    std::string text = TellOnTheSpot(last, now, former);
    if (text.empty() && harder >= kFar) text = TellWhoFallsAtOnce(now.hero);
    constexpr float kRead = 2.4f;  // from the dark until the first foes are there
    if (!text.empty()) BattleToastCanvas::instance().ShowToast(text, kRead);
}
