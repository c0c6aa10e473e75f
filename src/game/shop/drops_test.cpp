/*
 * Checks in a battle scene what falls from foes: where it lies, when it counts, what name it bears
 * and which tool comes as a prize. The fixture sets up the hero, the drop objects and a place for
 * things to fall. The scene tests let time run between a drop and the signal of the last monster,
 * which releases what lies there. The prize tests set chapter, stage and shop by hand and ask
 * DropManager directly.
 */
#include <map>
#include <numeric>
#include <set>

#include "data/utc_time.h"
#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/widgets/text.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_object.h"
#include "game/drops/drop_processor.h"
#include "game/shop/daily_shop/daily_shop_data.h"

namespace {

/// The hero stands in the middle of a stage; things fall a few steps away.
class Drops : public testing::Test {
protected:
    Drops() {
        // The inventory sits in a shared instance, so it is emptied before the hero is made.
        TimeSpaceData::instance().ClearInventory();
        scene.AddHero("Actor0201");
        Instantiate(LoadNow("DropObjectGroup"));
        scene.Frames(2);
    }
    void Drop(const std::string& dropId, bool last = false) {
        // The manager hears of the last monster before its drop is processed, and the same flag
        // goes on to the processor.
        if (last) drops().OnDropLastMonsterInStage();
        DropProcessor::Drop(place->transform, dropId, "", last, false);
    }
    static DropManager& drops() { return DropManager::instance(); }
    bool AllCollected(float seconds) {
        // False when the time runs out with something still to be collected.
        return scene.RunUntil([] { return !drops().IsExistAcquirableDropObject(); }, seconds);
    }

    // Members are built in this order and before the constructor's body: the scene has to be there
    // before the place is put into it.
    BattleScene scene;
    Ref<SceneObject> place = Instantiate(SceneObject::Create("Place"), {0, 0, 4}, kNoRotation);
};

}  // namespace

TEST_F(Drops, GoldLiesUntilTheStageIsWonAndThenComesToThePlayer) {
    Drop("QuestGold");
    scene.Run(5);
    EXPECT_EQ(drops().GetStackedDropGold(), 0);
    EXPECT_FALSE(drops().IsExistAcquirableDropObject()) << "a run that ends now would wait for it for ever";

    Drop("QuestGold", true);
    EXPECT_TRUE(drops().IsExistAcquirableDropObject());
    ASSERT_TRUE(AllCollected(8));
    // One QuestGold comes to 30 in the tests below, so the two drops make 60.
    EXPECT_NEAR(drops().GetStackedFloatDropGold(), 60, 0.01);
}

// What a boss left at the edge of the picture lay outside, or below a thumb.
TEST_F(Drops, LieInThePictureWhereverSomebodyFalls) {
    const Ref<SceneObject> eye = SceneObject::Create("Camera");
    const Camera& camera = *eye->Add<Camera>();
    eye->transform.SetPosition({0, 14, -10});
    eye->transform.SetRotation(AngleAxis(54, kRight));
    scene.Frames(1);
    const Vec2 screen(Screen::size());
    // Points as shares of the picture: a corner, a point a tenth of the width outside one side,
    // and the middle of an edge.
    for (const Vec2& corner : {Vec2(1, 0), Vec2(-0.1f, 0.5f), Vec2(0.5f, 0)}) {
        const Ray ray = camera.ScreenPointToRay(screen * corner);
        // Follows the ray to the ground at y = 0. From a height of 14 with a direction of -0.7 in
        // y, 14 / -0.7 is -20, so the place lies 20 units along the ray.
        place->transform.SetPosition(ray.origin - ray.direction * (ray.origin.y / ray.direction.y));
        Drop("QuestGold");
    }
    scene.Run(1);
    int pieces = 0;
    for (const SceneObject* object : Scene::roots()) {
        if (!object->activeSelf() || !object->Get<DropObject>()) continue;
        ++pieces;
        const Vec2 seen = Vec2(camera.WorldToScreenPoint(object->transform.position())) / screen;
        // A piece must keep more than a twentieth of the picture from both sides and from the edge
        // at y = 0; the edge at y = 1 is not checked.
        EXPECT_GT(std::min({seen.x, 1 - seen.x, seen.y}), 0.05f);
    }
    // Without this count the loop would also pass with nothing to look at.
    EXPECT_GT(pieces, 2);
}

