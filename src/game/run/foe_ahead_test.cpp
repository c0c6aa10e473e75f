/*
 * Checks what the game promises about the foes ahead against what blows and tables give. FindAhead
 * sets up a road and compares the hero with a copy one level higher; CountHits applies blows to an
 * actor in the scene, so that the number in a promise can be measured. The GrowthPromise tests
 * pass such pairs of before and after through its choosing and remembering, and watch which words
 * or kinds come back. The tests change the account of their scene, so the order of opening roads,
 * setting levels and asking matters.
 */
#include "game/battle/foe_ahead.h"

#include <cmath>
#include <cstdio>
#include <map>
#include <set>

#include "data/stage_rows.h"
#include "game/account/contents_manager.h"
#include "game/account/lost_tries.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/growth_lately.h"
#include "game/battle/growth_promise.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/run/visit_testing.h"

namespace {

// Carries the striker's status into ApplyAffectorValue without an action being played.
HitParameter HitOf(const Actor& striker) {
    HitParameter hit;
    hit.statusBase = striker.actorStatus->CopyStatusBase();
    SkillProcessor::CopyEtcStatus(hit.statusStructForHitObject, striker);
    return hit;
}

/// So many that fell a fresh one, when no luck helps.
int CountHits(Actor& struck, const Actor& striker, const std::string& blow) {
    // Twelve blows on a full foe, of which the weakest counts, so that lucky ones drop out. The
    // start value is his whole health, the most that one blow can take.
    float least = struck.actorStatus->GetValue(eActorStatus::MaxHp);
    const float whole = least;
    for (int i = 0; i < 12; ++i) {
        struck.actorStatus->SetHpRatio(1);
        struck.affectorProcessor->ApplyAffectorValue(blow, HitOf(striker));
        least = std::min(least, whole - struck.actorStatus->GetHP());
    }
    struck.actorStatus->SetHpRatio(1);
    // The 0.999 keeps rounding from adding a hit: with 100 HP and a blow of 24.999 it gives 3.996,
    // so 4, where 100 / 24.999 would go up to 5.
    return int(std::ceil(0.999f * whole / least));
}

/// Whom the hero would fell sooner on that road, had he one level more.
std::optional<FoeAhead> FindAhead(TestScene& scene, int chapter, bool isFog, int level) {
    OpenChapter(scene, chapter, isFog);
    StageDataManager::instance().CalcNextMap(chapter, 1, chapter, 0);
    PlayerData& account = PlayerData::instance();
    CharacterData& hero = *account.GetCharacterData(account.mainCharacterId);
    hero.powerLevel = level;
    // hero refers to the account, so the level set here stays after the return; grown is a copy,
    // and the level more is only supposed.
    CharacterData grown = hero;
    ++grown.powerLevel;
    return FoeAhead::Find(FoeAhead::Hero::Of(hero), FoeAhead::Hero::Of(grown));
}

}  // namespace

