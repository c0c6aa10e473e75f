#include "game/equip/components.h"

#include "game/account/account_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_ground.h"

void HearNewsInEquip() {
    AccountNews::autoEquipped.Add([](const std::vector<int>& slots, float sumPrevValue, float sumNextValue) {
        if (TimeSpaceGround::Exists())
            for (const int slot : slots)
                TimeSpaceGround::instance().timeSpaceAltarList.at(std::size_t(slot))->RefreshEquipObject();
        UIInstanceManager::instance().ShowCanvasAsync(
            "AutoEquipResultCanvas", [=] { AutoEquipResultCanvas::instance().ShowInfo(sumPrevValue, sumNextValue); });
    });
    AccountNews::newEquipSeen.Add([] {
        if (TimeSpaceGround::Exists()) TimeSpaceGround::instance().RefreshAlarmObjectList();
    });
}
