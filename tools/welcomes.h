/*
 * Gathers, over repeated calls of Note(), which foes appear at the first stage, how many plain
 * hits of the hero each kind endures, and which toasts were up meanwhile. Print() writes that as
 * one line and empties the store, so it belongs after the last Note() of a road. TellLanding()
 * shares none of this: it compares two states of the hero and prints the words that GrowthPromise
 * chooses for the gain.
 */
#pragma once
#include <cstdio>
#include <map>
#include <set>

#include "data/stage_rows.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/growth_promise.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

/// How growth is felt where a road begins: who stands at its first lamp, how much health in plain hits he has, and what
/// the game said of it there and on the Landing.
class Welcomes {
public:
    void Note() {
        const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
        // Leaving here keeps _there as it was at the last look.
        if (!hero || !StageManager::Exists() || StageManager::instance().playStage != 1) return;
        std::set<const MonsterActor*> there;
        for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
            // The insert comes first, so that a foe already known is carried over into the new set
            // too. Its result catches a foe listed twice, _there one already counted at the last
            // look.
            if (!monster || !there.insert(monster.Get()).second || _there.contains(monster.Get())) continue;
            Folk& folk = _folk[monster->actorId];
            ++folk.count;
            // Each newcomer overwrites the value of his kind, while the count adds up: 300 health
            // against hits of 40 gives 7.5.
            folk.hits = monster->actorStatus->GetValue(eActorStatus::MaxHp) / PlainHit(*hero);
        }
        _there = std::move(there);
        // A toast stays up over many looks; the set keeps each text once.
        if (BattleToastCanvas::Exists() && BattleToastCanvas::instance().object().activeSelf())
            _said.insert(BattleToastCanvas::instance().messageText->text);
    }

    void Print() {
        std::printf("  first lamp, in hits:");
        for (const auto& [who, folk] : _folk) std::printf(" %d %s %.1f", folk.count, who.c_str(), folk.hits);
        for (const std::string& words : _said)
            if (!words.empty()) std::printf("  \"%s\"", words.c_str());
        std::puts("");
        _folk.clear(), _said.clear(), _there.clear();
    }

    /// As if he had paid for all of it at once.
    static void TellLanding(const FoeAhead::Hero& before, const FoeAhead::Hero& now) {
        // Without more attack nothing is chosen, remembered or printed. From 40 to 50 the line
        // reads +25%.
        if (now.attack <= before.attack) return;
        const GrowthPromise::Words words = GrowthPromise::instance().Choose(before, now);
        // This changes the shared GrowthPromise, so the call is more than a printout.
        GrowthPromise::instance().Remember(words);
        std::printf("  Landing: level %d, attack +%.0f%% \"%s\"\n", now.level, 100 * (now.attack / before.attack - 1),
                    words.text.c_str());
    }

private:
    struct Folk {
        int count = 0;
        float hits = 0;
    };

    // The last argument is how far the road's standard level lies above the hero's: 12 against 10
    // gives 2, a stronger hero a negative number. The chapter being played must have a row in the
    // table, as the pointer is used unchecked.
    static float PlainHit(const PlayerActor& hero) {
        const ActorStatus& status = *hero.actorStatus;
        const auto* road = TableDataManager::instance().FindChapterTableData(StageManager::instance().playChapter);
        return BaseDamageAffector::PlainHit(hero.actorId, status.GetValue(eActorStatus::Attack),
                                            status.GetValue(eActorStatus::NormalMonsterDamageIncreaseAddRate),
                                            road->standardPowerLevel - float(status.powerLevel));
    }

    std::map<std::string, Folk> _folk;
    std::set<const MonsterActor*> _there;  // in the last frame: one who falls may come again
    std::set<std::string> _said;
};
