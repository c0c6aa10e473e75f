#include "game/battle/foe_ahead.h"

#include <cmath>
#include <map>

#include "data/stage_rows.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/run/visit_testing.h"

namespace {

HitParameter HitOf(const Actor& striker) {
    HitParameter hit;
    hit.statusBase = striker.actorStatus->statusBase();
    SkillProcessor::CopyEtcStatus(hit.statusStructForHitObject, striker);
    return hit;
}

/// So many that fell a fresh one, when no luck helps.
int CountHits(Actor& struck, const Actor& striker, const std::string& blow) {
    float least = struck.actorStatus->GetValue(eActorStatus::MaxHp);
    const float whole = least;
    for (int i = 0; i < 12; ++i) {
        struck.actorStatus->SetHpRatio(1);
        struck.affectorProcessor->ApplyAffectorValue(blow, HitOf(striker));
        least = std::min(least, whole - struck.actorStatus->GetHP());
    }
    struck.actorStatus->SetHpRatio(1);
    return int(std::ceil(0.999f * whole / least));
}

}  // namespace

TEST(FoeAhead, FallsAfterAsManyHitsAsWasSaid) {
    struct {
        int chapter, level;
    } const walks[]{{1, 2}, {2, 3}, {3, 4}};
    for (const auto& [chapter, level] : walks) {
        SCOPED_TRACE(chapter);
        TestScene scene("loft");
        OpenChapter(scene, chapter, false);
        CharacterData& hero = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
        hero.powerLevel = level;
        const FoeAhead::Hero now = FoeAhead::Hero::Of(hero);
        const std::optional<FoeAhead> foe = FoeAhead::Find(now, now);
        ASSERT_TRUE(foe);
        EnterRun(scene);
        VisitStage(scene, 1);
        PlayerActor& player = *BattleInstanceManager::instance().playerActor;
        player.actorStatus->InitializeActorStatus();
        const auto& foes = BattleInstanceManager::instance().GetLiveMonsterList();
        const auto met =
            std::find_if(foes.begin(), foes.end(), [&](const auto& one) { return one->actorId == foe->monsterId; });
        ASSERT_NE(met, foes.end()) << foe->monsterId << " is not there";
        const Ref<MonsterActor> monster = *met;  // who falls leaves the list
        EXPECT_EQ(CountHits(*monster, player, hero.actorId + "Attack"), foe->toFell.after);
        EXPECT_EQ(BaseDamageAffector::HitsToFell(*monster, player), foe->toFell.after) << "on the gauge";
    }
}

TEST(FoeAhead, CountsTheHitsOnABossToo) {
    constexpr int kChapter = 1, kStage = 10;
    TestScene scene("loft");
    OpenChapter(scene, kChapter, false);
    EnterRun(scene);
    VisitStage(scene, kStage);
    const Ref<MonsterActor> boss = BattleInstanceManager::instance().GetLiveMonsterList().front();
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    const TableDataManager& tables = TableDataManager::instance();
    EXPECT_EQ(CountHits(*boss, player, player.actorId + "Attack"),
              FoeAhead::Hero::Of(*PlayerData::instance().GetCharacterData(player.actorId))
                  .HitsToFell(*tables.FindMonsterTableData(boss->actorId),
                              *tables.FindStageTableData(kChapter, kStage, false)));
}

