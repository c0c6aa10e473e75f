#include "game/equip/components.h"

#include "game/account/account_news.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/equip/leader_score.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_ground.h"

namespace {

Routine ShowGain(int gain) {
    co_await Until([] { return !CurrentScene::HasNotice(); });
    UIInstanceManager::instance().ShowCanvasAsync("AutoEquipResultCanvas",
                                                  [=] { AutoEquipResultCanvas::instance().ShowInfo(gain); });
}

}  // namespace

void HearNewsInEquip() {
    AccountNews::autoEquipped.Add([](const std::map<int, EquipDataPtr>& former) {
        if (TimeSpaceGround::Exists())
            for (const auto& [slot, tool] : former)
                TimeSpaceGround::instance().timeSpaceAltarList.at(std::size_t(slot))->RefreshEquipObject();
        const int gain = (LeaderScoreWith({}) - LeaderScoreWith(former)).attack;
        Scheduler::Run(ShowGain(gain));
    });
    AccountNews::newEquipSeen.Add([] {
        if (TimeSpaceGround::Exists()) TimeSpaceGround::instance().RefreshAlarmObjectList();
    });
}