TEST(FoeAhead, FallsOnTheNextWalkAfterAsManyHitsAsWasSaid) {
    struct {
        int chapter, level;
        bool isFog;
        int lostTries;
    } const walks[]{{2, 3, false, 0}, {6, 9, false, 2}, {6, 7, true, 0}, {10, 19, false, 3}};
    for (const auto& [chapter, level, isFog, lostTries] : walks) {
        SCOPED_TRACE(chapter);
        TestScene scene("loft");
        for (int i = 0; i < lostTries; ++i) LostTries::Add();
        std::optional<FoeAhead> foe = FindAhead(scene, chapter, isFog, level);
        // A level may bring nobody, so the next one is tried; the account then stands at whichever
        // level was asked last.
        if (!foe) foe = FindAhead(scene, chapter, isFog, level + 1);
        ASSERT_TRUE(foe);
        // Now he gets the level that Find only supposed: asked at 3, he walks at 4. Without it the
        // strength of before would be measured against toFell.after.
        ++PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId)->powerLevel;
        EnterRun(scene);
        PlayerActor& player = *BattleInstanceManager::instance().playerActor;
        player.actorStatus->InitializeActorStatus();
        VisitStage(scene, foe->lamp);
        Ref<MonsterActor> monster;
        const auto isThere = [&] {
            for (const Ref<MonsterActor>& one : BattleInstanceManager::instance().GetLiveMonsterList())
                if (one->actorId == foe->monsterId) monster = one;
            return bool(monster);
        };
        for (int i = 0; i < 120 && !isThere(); ++i) scene.Frames(1);  // some come a moment later
        ASSERT_TRUE(monster) << foe->monsterId << " is not at lamp " << foe->lamp;
        // Struck and calculated must both agree with the promise, else the gauge would contradict
        // it.
        EXPECT_EQ(CountHits(*monster, player, player.actorId + "Attack"), foe->toFell.after) << foe->monsterId;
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
    // Blows dealt in the scene against the count from the table rows, without a monster.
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
        const auto& foes = BattleInstanceManager::instance().GetLiveMonsterList();
        ASSERT_TRUE(scene.RunUntil([&] { return !foes.empty(); }, 3));
        HitParameter hit = HitOf(*foes.front());
        // HitsToBear is asked for the lamp, not for this foe, so the blow gets the lamp's
        // standardAtk and keeps the rest of the foe's status.
        auto plain = std::make_shared<StatusBase>(*hit.statusBase);
        plain->Set(eActorStatus::Attack, lamp.standardAtk);
        hit.statusBase = plain;
        player.actorStatus->SetHpRatio(1);
        player.affectorProcessor->ApplyAffectorValue("MonsterStrike", hit);
        const float share = 1 - player.actorStatus->GetHPRatio();
        // A blow that takes 0.25 of his health gives 3.996, rounded up to 4.
        EXPECT_EQ(FoeAhead::Hero::Of(hero).HitsToBear(lamp), int(std::ceil(0.999f / share)));
    }
}

TEST(FoeAhead, IsFoundAtLeastEveryOtherLevel) {
    constexpr int kWithoutTools = 6;  // from there on nobody walks with as few as this account has
    TestScene scene("loft");
    for (const ChapterTableData& chapter : TableDataManager::instance().chapterTable.dataArray) {
        if (chapter.chapter == 0 || chapter.chapter > kWithoutTools) continue;  // on the first nobody has gold for one
        const int level = chapter.winningPowerLevel;
        // The second level is asked only if the first has nobody; two empty ones in a row fail.
        EXPECT_TRUE(FindAhead(scene, chapter.chapter, false, level) ||
                    FindAhead(scene, chapter.chapter, false, level + 1))
            << "chapter " << chapter.chapter;
    }
}

/// Who comes along from an earlier road is stronger there: growth would seem to undo itself.
TEST(FoeAhead, IsNobodyOfAnEarlierRoad) {
    TestScene scene("loft");
    std::map<std::string, int> told;
    for (const ChapterTableData& chapter : TableDataManager::instance().chapterTable.dataArray) {
        if (chapter.chapter == 0 || !ContentsManager::HasClearRoad(chapter.chapter)) continue;
        for (const int level : {0, 1, 2}) {
            const auto foe = FindAhead(scene, chapter.chapter, false, chapter.winningPowerLevel + level);
            if (!foe) continue;
            // try_emplace keeps the first road of a foe and gives it back: one seen on 2 and again
            // on 5 yields 2 and fails, while the three levels of one road may name him repeatedly.
            EXPECT_EQ(told.try_emplace(foe->monsterId, chapter.chapter).first->second, chapter.chapter)
                << foe->monsterId;
        }
    }
}

TEST(FoeAhead, IsNamedOnceThePlayerHasMetHim) {
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    player.highestPlayChapter = 4;
    const FoeAhead boater{"Boater", 1, {3, 1}};
    for (const int cleared : {0, 1}) {
        player.highestClearStage = cleared;
        EXPECT_EQ(boater.IsKnown(), cleared > 0);
    }
    EXPECT_TRUE((FoeAhead{"KnownBuoy", 1, {3, 1}}).IsKnown()) << "from an earlier road";
}