// The last lamp of a road rose right before the sabre that its boss had left.
TEST_F(Drops, LieBesideTheLampThatRisesThere) {
    constexpr float kLamp = 1;
    // The lamp's place is one unit from where things fall and has x = 0, so the size of a piece's
    // x is its distance to the side.
    StageManager::instance().currentGatePillarSpawnPosition = {0, 0, 3};
    for (int i = 0; i < 5; ++i) Drop("QuestGold");
    scene.Run(1);
    int pieces = 0;
    for (const SceneObject* object : Scene::roots()) {
        if (!object->activeSelf() || !object->Get<DropObject>()) continue;
        ++pieces;
        EXPECT_GT(std::fabs(object->transform.position().x), kLamp);
    }
    EXPECT_GT(pieces, 10);
}

TEST_F(Drops, WhoGleansSeesHisCoinsComeAtOnceThoughTheyCountLater) {
    const PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.skillProcessor->AddLevelPack("Gleaner", false, 0);
    Drop("QuestGold");
    scene.Run(4);
    int coins = 0;
    for (const SceneObject* object : Scene::roots()) {
        if (!object->activeSelf() || !object->Get<DropObject>()) continue;
        ++coins;
        // The coins fell at z = 4; within half a unit of the hero they have come to him, while the
        // stacked gold below is still 0.
        EXPECT_LT(Length(Flat(object->transform.position() - hero.transform().position())), 0.5f);
    }
    EXPECT_GT(coins, 0);
    EXPECT_EQ(drops().GetStackedDropGold(), 0);
    Drop("", true);
    ASSERT_TRUE(AllCollected(8));
    // A plain QuestGold comes to 30 in the tests below; with Gleaner it must be more.
    EXPECT_GT(drops().GetStackedFloatDropGold(), 30);
}

// Red seals among fighters looked like danger.
TEST_F(Drops, NothingUnderfootCallsForAnEyeUntilTheFightIsOver) {
    const Ref<SceneObject> seal = Instantiate(LoadNow("DropSeal"), {0, 0, 4}, kNoRotation);
    seal->Need<DropObject>().Initialize({eDropType::Seal, 1, 1, ""}, false);
    // Taken before the fight ends, because the last check compares with it.
    const float size = seal->Find("Jump")->transform.localScale().x;
    EXPECT_FALSE(seal->Find("Glow")->activeSelf());
    // The shift binds tighter than the mask: for layer 3 it moves bit 3 to the lowest place and
    // tests it. The layer is read afresh at each call, as the answer must change after the fight.
    const auto isBehindFigures = [&] { return Environment::layersBehind >> seal->Find("Jump")->layer & 1; };
    EXPECT_TRUE(isBehindFigures());
    drops().OnDropLastMonsterInStage();
    EXPECT_TRUE(seal->Find("Glow")->activeSelf());
    EXPECT_FALSE(isBehindFigures());
    EXPECT_GT(seal->Find("Jump")->transform.localScale().x, size);
}

// Dozens of them lay about until a long fight was over.
TEST_F(Drops, GoldUnderfootIsAFewCoinsThatLieApart) {
    // Wants an active Jump child as well, so a DropObject that is there but shows no coin is left
    // out.
    const auto coinsInSight = [] {
        std::vector<Vec3> places;
        for (const SceneObject* object : Scene::roots())
            if (object->activeSelf() && object->Get<DropObject>() && object->Find("Jump")->activeSelf())
                places.push_back(object->transform.position());
        return places;
    };
    for (int foe = 0; foe < 5; ++foe) Drop("QuestGold");
    scene.Run(6);
    const std::vector<Vec3> lying = coinsInSight();
    // Takes each pair once, since j stays below i, and wants more than one unit between the two.
    for (std::size_t i = 0; i < lying.size(); ++i)
        for (std::size_t j = 0; j < i; ++j) EXPECT_GT(Length(lying[i] - lying[j]), 1);
    drops().OnDropLastMonsterInStage();
    // With 4 coins in sight before, at least 9 must show now; with none before, at least one.
    EXPECT_GT(coinsInSight().size(), 2 * lying.size()) << "he gets all of them";
}

