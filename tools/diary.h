/*
 * Keeps a log of a run while it is played, one page per stage, and prints it. Note() adds
 * Time::delta() on each call, so it has to be called once per frame; it opens a page when the
 * stage number changes and hands that page to the helpers. What the hero and his foes were doing a
 * frame ago stays in the Diary itself, so that blows and strikes are counted when they begin.
 * PrintStages() and Sum() read the finished pages.
 */
#pragma once
#include <algorithm>
#include <cstdio>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "boss_turns.h"
#include "data/stage_rows.h"
#include "encounters.h"
#include "engine/core/game_time.h"
#include "game/account/player_data.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

/// A run, stage by stage.
struct Diary {
    struct Deed {
        int times = 0;
        float seconds = 0, away = 0;  // of them turned away from the hero
    };
    // Note() fills the first four members by position, so their order must match the list there;
    // the others start from their defaults.
    struct Page {
        int chapter, stage;
        std::string map;
        int skills;                              // that he had when he came
        // Healing is not taken off what was lost, so it can pass 1: from 1 to 0.6, healed to 0.9,
        // then down to 0.5 gives 0.8 lost and 0.5 least.
        float seconds = 0, lost = 0, least = 1;  // HP as a share of all
        float worst = 0;                         // of them to one blow
        float begins = 0, ends = 0;              // seconds after which the first one came and the last one fell
        int hits = 0;
        float boss = 0;  // seconds that one has stood
        std::string name;
        float hp = 0, attack = 0;  // of the hero when he came, against the strength of the stage
        float first = 0;           // seconds until the boss did something
        std::map<std::string, Deed> deeds;
        BossTurns turns;
        std::vector<float> quarters;  // seconds after which bosses have lost each quarter of their HP
        float bossLeft = 1;           // of their HP in the end
        float tail = 0;               // seconds in which no more than two were left, and nobody to come
        std::string leftovers;        // who they were
        int strikes = 0;              // of small foes
        int together = 0;             // most of them at once
        std::string bold;             // who had to be answered
        float boldSeconds = 0;
        int boldStrikes = 0;
        float calm = 0, calmest = 0;  // seconds in which foes stood there and none of them struck or hurt: now, at most
        std::string calmFolk;
    };
    std::vector<Page> pages;
    // The boss's state at the last call, null between deeds; compared by address to see when a new
    // one begins.
    const AnimatorState* doing = nullptr;
    std::set<int> striking;  // small foes, by the number of their object
    float hp = 1;
    bool fog = false;
    bool isPatient = false;

    void Note() {
        const Ref<PlayerActor> hero =
            StageManager::Exists() ? BattleInstanceManager::instance().playerActor : Ref<PlayerActor>();
        // Without a StageManager the hero is an empty Ref, so this leaves before anything of the
        // stage is touched.
        if (!hero || StageManager::instance().playStage == 0) return;
        const StageManager& stage = StageManager::instance();
        if (pages.empty()) fog = PlayerData::instance().currentChaosMode();
        if (pages.empty() || pages.back().stage != stage.playStage)
            pages.push_back({stage.playChapter, stage.playStage,
                             StageDataManager::instance().GetCachedMap(stage.playStage), stage.playerLevel()});
        // Taken after push_back, which may move the pages in memory.
        Page& page = pages.back();
        page.seconds += Time::delta();
        const auto& foes = BattleInstanceManager::instance().GetLiveMonsterList();
        // 0 stands for "not yet". The frame's time has been added already, so the first foe sets
        // this once, while the end moves on as long as somebody lives.
        if (!foes.empty() && page.begins == 0) page.begins = page.seconds;
        if (!foes.empty()) page.ends = page.seconds;
        for (const Ref<MonsterActor>& monster : foes)
            if (monster && monster->bossMonster) {
                if (page.boss == 0) {
                    // Crosswise: his HP against the standard attack, his attack against the
                    // standard HP. 500 HP against an attack of 50 gives 10, the blows he could
                    // take.
                    page.hp =
                        hero->actorStatus->GetValue(eActorStatus::MaxHp) / stage.currentStageTableData->standardAtk;
                    page.attack =
                        hero->actorStatus->GetValue(eActorStatus::Attack) / stage.currentStageTableData->standardHp;
                }
                page.boss += Time::delta();
                page.bossLeft = std::min(page.bossLeft, BossMonsterGaugeCanvas::GetHpRatio());
                page.name = monster->actorId;
                const AnimatorState* now = DeedOf(*monster);
                if (now && page.first == 0) page.first = page.boss;
                NoteDeed(page, now, IsTurnedAway(*monster, *hero));
                break;  // they may be two
            }
        NoteTail(page);
        NoteStrikes(page);
        // The next mark follows from how many are noted: below 0.75, then 0.5, then 0.25. One mark
        // is noted per call, so a fall from 0.8 to 0.4 takes two frames to write down.
        if (BossMonsterGaugeCanvas::GetHpRatio() < 1 - 0.25f * float(page.quarters.size() + 1))
            page.quarters.push_back(page.boss);
        const float now = hero->actorStatus->GetHPRatio();
        // Compares with the last call, so blows within one frame count as one, and a loss of up to
        // 0.001 in a frame is not counted.
        if (now < hp - 0.001f) ++page.hits, page.lost += hp - now, page.worst = std::max(page.worst, hp - now);
        // Has to come after NoteStrikes(), which renews the set of striking foes, and before hp is
        // overwritten. Once a boss has stood on this page, calm is no longer measured.
        NoteCalm(page, foes.empty() || page.boss > 0 || now < hp - 0.001f || !striking.empty());
        page.least = std::min(page.least, now);
        hp = now;
        constexpr float kNearlyFallen = 0.35f;  // more than a blow takes
        // Comes after the least HP is noted, so the page keeps the low value. hp is raised as
        // well, or the next blow would be compared with the old low share and missed. At 0 he
        // stays fallen.
        if (isPatient && hp > 0 && hp < kNearlyFallen) hero->actorStatus->SetHpRatio(hp = 1);
    }