/// Strength and a new challenge stand side by side: whoever just fells those who come back from the road before in one
/// hit needs more for the folk of the place. That is how the third road and the fourth begin; later ones differ.
TEST(FoeAhead, WhereARoadBeginsSomebodyReturnsWhoFallsAtOnce) {
    TestScene scene("loft");
    const TableDataManager& tables = TableDataManager::instance();
    for (const ChapterTableData& chapter : tables.chapterTable.dataArray) {
        if (chapter.chapter < 3 || !ContentsManager::HasClearRoad(chapter.chapter)) continue;
        SCOPED_TRACE(chapter.chapter);
        OpenChapter(scene, chapter.chapter, false);
        StageDataManager::instance().CalcNextMap(chapter.chapter, 1, chapter.chapter, 0);
        const StageTableData& lamp = *tables.FindStageTableData(chapter.chapter, 1, false);
        const MapTableData& map = *tables.FindMapTableData(lamp.firstFixedMap);
        FoeAhead::Hero hero{"Actor0201", chapter.winningPowerLevel, 1};
        const auto known = std::ranges::find_if(map.folk, [](const auto& id) { return id.starts_with("Known"); });
        constexpr int kAlways = 4;
        // Roads 3 and 4 must have a guest, or the assertion below stops the test; later roads
        // without one are passed over.
        if (chapter.chapter > kAlways && known == map.folk.end()) continue;
        ASSERT_NE(known, map.folk.end());
        // From 1 the attack grows by a tenth at a time until the guest falls in one hit. It ends
        // just past what he takes, so the others are measured with hardly more strength than that
        // needs.
        const MonsterTableData& guest = *tables.FindMonsterTableData(*known);
        while (hero.HitsToFell(guest, lamp) > 1) hero.attack *= 1.1f;
        // For the guest the comparison turns round: HitsToFell > 1 must be false for him and true
        // for the rest.
        for (const std::string& id : map.folk)
            EXPECT_EQ(hero.HitsToFell(*tables.FindMonsterTableData(id), lamp) > 1, id != *known) << id;
        const int levelBefore = tables.FindChapterTableData(chapter.chapter - 1)->winningPowerLevel;
        const FoeAhead::Hero former{hero.actorId, levelBefore, hero.attack / 3};  // as he usually grows
        EXPECT_TRUE(FoeAhead::FindReturning(former, hero, lamp)) << *known << " fell at once on the road before, too";
    }
}

TEST(FoeAhead, IsNotPromisedInFogThatLiftsBeforeTheWalk) {
    TestScene scene("loft");
    const int winning = PlayerData::instance().LevelToWin(6);
    // The grown hero decides: from winning - 2 he reaches winning - 1 and still walks in fog, from
    // winning - 1 he reaches winning, where it is gone.
    EXPECT_TRUE(FindAhead(scene, 6, true, winning - 2));
    EXPECT_FALSE(FindAhead(scene, 6, true, winning - 1));
}

/// Level after level, on the roads where he buys them. "The boss at lamp 9 falls sooner" came five times in an evening.
TEST(GrowthPromise, NeverSaysTheSameTwice) {
    TestScene scene("loft");
    PlayerData& account = PlayerData::instance();
    CharacterData& hero = *account.GetCharacterData(account.mainCharacterId);
    // One promise for all the roads, since it is its memory that is tested; made anew in the loop,
    // it could repeat itself.
    GrowthPromise promise;
    GrowthPromise::eKind last = GrowthPromise::None;
    std::set<std::string> told;
    for (int chapter = 2; chapter <= 10; ++chapter) {
        OpenChapter(scene, chapter, false);
        account.highestClearStage = 1;  // he has met the folk of the place
        StageDataManager::instance().CalcNextMap(chapter, 1, chapter, 0);
        hero.powerLevel = TableDataManager::instance().FindChapterTableData(chapter)->winningPowerLevel;
        WinWithHits(30);
        CharacterData grown = hero;
        ++grown.powerLevel;
        const GrowthPromise::Words words = promise.Choose(FoeAhead::Hero::Of(hero), FoeAhead::Hero::Of(grown));
        // Empty words are neither checked nor remembered, so last stays the kind told before them,
        // and the next words are compared with that one.
        if (words.text.empty()) continue;  // how much harder he hits is told anyway
        EXPECT_TRUE(words.kind != last || words.kind == GrowthPromise::Boss) << words.text;  // other hits each time
        EXPECT_TRUE(told.insert(words.text).second) << words.text;
        promise.Remember(words);
        last = words.kind;
    }
    // Of nine roads at least five must have something to say.
    EXPECT_GT(told.size(), 4u) << "a level that no foe feels";
}