TEST_F(Drops, ALastMonsterThatDropsNothingStillReleasesWhatLiesThere) {
    Drop("QuestGold");
    scene.Run(5);
    Drop("", true);
    ASSERT_TRUE(AllCollected(8));
    // The 30 are those of the first drop; the last monster adds nothing to them.
    EXPECT_NEAR(drops().GetStackedFloatDropGold(), 30, 0.01);
}

TEST_F(Drops, WhatFallsWhileTheLastOneDiesIsNotForgotten) {
    Drop("QuestGold");
    // Three frames instead of five seconds, so that the end of the fight catches the gold before
    // it has settled.
    scene.Frames(3);
    Drop("", true);  // the first one is still spilling
    ASSERT_TRUE(AllCollected(8));
    EXPECT_NEAR(drops().GetStackedFloatDropGold(), 30, 0.01);
}

TEST_F(Drops, TheNameOfAFindLeavesThePictureToTheFoesWhoAreLeft) {
    const Ref<SceneObject> find = Instantiate(LoadNow("DropGacha"), {0, 0, 4}, kNoRotation);
    find->Need<DropObject>().Initialize({eDropType::Gacha, 0, 1, "Equip0001"}, false);
    const auto isNamed = [&] { return find->Need<DropObject>().nameText->object().activeInHierarchy(); };
    // The waits below count from the moment the name appears: it is still there after two seconds,
    // gone after four, and back once the fight is over.
    ASSERT_TRUE(scene.RunUntil(isNamed, 4));
    scene.Run(2);
    EXPECT_TRUE(isNamed()) << "nobody could read it";
    scene.Run(2);
    EXPECT_FALSE(isNamed());
    drops().OnDropLastMonsterInStage();
    EXPECT_TRUE(isNamed());
}

// "'Hatchet', 'Boathook': is it a weapon, a part, money?" - "'Better tool', and he still holds the old one."
TEST_F(Drops, OnlyAFindThatTakesThePlaceOfTheToolInHisHandIsCalledBetter) {
    const auto worn = std::make_shared<EquipData>();
    const struct {
        const char* carried;
        float strength;
        const char* words;
    } cases[] = {{"Equip0001", 1, "GameUI_FoundBetterTool"},
                 {"Equip0001", 1e6f, "GameUI_FoundTool"},
                 {"Equip0314", 1, "GameUI_FoundTool"}};  // that one fights along
    // Starts with empty slots, so that the tool of each case is compared without others beside it.
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) TimeSpaceData::instance().Try(slot, nullptr);
    for (const auto& [carried, strength, words] : cases) {
        SCOPED_TRACE(carried);
        *worn = EquipData();
        worn->equipId = carried;
        worn->mainStatusValue = strength;
        // Try hands back what the slot held, and that goes in again at the end of the case, so the
        // next one starts alike.
        const EquipDataPtr before = TimeSpaceData::instance().Try(TimeSpaceData::Axe, worn);
        const Ref<SceneObject> find = Instantiate(LoadNow("DropGacha"), {0, 0, 4}, kNoRotation);
        find->Need<DropObject>().Initialize({eDropType::Gacha, 0, 1, "Equip0001"}, false);
        // Two lines: the verdict, then the tool's name. Against a strength of 1 the found
        // Equip0001 is better; against a million it is just a tool.
        EXPECT_EQ(find->Need<DropObject>().nameText->text, GetString(words) + '\n' + GetString("EquipName_Hatchet"));
        TimeSpaceData::instance().Try(TimeSpaceData::Axe, before);
    }
}

