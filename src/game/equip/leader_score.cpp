#include "game/equip/leader_score.h"

#include "game/account/player_data.h"
#include "game/account/time_space_data.h"

HeroScore LeaderScoreWith(std::map<int, EquipDataPtr> tools) {
    PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    if (!leader) return {};
    const auto exchange = [&] {
        for (auto& [slot, tool] : tools) tool = TimeSpaceData::instance().Try(slot, tool);
    };
    exchange();
    const HeroScore score = HeroScore::Of(*leader);
    exchange();
    player.ReinitializeActorStatus();  // as they are
    return score;
}
