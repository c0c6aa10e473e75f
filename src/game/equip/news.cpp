#include "game/equip/components.h"

#include "game/account/account_news.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/growth_promise.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/equip/leader_score.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_ground.h"

namespace {

GrowthPromise::Words FindPromise(const HeroScore& before, const HeroScore& now) {
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    const auto strength = [&](const HeroScore& score) {
        return FoeAhead::Hero::Rated(*leader, float(score.attack), float(score.hp));
    };
    return leader ? GrowthPromise::instance().Choose(strength(before), strength(now)) : GrowthPromise::Words();
}

}  // namespace

void HearNewsInEquip() {
    AccountNews::autoEquipped.Add([](const std::map<int, EquipDataPtr>& former) {
        if (TimeSpaceGround::Exists())
            for (const auto& [slot, tool] : former)
                TimeSpaceGround::instance().timeSpaceAltarList.at(std::size_t(slot))->RefreshEquipObject();
        if (EventInputLockCanvas::IsShown()) return;  // the Loft opens, and its note says so
        const HeroScore now = LeaderScoreWith({}), before = LeaderScoreWith(former);
        AutoEquipResultCanvas::Tell({.title = GetString("GameUI_AutoEquip"),
                                     .percent = (now - before).HitsHarder(),
                                     .promise = FindPromise(before, now)});
    });
    AccountNews::newEquipSeen.Add([] {
        if (TimeSpaceGround::Exists()) TimeSpaceGround::instance().RefreshAlarmObjectList();
    });
}