/// Whoever is praised four times an evening is no news.
TEST(GrowthPromise, NamesEachOfTheSmallOnesOnce) {
    TestScene scene("loft");
    CharacterData& hero = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    GrowthPromise promise;
    std::set<std::string> told;
    for (int chapter = 2; chapter <= 14; ++chapter) {
        OpenChapter(scene, chapter, false);
        PlayerData::instance().highestClearStage = 1;
        StageDataManager::instance().CalcNextMap(chapter, 1, chapter, 0);
        // From a level below the winning one to two above, on 13 roads: 52 times he could be told
        // the same name.
        for (const int level : {-1, 0, 1, 2}) {
            hero.powerLevel = TableDataManager::instance().FindChapterTableData(chapter)->winningPowerLevel + level;
            CharacterData grown = hero;
            ++grown.powerLevel;
            const auto words = promise.Choose(FoeAhead::Hero::Of(hero), FoeAhead::Hero::Of(grown));
            // No name is fine and isn't put into the set, because the second half is skipped then.
            EXPECT_TRUE(words.who.empty() || told.insert(words.who).second) << words.text;
            promise.Remember(words);
        }
    }
    EXPECT_FALSE(told.empty());
}

/// "The next boss takes 38 hits", then 47, then 56: whoever got stronger seemed to fall behind. Only a boss whom he
/// knows is a measure, and that one falls sooner with every level.
TEST(GrowthPromise, ComparesWithTheBossWhomThePlayerHasBeatenLast) {
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    player.highestPlayChapter = 3;
    player.highestClearStage = 0;
    leader.powerLevel = 4;
    // Takes before as it stands, then really changes the level of the account's leader. So the
    // next call starts where this one ended, and tell(leader.powerLevel) compares a hero with
    // himself without moving him.
    const auto tell = [&](int level) {
        const FoeAhead::Hero before = FoeAhead::Hero::Of(leader);
        leader.powerLevel = level;
        return FoeAhead::TellBoss(before, FoeAhead::Hero::Of(leader));
    };
    EXPECT_EQ(tell(5), "") << "nobody has counted";
    EnterRun(scene);
    VisitStage(scene, 1);
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    for (int hit = 0; hit < 2; ++hit) {
        hero.actionController->PlayActionByActionName("Attack");
        EXPECT_TRUE(scene.RunUntil([&] { return HitsHere::instance().Count() > hit; }, 5)) << "one that went out";
    }
    constexpr int kHits = 30;
    WinWithHits(kHits);
    int last = kHits;
    // A level at a time until TellBoss falls silent. The words must count down from 30, but not
    // below 8, since 4 * 7 = 28 is under 30; the last ones must have come to 15 or fewer.
    for (std::string words = tell(6); !words.empty(); words = tell(leader.powerLevel + 1)) {
        int hits = 0, now = 0;
        ASSERT_EQ(std::sscanf(words.c_str(), "Mother Net took %d hits. Now %d", &hits, &now), 2) << words;
        EXPECT_EQ(hits, kHits) << "as many as he needed, each time";
        EXPECT_LT(now, last);
        EXPECT_GE(4 * now, kHits) << "\"40 hits. Now 5\" said that nothing ahead is to be feared";
        EXPECT_EQ(tell(leader.powerLevel), "") << "not felt";
        last = now;
    }
    EXPECT_LE(last, kHits / 2) << "somebody else is spoken of too soon";
}

/// Who has felled him is the one he thinks of.
TEST(GrowthPromise, NamesTheBossWhoStandsInHisWay) {
    TestScene scene("loft");
    const TableDataManager& tables = TableDataManager::instance();
    PlayerData& player = PlayerData::instance();
    for (const ChapterTableData& road : tables.chapterTable.dataArray) {
        if (!ContentsManager::HasClearRoad(road.chapter)) continue;
        player.highestPlayChapter = road.chapter;
        // He stands before the last stage of the road, with its boss ahead.
        player.highestClearStage = road.maxStage - 1;
        const StageTableData& end = *tables.FindStageTableData(road.chapter, road.maxStage, false);
        const FoeAhead::Hero before{"Actor0201", road.winningPowerLevel, end.standardHp / 30, end.standardAtk * 5};
        FoeAhead::Hero now = before;
        const std::string boss = GetString(tables.FindMapTableData(end.firstFixedMap)->nameId);
        // The try was lost with the attack of before: the same attack has nothing to tell, the
        // doubled one must bring up the boss, and once the try is forgotten his name is gone.
        LostTries::Add(before.attack);
        EXPECT_EQ(FoeAhead::TellBoss(before, now), "") << boss;
        now.attack *= 2;
        // find gives 0 only if the words begin with the name; npos below means that it isn't in
        // them.
        EXPECT_EQ(FoeAhead::TellBoss(before, now).find(boss), 0u) << road.chapter;
        LostTries::Forget();
        EXPECT_EQ(FoeAhead::TellBoss(before, now).find(boss), std::string::npos) << road.chapter;
    }
}

