#include "game/run/growth_since_walk.h"

#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/growth_promise.h"
#include "game/battle/new_strength.h"
#include "game/battle/player_actor.h"

std::string GrowthSinceWalk::CauseOf(const Strength& last, const Strength& now) {
    if (now.hero.level > last.hero.level) return GetString("GameUI_ByLevel", now.hero.level);
    return GetString(now.tools > last.tools ? "GameUI_ByTools" : "GameUI_SinceLastWalk");
}

/// As soon as the road can be seen.
Routine GrowthSinceWalk::Shine(Ref<const PlayerActor> player) {
    co_await Seconds(0.8f);
    if (!player) co_return;
    BattleInstanceManager::instance().GetCachedObject(BattleManager::instance().playerLevelUpEffectPrefab,
                                                      player->transform().position(), kNoRotation, &player->object());
}

GrowthSinceWalk::Strength GrowthSinceWalk::Now(const CharacterData& hero) {
    return {FoeAhead::Hero::Of(hero), TimeSpaceData::instance().cachedEquipStatusList().Get(eActorStatus::Attack)};
}

GrowthSinceWalk::Strength& GrowthSinceWalk::Find(const CharacterData& hero) {
    return _last.try_emplace(PlayFabApiManager::instance().playFabId + hero.actorId, Now(hero)).first->second;
}

void GrowthSinceWalk::Tell(const PlayerActor& player) {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(player.actorId);
    if (!character) return;
    const Strength now = Now(*character);
    Strength& known = Find(*character);
    const Strength last = known;
    if (last.hero.attack > 0) NewStrength::instance().times = now.hero.attack / last.hero.attack;
    const bool isFelt = FoeAhead::Find(last.hero, now.hero).has_value();
    if (isFelt || now.hero.attack <= last.hero.attack) known = now;
    if (!isFelt) return;
    Scheduler::Run(Shine(player));
    const StageTableData* lamp = TableDataManager::instance().FindStageTableData(
        StageManager::instance().playChapter, 1, PlayerData::instance().currentChaosMode());
    const auto words =
        lamp ? GrowthPromise::instance().ChooseOnTheSpot(last.hero, now.hero, *lamp) : GrowthPromise::Words();
    if (words.text.empty()) return;
    GrowthPromise::instance().RememberOnTheSpot(words.kind);
    BattleToastCanvas::instance().ShowToast(GetString("GameUI_Stronger", CauseOf(last, now), words.text), 3.5f);
}