TEST_F(Drops, NoNameOfAFindHangsOverAFoe) {
    // About 1.4 units from the find: one along x and one along z.
    scene.AddMonster("Puddle", {1, 0, 5}).EnableAI(false);
    const Ref<SceneObject> find = Instantiate(LoadNow("DropGacha"), {0, 0, 4}, kNoRotation);
    find->Need<DropObject>().Initialize({eDropType::Gacha, 0, 1, "Equip0001"}, false);
    const auto isNamed = [&] { return find->Need<DropObject>().nameText->object().activeInHierarchy(); };
    ASSERT_TRUE(scene.RunUntil(isNamed, 4));
    // In the test above a name lasts at least two seconds, so its absence after 0.6 is due to the
    // foe nearby.
    scene.Run(0.6f);
    EXPECT_FALSE(isNamed());
}

TEST_F(Drops, EveryRoadEndsWithAToolWorthALevelAndNoneWithALottery) {
    const TableDataManager& tables = TableDataManager::instance();
    const PowerLevelTableData& level = *tables.FindPowerLevelTableData(1);
    // The attack with no tool at all, so that the first ratio has something to start from.
    const float hands = level.atk / level.equipEfficiency.front();
    std::map<int, float> tools;
    std::set<std::string> names;
    const auto attack = [&] {
        return std::accumulate(tools.begin(), tools.end(), hands,
                               [](float sum, auto& tool) { return sum + tool.second; });
    };
    for (const ChapterTableData& road : tables.chapterTable.dataArray) {
        if (road.chapter < 3 || !ContentsManager::HasClearRoad(road.chapter)) continue;
        SCOPED_TRACE(road.chapter);
        PlayerData::instance().highestPlayChapter = StageManager::instance().playChapter = road.chapter;
        StageManager::instance().playStage = road.maxStage;
        ASSERT_TRUE(DropManager::IsFirstPrize());
        const EquipTableData* prize = tables.FindEquipTableData(drops().GetPrizeEquipId());
        ASSERT_TRUE(prize);
        // Must be taken before the new tool is entered, or the ratio below would be 1.
        const float before = attack();
        float& worn = tools[prize->equipType];
        // Counts a tool at the middle of its range, 15 for 10 to 20, and keeps the stronger one
        // for each slot; a new slot starts at 0.
        worn = std::max(worn, (prize->min + prize->max) / 2);
        // From an attack of 100, the prize has to lead to more than 130 and less than 300.
        EXPECT_GT(attack() / before, 1.3f);
        EXPECT_LT(attack() / before, 3);
        EXPECT_TRUE(names.insert(prize->nameId).second) << "nobody wants " << prize->nameId << " twice";
        // Handed over before the next road is looked at, so that its prize is chosen for somebody
        // who owns this one.
        drops().AddDropItem(prize->equipId);
    }
}

TEST_F(Drops, NoPrizeComesTwiceEvenIfTheFirstOneIsSold) {
    const TableDataManager& tables = TableDataManager::instance();
    std::set<std::string> names;
    for (const int road : {4, 5, 6, 7}) {  // he holds nothing, so the same hook is the weakest each time
        PlayerData::instance().highestPlayChapter = StageManager::instance().playChapter = road;
        StageManager::instance().playStage = tables.FindChapterTableData(road)->maxStage;
        // The name is noted but the tool is not added, so he goes on holding nothing. A repeated
        // name would leave the set with fewer than four.
        names.insert(tables.FindEquipTableData(drops().GetPrizeEquipId())->nameId);
    }
    EXPECT_EQ(names.size(), 4u);
}

/// Nobody sees it before the player opens the chest, and a program that ends before that forgets nothing.
TEST_F(Drops, WhatTheLastBossHasShutAwayIsNotSeenButSaved) {
    constexpr int kRoadWithChest = 7;
    const ChapterTableData& road = *TableDataManager::instance().FindChapterTableData(kRoadWithChest);
    // A road without chest gold would not be the case meant here, so the test stops at once.
    ASSERT_GT(road.chestGold, 0);
    PlayerData& player = PlayerData::instance();
    player.highestPlayChapter = player.selectedChapter = StageManager::instance().playChapter = kRoadWithChest;
    StageManager::instance().playStage = road.maxStage;
    // Comes before the drop, because the saved list is compared with the stacked one below.
    ClientSaveData::instance().OnEnterGame(false, "0123456789abcdef");
    // Not marked as the last drop, so the tool stays out of the list until the signal that
    // follows.
    Drop("Boss6End");
    EXPECT_TRUE(drops().GetStackedDropEquipList().empty()) << "somebody may still fell him";
    drops().OnDropLastMonsterInStage();
    EXPECT_EQ(drops().GetStackedDropEquipList().size(), 1u);
    EXPECT_EQ(ClientSaveData::instance().GetCachedDropItemList(), drops().GetStackedDropEquipList());
    scene.Run(4);
    std::vector<DropObject*> lying;
    for (SceneObject* object : Scene::roots()) object->GetAllInChildren(lying);
    // A piece may have no name text at all; one that has it must not show it.
    for (const DropObject* piece : lying)
        EXPECT_FALSE(piece->nameText && piece->nameText->object().activeInHierarchy());
    // Four seconds later the count is still 1: the tool is not entered a second time.
    EXPECT_EQ(drops().GetStackedDropEquipList().size(), 1u);
}