/// "HP +125%" and "6 hits, not 5" don't go together.
TEST(FoeAhead, CountsNoBlowsWhereTheyBelittleTheGrowth) {
    TestScene scene("loft");
    constexpr int kRoad = 4;  // somebody comes back there
    OpenChapter(scene, kRoad, false);
    StageDataManager::instance().CalcNextMap(kRoad, 1, kRoad, 0);
    const StageTableData& lamp = *TableDataManager::instance().FindStageTableData(kRoad, 1, false);
    const int level = int(TableDataManager::instance().FindChapterTableData(kRoad)->standardPowerLevel);
    int told = 0;
    // Health is counted in standard attacks, from 1 to 9.5 in steps of a half.
    for (float hp = 1; hp < 10; hp += 0.5f)
        for (const float growth : {0.1f, 0.3f, 0.6f, 1.25f}) {
            const FoeAhead::Hero before{"Actor0201", level, lamp.standardHp, hp * lamp.standardAtk};
            FoeAhead::Hero now = before;
            now.maxHp *= 1 + growth;
            const int more = FoeAhead::FindMoreToBear(before, now, lamp);
            // Zero is silence and passes; told makes sure below that it isn't silence for all 72
            // pairs.
            if (more == 0) continue;
            ++told;
            // The gain in blows must keep up with nearly half the gain in health: at +125% it has
            // to exceed 0.5625, so 5 blows and 3 more pass with 0.6, 2 more fail with 0.4.
            EXPECT_GT(float(more) / float(before.HitsToBear(lamp)), 0.45f * growth) << hp << " HP, +" << growth;
        }
    EXPECT_GT(told, 0);
    // The other side of the rule: from 2 to 4.5 standard attacks of health he does bear more, yet
    // FindMoreToBear must keep silent.
    const FoeAhead::Hero weak{"Actor0201", level, lamp.standardHp, 2 * lamp.standardAtk};
    FoeAhead::Hero strong = weak;
    strong.maxHp *= 2.25f;
    EXPECT_GT(strong.HitsToBear(lamp), weak.HitsToBear(lamp));
    EXPECT_EQ(FoeAhead::FindMoreToBear(weak, strong, lamp), 0);
}

TEST(GrowthPromise, TellsWhereARoadBeginsWhatIsNewThere) {
    TestScene scene("loft");
    constexpr int kRoad = 4;  // somebody comes back there
    OpenChapter(scene, kRoad, false);
    StageDataManager::instance().CalcNextMap(kRoad, 1, kRoad, 0);
    const StageTableData& lamp = *TableDataManager::instance().FindStageTableData(kRoad, 1, false);
    const int level = int(TableDataManager::instance().FindChapterTableData(kRoad)->standardPowerLevel);
    // Attack is a fifth of the standard health, then two fifths, which must be enough to fell one
    // of the folk in one hit.
    const FoeAhead::Hero before{"Actor0201", level, 0.2f * lamp.standardHp, 7 * lamp.standardAtk};
    FoeAhead::Hero now = before;
    now.attack *= 2, now.maxHp *= 1.15f;
    GrowthPromise promise;
    EXPECT_EQ(promise.ChooseOnTheSpot(before, before, lamp).kind, GrowthPromise::None) << "nobody falls at once";
    for (int walk = 0; walk < 2; ++walk) {
        EXPECT_EQ(promise.ChooseOnTheSpot(before, now, lamp).kind, GrowthPromise::OneHit) << "true each time";
        // RememberOnTheSpot doesn't use OneHit up: the second walk must get it again. Remember,
        // further down, does use up Stand.
        promise.RememberOnTheSpot(GrowthPromise::OneHit);
    }
    FoeAhead::Hero tougher = before;  // nobody falls at once
    // Only the health has grown, so OneHit is out and Stand is left.
    tougher.maxHp = now.maxHp;
    EXPECT_EQ(promise.ChooseOnTheSpot(before, tougher, lamp).kind, GrowthPromise::Stand);
    promise.Remember(GrowthPromise::Stand);
    EXPECT_NE(promise.ChooseOnTheSpot(before, tougher, lamp).kind, GrowthPromise::Stand) << "he has read that";
}
