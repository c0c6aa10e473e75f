/*
 * Connects the tools with the news of the account. When tools were put up, the handler gets the
 * former ones by slot, refreshes the stands of the Loft and, in the lobby, puts together a note:
 * the growth of the leader, the best new tool and what became of the player's own choice. The
 * helpers read the new tools from TimeSpaceData, so the news has to come after the stands have
 * changed.
 */
#include "game/equip/components.h"

#include "data/equip_rows.h"
#include "game/account/account_news.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/growth_promise.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/equip/leader_score.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/tool_choice.h"

namespace {

// Without a leader the promise stays empty; strength dereferences him and is only called once he
// is known.
GrowthPromise::Words FindPromise(const HeroScore& before, const HeroScore& now) {
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    const auto strength = [&](const HeroScore& score) {
        return FoeAhead::Hero::Rated(*leader, score.attack, score.hp);
    };
    return leader ? GrowthPromise::instance().Choose(strength(before), strength(now)) : GrowthPromise::Words();
}

std::string NameOf(const EquipData& tool) {
    return GetString(tool.cachedEquipTableData()->nameId);
}

/// Of the tools that have just come onto these stands, the one that adds most. Whoever has bought it reads its name.
EquipDataPtr FindBestNew(const std::map<int, EquipDataPtr>& former) {
    EquipDataPtr best;
    float most = 0;
    for (const auto& [slot, tool] : former) {
        const EquipDataPtr now = TimeSpaceData::instance().GetEquippedDataByType(slot);
        // An empty former stand counts as 0: from 40 to 55 adds 15, from nothing to 55 adds 55.
        const float more = now ? now->mainStatusValue - (tool ? tool->mainStatusValue : 0) : 0;
        // Only a real gain counts, so the result is null when nothing got better. Of equal gains
        // the lower slot stays.
        if (more > most) best = now, most = more;
    }
    return best;
}

std::string NameNew(const std::map<int, EquipDataPtr>& former) {
    const EquipDataPtr best = FindBestNew(former);
    if (!best) return GetString("GameUI_AutoEquip");
    // The number is that of the other stands: with three changed ones it is the best name and 2
    // more.
    return former.size() == 1 ? NameOf(*best) : GetString("GameUI_AndMore", NameOf(*best), int(former.size()) - 1);
}

/// What the tool on his back does is seen before all else. Whoever keeps one is not stronger by that: the new ones are
/// named, and his answer stands below.
void TellAnswer(const EquipData& carried, std::map<int, EquipDataPtr> former, AutoEquipResultCanvas::Gain& gain) {
    // The map is a copy, so his own stand can be taken out, and what follows speaks of the others
    // only. If nothing was erased, his stand did not change, and the title of the caller remains.
    if (former.erase(carried.cachedEquipTableData()->equipType) == 0) {
        gain.more = GetString("GameUI_KeepsTool", NameOf(carried));
        return;
    }
    gain.title = GetString("GameUI_CarriesNewTool", NameOf(carried));
    gain.tool = carried.cachedEquipTableData();
    // The way it fights takes the place of the promise, which is emptied.
    if (!gain.tool->joinsInWith.empty()) gain.way = GetString(gain.tool->joinsInWith + "Way"), gain.promise = {};
    const EquipDataPtr other = FindBestNew(former);
    if (!other) return;
    // Counted without his own stand: three changed stands leave two here, and the text with the
    // number is used.
    gain.more = former.size() == 1 ? GetString("GameUI_HelpsFromStand", NameOf(*other))
                                   : GetString("GameUI_HelpFromStands", int(former.size()));
}

}  // namespace

void HearNewsInEquip() {
    // TimeSpaceData gets the rule as a function, so the choice of better tools can spare the
    // carried one.
    TimeSpaceData::isKept = &ToolChoice::IsKept;
    AccountNews::autoEquipped.Add([](const std::map<int, EquipDataPtr>& former, const EquipDataPtr& chosen) {
        // Done before the return below, so the stands are right even when no note is shown. Each
        // slot must have its altar in the list, as at() throws otherwise.
        if (TimeSpaceGround::Exists())
            for (const auto& [slot, tool] : former)
                TimeSpaceGround::instance().timeSpaceAltarList.at(std::size_t(slot))->RefreshEquipObject();
        // Where the Loft opens, its note says so. At the end of a walk the page has.
        if (EventInputLockCanvas::IsShown() || !CurrentScene::IsInLobby()) return;
        // The stands have already changed: the empty map gives the score as it is, and the former
        // tools are put back in thought for the one before.
        const HeroScore now = LeaderScoreWith({}), before = LeaderScoreWith(former);
        AutoEquipResultCanvas::Gain gain{
            .title = NameNew(former), .growth = {before, now}, .promise = FindPromise(before, now)};
        if (const EquipDataPtr best = FindBestNew(former)) gain.tool = best->cachedEquipTableData();
        if (chosen)
            TellAnswer(*chosen, former, gain);
        else
            gain.more = GetString("GameUI_HelpsInLoft");
        AutoEquipResultCanvas::Tell(gain);
    });
    AccountNews::newEquipSeen.Add([] {
        if (TimeSpaceGround::Exists()) TimeSpaceGround::instance().RefreshAlarmObjectList();
    });
}
