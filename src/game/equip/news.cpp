#include "game/equip/components.h"

#include "data/equip_rows.h"
#include "game/account/account_news.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/growth_promise.h"
#include "game/drops/worn_tools.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/equip/leader_score.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/tool_choice.h"

namespace {

GrowthPromise::Words FindPromise(const HeroScore& before, const HeroScore& now) {
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    const auto strength = [&](const HeroScore& score) {
        return FoeAhead::Hero::Rated(*leader, float(score.attack), float(score.hp));
    };
    return leader ? GrowthPromise::instance().Choose(strength(before), strength(now)) : GrowthPromise::Words();
}

/// The one that he carries, if it is new, else the strongest of them.
std::string NameNew(const std::map<int, EquipDataPtr>& former) {
    const EquipTableData* carried = WornTools::FindCarried();
    EquipDataPtr first;
    for (const auto& [slot, tool] : former) {
        const EquipDataPtr now = TimeSpaceData::instance().GetEquippedDataByType(slot);
        if (!now) continue;
        const bool isCarried = now->cachedEquipTableData() == carried;
        if (!first || isCarried || now->mainStatusValue > first->mainStatusValue) first = now;
        if (isCarried) break;
    }
    if (!first) return GetString("GameUI_AutoEquip");
    const std::string name = GetString(first->cachedEquipTableData()->nameId);
    return former.size() == 1 ? name : GetString("GameUI_AndMore", name, int(former.size()) - 1);
}

}  // namespace

void HearNewsInEquip() {
    TimeSpaceData::isKept = &ToolChoice::IsKept;
    AccountNews::autoEquipped.Add([](const std::map<int, EquipDataPtr>& former) {
        if (TimeSpaceGround::Exists())
            for (const auto& [slot, tool] : former)
                TimeSpaceGround::instance().timeSpaceAltarList.at(std::size_t(slot))->RefreshEquipObject();
        if (EventInputLockCanvas::IsShown()) return;  // the Loft opens, and its note says so
        const HeroScore now = LeaderScoreWith({}), before = LeaderScoreWith(former);
        AutoEquipResultCanvas::Tell(
            {.title = NameNew(former), .more = {(now - before).attack}, .promise = FindPromise(before, now)});
    });
    AccountNews::newEquipSeen.Add([] {
        if (TimeSpaceGround::Exists()) TimeSpaceGround::instance().RefreshAlarmObjectList();
    });
}
