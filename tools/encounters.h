/*
 * Tallies a running fight by looking at it again and again: Note compares the animator states of
 * the player and the live monsters, and the perks offered and held, with what the call before left
 * in _last, _offer and own, and counts the differences. One object must therefore see all the
 * looks, and what starts and ends between two of them is missed. Print holds the tally against the
 * data tables, so that zeros show too.
 */
#pragma once
#include <cstdio>
#include <map>

#include "data/json.h"
#include "engine/animation/animator.h"
#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

/// What somebody does now: the state of his animation, none while he only stands or walks.
inline const AnimatorState* DeedOf(const Actor& actor) {
    const AnimatorState* now = actor.actionController->animator->GetCurrentStateInfo().state;
    return now && now->name != "Idle" && now->name != "Move" ? now : nullptr;
}

/// What fighters have done before somebody's eyes, and how often each perk was offered and taken: who is never met, and
/// what is never seen of those who are, might as well not be there.
class Encounters {
public:
    void Note() {
        const BattleInstanceManager& battle = BattleInstanceManager::instance();
        // Without a player nothing is noted, not even the monsters.
        if (!battle.playerActor) return;
        Note(*battle.playerActor);
        for (const Ref<MonsterActor>& monster : battle.GetLiveMonsterList())
            if (monster) Note(*monster);
        NotePerks(*battle.playerActor->skillProcessor);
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
        for (const LevelPackTableData& row : tables.levelPackTable.dataArray) {
            const auto found = _perks.find(row.levelPackId);
            const Perk perk = found == _perks.end() ? Perk() : found->second;
            std::printf("perk %s: offered %d, taken %d\n", row.levelPackId.c_str(), perk.offered, perk.taken);
        }
    }

private:
    void Note(const Actor& actor) {
        const Animator* animator = actor.object().GetInChildren<Animator>();
        // Who has no controller gets no entry in _deeds, and Print says "never" if a table names
        // him.
        if (!animator || !animator->controller) return;
        std::map<std::string, int>& deeds = _deeds[actor.actorId];
        // The first meeting enters each state of the controller with 0, so that Print also shows
        // those that never came.
        if (deeds.empty())
            for (const AnimatorState& state : animator->controller->states) deeds[state.name] = 0;
        const AnimatorState* now = animator->GetCurrentStateInfo().state;
        // A state that lasts over many calls counts once; null is remembered as well, so the same
        // state counts anew after it.
        if (std::exchange(_last[&actor], now) != now && now) ++deeds[now->name];
    }

    void NotePerks(const SkillProcessor& skills) {
        const std::string offer = ClientSaveData::instance().randomLevelPackData();
        if (std::exchange(_offer, offer) != offer) {
            const Json perks = Json::ParseOrNull(offer);
            for (const Json& perk : perks.elements()) ++_perks[perk.ToText()].offered;
            if (perks.size() > 0)
                std::printf("choice in %d: %s\n", StageManager::instance().playChapter, offer.c_str());
        }
        for (const auto& [id, pack] : skills.dicLevelPack()) {
            Perk& perk = _perks[id];
            // Only growth since the last call counts: from 1 to 3 stacks adds 2, from 3 to 1 adds
            // nothing, but own becomes 1.
            perk.taken += std::max(pack.stackCount - std::exchange(perk.own, pack.stackCount), 0);
        }
        // A perk that is gone starts again from 0; with an old own of 2, the first stack of the
        // next run would go uncounted.
        for (auto& [id, perk] : _perks)
            if (!skills.dicLevelPack().contains(id)) perk.own = 0;
    }

    struct Perk {
        int offered = 0, taken = 0, own = 0;  // own: in this run
    };
    std::map<std::string, std::map<std::string, int>> _deeds;
    std::map<const Actor*, const AnimatorState*> _last;
    std::map<std::string, Perk> _perks;
    std::string _offer;
};