TEST(FoeAhead, CountsTheBlowsThatTheHeroBears) {
    for (const int chapter : {2, 10}) {
        SCOPED_TRACE(chapter);
        TestScene scene("loft");
        OpenChapter(scene, chapter, false);
        CharacterData& hero = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
        hero.powerLevel = TableDataManager::instance().FindChapterTableData(chapter)->winningPowerLevel;
        EnterRun(scene);
        VisitStage(scene, 1);
        PlayerActor& player = *BattleInstanceManager::instance().playerActor;
        player.actorStatus->InitializeActorStatus();
        const StageTableData& lamp = *TableDataManager::instance().FindStageTableData(chapter, 1, false);
        MonsterActor& foe = *BattleInstanceManager::instance().GetLiveMonsterList().front();
        HitParameter hit = HitOf(foe);
        auto plain = std::make_shared<StatusBase>(*hit.statusBase);
        plain->Set(eActorStatus::Attack, lamp.standardAtk);
        hit.statusBase = plain;
        player.actorStatus->SetHpRatio(1);
        player.affectorProcessor->ApplyAffectorValue("MonsterStrike", hit);
        const float share = 1 - player.actorStatus->GetHPRatio();
        EXPECT_EQ(FoeAhead::Hero::Of(hero).HitsToBear(lamp), int(std::ceil(0.999f / share)));
    }
}

TEST(FoeAhead, EachLevelFellsSomebodySooner) {
    TestScene scene("loft");
    PlayerData& account = PlayerData::instance();
    CharacterData hero = *account.GetCharacterData(account.mainCharacterId);
    for (const ChapterTableData& chapter : TableDataManager::instance().chapterTable.dataArray) {
        if (chapter.chapter == 0) continue;  // there nobody has gold for one
        account.selectedChapter = account.highestPlayChapter = chapter.chapter;
        account.chaosMode = chapter.chapter > 4;
        for (const int level : {1, 2}) {
            hero.powerLevel = chapter.suggestedPowerLevel + level;
            const FoeAhead::Hero after = FoeAhead::Hero::Of(hero);
            --hero.powerLevel;
            const std::optional<FoeAhead> foe = FoeAhead::Find(FoeAhead::Hero::Of(hero), after);
            EXPECT_TRUE(foe && foe->FallsSooner()) << "chapter " << chapter.chapter;
        }
    }
}

/// Who comes along from an earlier road is stronger there: growth would seem to undo itself.
TEST(FoeAhead, IsNobodyWhoFellSoonerOnAnEarlierRoad) {
    TestScene scene("loft");
    PlayerData& account = PlayerData::instance();
    CharacterData hero = *account.GetCharacterData(account.mainCharacterId);
    constexpr int kWithManyNewFolk = 10;  // later ones tell of the same more than once
    std::map<std::string, int> told;
    for (const ChapterTableData& chapter : TableDataManager::instance().chapterTable.dataArray) {
        if (chapter.chapter == 0 || chapter.chapter > kWithManyNewFolk) continue;
        account.selectedChapter = account.highestPlayChapter = chapter.chapter;
        for (const int level : {0, 1, 2}) {
            hero.powerLevel = chapter.suggestedPowerLevel + level;
            const FoeAhead::Hero before = FoeAhead::Hero::Of(hero);
            ++hero.powerLevel;
            const std::optional<FoeAhead> foe = FoeAhead::Find(before, FoeAhead::Hero::Of(hero));
            if (!foe || !foe->FallsSooner()) continue;
            const auto [known, isNew] = told.try_emplace(foe->monsterId, foe->toFell.after);
            EXPECT_LE(foe->toFell.after, known->second) << foe->monsterId << " in chapter " << chapter.chapter;
            known->second = foe->toFell.after;
        }
    }
}

TEST(FoeAhead, IsSomebodyWhoFallsInFewHitsAlsoBeforeARoadThatIsTooHard) {
    TestScene scene("loft");
    PlayerData& account = PlayerData::instance();
    CharacterData hero = *account.GetCharacterData(account.mainCharacterId);
    for (const int chapter : {6, 12, 17}) {
        account.selectedChapter = account.highestPlayChapter = chapter;
        hero.powerLevel = TableDataManager::instance().FindChapterTableData(chapter)->suggestedPowerLevel / 2;
        const FoeAhead::Hero before = FoeAhead::Hero::Of(hero);
        ++hero.powerLevel;
        const std::optional<FoeAhead> foe = FoeAhead::Find(before, FoeAhead::Hero::Of(hero));
        EXPECT_TRUE(foe && foe->FallsSooner() && foe->toFell.before <= 6) << "chapter " << chapter;
    }
}