    void NoteDeed(Page& page, const AnimatorState* now, bool isTurnedAway) {
        // A state that follows itself without another between counts once.
        const bool isNew = std::exchange(doing, now) != now;
        Deed& deed = page.deeds[now ? now->name : "between"];
        if (isNew) ++deed.times;
        if (isNew && now) page.turns.Note(page.boss, *now);
        deed.seconds += Time::delta();
        if (isTurnedAway) deed.away += Time::delta();
    }

    static bool IsTurnedAway(const Actor& boss, const Actor& hero) {
        // Negative when the hero is more than 90 degrees off the boss's forward direction; exactly
        // sideways does not count.
        return glm::dot(boss.transform().forward(), Flat(hero.transform().position() - boss.transform().position())) <
               0;
    }

    static void NoteTail(Page& page) {
        const BattleInstanceManager& battle = BattleInstanceManager::instance();
        std::string left;
        int count = 0;
        for (const Ref<MonsterActor>& foe : battle.GetLiveMonsterList())
            if (foe && foe->countsAsEnemy()) left += " " + foe->actorId, ++count;
        // With nobody left the page stays as it is, so the tail outlives the last foe.
        if (count == 0) return;
        if (count > 2 || page.boss > 0 || battle.delayedSummonMonsterRefCount > 0 ||
            !battle.CheckFinishSequentialMonster())
            page.tail = 0;
        else if (std::exchange(page.tail, page.tail + Time::delta()) == 0)
            page.leftovers = left;
    }

    void NoteStrikes(Page& page) {
        std::set<int> now;
        for (const Ref<MonsterActor>& foe : BattleInstanceManager::instance().GetLiveMonsterList())
            if (foe && !foe->bossMonster && foe->actionController->mecanimState->IsState(eMecanimState::Attack)) {
                now.insert(foe->object().instanceId());
                // A strike counts in the frame in which a foe enters its attack, not while it goes
                // on.
                if (!striking.contains(foe->object().instanceId())) ++page.strikes, page.boldStrikes += foe->bold;
            }
        for (const Ref<MonsterActor>& foe : BattleInstanceManager::instance().GetLiveMonsterList())
            if (foe && foe->bold && !foe->actorStatus->IsDie())
                page.bold = foe->actorId, page.boldSeconds += Time::delta();
        page.together = std::max(page.together, int(now.size()));
        striking = std::move(now);
    }

    static void NoteCalm(Page& page, bool isOver) {
        page.calm = isOver ? 0 : page.calm + Time::delta();
        if (page.calm <= page.calmest) return;
        page.calmest = page.calm;
        // Written again in each frame that lengthens the record, so it names those present when
        // the longest calm ended.
        page.calmFolk.clear();
        for (const Ref<MonsterActor>& foe : BattleInstanceManager::instance().GetLiveMonsterList())
            if (foe) page.calmFolk += " " + foe->actorId;
    }

    // Needs at least one page. Time, lost HP and hits are totals of the run; the other values are
    // those of the last stage.
    Page Sum() const {
        Page sum = pages.back();
        for (std::size_t i = 0; i + 1 < pages.size(); ++i)
            sum.seconds += pages[i].seconds, sum.lost += pages[i].lost, sum.hits += pages[i].hits;
        return sum;
    }
};

inline void PrintStages(const Diary& diary) {
    for (const Diary::Page& page : diary.pages) {
        const bool isLast = &page == &diary.pages.back();
        std::printf(
            "  stage %d/%-2d %-18s %5.1f s, fights %4.1f, walks on %4.1f, %d cards  %2d hits  %3.0f %% HP lost, at"
            " least %3.0f %% left, worst blow %2.0f %%",
            page.chapter, page.stage, page.map.c_str(), page.seconds, page.ends - page.begins, page.seconds - page.ends,
            isLast ? 0 : (&page)[1].skills - page.skills, page.hits, 100 * page.lost, 100 * page.least,
            100 * page.worst);
        if (page.strikes > 0) std::printf("  small ones strike %d times, %d at once", page.strikes, page.together);
        if (page.boldSeconds > 0)
            std::printf("  %s stands %.1f s, strikes %d times", page.bold.c_str(), page.boldSeconds, page.boldStrikes);
        constexpr float kLongCalm = 3;
        if (page.calmest > kLongCalm) std::printf("  nobody strikes for %.1f s%s", page.calmest, page.calmFolk.c_str());
        if (page.tail > 0) std::printf("  last two %4.1f s %s", page.tail, page.leftovers.c_str());
        if (page.boss > 0) {
            std::printf("  boss %4.1f s  %s  hero %.2g HP %.2g attack  first after %.1f s ", page.boss,
                        page.name.c_str(), page.hp, page.attack, page.first);
            for (const auto& [name, deed] : page.deeds)
                std::printf(" %s %d (%.0f s, %.0f away)", name.c_str(), deed.times, deed.seconds, deed.away);
            page.turns.Print();
            std::printf("  quarters after");
            for (const float seconds : page.quarters) std::printf(" %.0f", seconds);
            std::printf(", %.0f %% left in the end", 100 * page.bossLeft);
        }
        std::puts("");
    }
}
