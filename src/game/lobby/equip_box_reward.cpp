/*
 * Rolls an equipment box, and later checks the back end's reply against that roll before it shows
 * the tools. An empty `listEquipId` is how a failed roll is told.
 */
#include "game/lobby/equip_box_reward.h"

#include "data/drops.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/time_space_data.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/shop/boxes/equip_box_result_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

EquipBoxReward EquipBoxReward::Roll(const std::string& grade, int count) {
    const std::string dropId = DropIds::EquipBoxOfGrade(grade, count);
    if (dropId.empty()) return {};
    // Braces evaluate from left to right, so the roll is made before its items are read.
    EquipBoxReward reward{DropProcessor::DropReward(dropId), DropManager::instance().GetLobbyDropItemInfo()};
    if (int(reward.listEquipId.size()) != count) reward.listEquipId.clear();
    return reward;
}

void EquipBoxReward::Reveal(const std::string& itmRet) const {
    // Cleared before the reply is checked, so a refusal leaves no rolled items behind either.
    DropManager::instance().ClearLobbyDropInfo();
    // Other tools than were asked for are a mistake of the back end, as a refusal is.
    if (!TimeSpaceData::instance().OnRecvGrantEquip(itmRet, int(listEquipId.size())))
        return PlayFabApiManager::instance().HandleCommonError();
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Equip1, dropProcessor, [itmRet] {
        EquipBoxResultCanvas::Show(TimeSpaceData::DeserializeItemGrantResult(itmRet));
    });
}