namespace {

/// The only thing that lies in the shop today.
void SellForPearls(const char* tool) {
    // The offer bears the day of the server's clock, so that it counts as today's.
    const int day = UtcDateOf(ServerTime::UtcNow()).day;
    const Json offer = Json::Object({{"dy", day}, {"sl", 3}, {"tp", "fe"}, {"vl", tool}, {"pt", "DI"}, {"pr", 70}});
    Json offers = Json::Array();
    offers.Add(offer);
    // The list travels as text inside the outer object, hence Dump().
    DailyShopData::instance().OnRecvShopData(Json::Object({{"daShp", offers.Dump()}}));
}

}  // namespace

/// What lies on a shelf for Pearls is no prize of the next road, and the fog keeps its promise to whoever has a weak
/// hook.
TEST_F(Drops, PrizesGoToTheWeakestHookThatTheShopLeavesOpen) {
    const TableDataManager& tables = TableDataManager::instance();
    constexpr int kRoad = 10;
    PlayerData& player = PlayerData::instance();
    player.highestPlayChapter = player.selectedChapter = StageManager::instance().playChapter = kRoad;
    StageManager::instance().playStage = tables.FindChapterTableData(kRoad)->maxStage;
    // Fills the slots from 2 up with tools such as Equip2309, which leaves 0 and 1 open.
    for (int slot = 2; slot < TimeSpaceData::Amount; ++slot)
        drops().AddDropItem("Equip" + std::to_string(slot) + "309");
    // Asks again at each call, since the shop's offer changes in between.
    const auto prize = [&] { return *tables.FindEquipTableData(drops().GetPrizeEquipId()); };
    for (const bool isFog : {false, true}) {
        SCOPED_TRACE(isFog);
        player.chaosMode = isFog;
        // A tool for slot 0 in the shop sends the prize to slot 1, and the other way round below.
        SellForPearls("Equip0201");
        EXPECT_EQ(prize().equipType, 1);
        SellForPearls("Equip1201");
        EXPECT_EQ(prize().equipType, 0);
        EXPECT_GE(prize().grade, 3);
    }
}

/// Nor does a foe drop for nothing what somebody has just paid for.
TEST_F(Drops, FoesLeaveToTheShopWhatItSellsForPearls) {
    PlayerData::instance().highestPlayChapter = StageManager::instance().playChapter = 4;
    StageManager::instance().playStage = 5;
    const auto findKinds = [&] {
        std::set<int> kinds;
        // With 300 independent finds, a kind that has a chance of 1 in 20 each time would be
        // absent by luck about twice in ten million runs.
        for (int find = 0; find < 300; ++find)
            kinds.insert(TableDataManager::instance().FindEquipTableData(drops().GetStageDropEquipId())->equipType);
        return kinds;
    };
    SellForPearls("Equip4101");
    const std::set<int> first = findKinds();
    EXPECT_FALSE(first.contains(4));
    EXPECT_TRUE(first.contains(2));
    // The new offer takes the place of the old one: kind 4 drops again and kind 2 no longer does.
    SellForPearls("Equip2101");
    const std::set<int> nextDay = findKinds();
    EXPECT_TRUE(nextDay.contains(4));
    EXPECT_FALSE(nextDay.contains(2));
}
