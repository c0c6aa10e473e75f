#pragma once
#include <cstdio>
#include <map>
#include <set>

#include "engine/animation/animator.h"
#include "engine/core/scene_object.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

/// What fighters have done before somebody's eyes, and the perks he took: who is never met, and what is never seen of
/// those who are, might as well not be there.
class Encounters {
public:
    void Note() {
        const BattleInstanceManager& battle = BattleInstanceManager::instance();
        if (!battle.playerActor) return;
        Note(*battle.playerActor);
        for (const Ref<MonsterActor>& monster : battle.GetLiveMonsterList())
            if (monster) Note(*monster);
        for (const auto& [perk, info] : battle.playerActor->skillProcessor->dicLevelPack()) _perks.insert(perk);
    }

    void Print() const {
        const TableDataManager& tables = TableDataManager::instance();
        for (const auto& [who, deeds] : _deeds) {
            std::printf("met %s:", who.c_str());
            for (const auto& [deed, count] : deeds) std::printf(" %s %d", deed.c_str(), count);
            std::puts("");
        }
        for (const ActorTableData& row : tables.actorTable.dataArray)
            if (!_deeds.contains(row.actorId)) std::printf("never %s\n", row.actorId.c_str());
        for (const MonsterTableData& row : tables.monsterTable.dataArray)
            if (!_deeds.contains(row.monsterId)) std::printf("never %s\n", row.monsterId.c_str());
        for (const LevelPackTableData& row : tables.levelPackTable.dataArray)
            if (!_perks.contains(row.levelPackId)) std::printf("never perk %s\n", row.levelPackId.c_str());
    }

private:
    void Note(const Actor& actor) {
        const Animator* animator = actor.object().GetInChildren<Animator>();
        if (!animator || !animator->controller) return;
        std::map<std::string, int>& deeds = _deeds[actor.actorId];
        if (deeds.empty())
            for (const AnimatorState& state : animator->controller->states) deeds[state.name] = 0;
        const AnimatorState* now = animator->GetCurrentStateInfo().state;
        if (std::exchange(_last[&actor], now) != now && now) ++deeds[now->name];
    }

    std::map<std::string, std::map<std::string, int>> _deeds;
    std::map<const Actor*, const AnimatorState*> _last;
    std::set<std::string> _perks;
};
