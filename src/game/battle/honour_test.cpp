#include "game/battle/honour.h"

#include <set>

#include "engine/content/content_sweep_testing.h"
#include "engine/render/effects/trail_renderer.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/test_scene_testing.h"

TEST(Honour, ShotsGrowWithTheirHero) {
    BattleScene scene;
    PlayerData::instance().AddNewCharacter("Actor1002", "", 1, false);
    const PlayerActor& hero = scene.AddHero("Actor1002");
    scene.Frames(2);
    const auto size = [](int powerLevel) {
        PlayerData::instance().GetCharacterData("Actor1002")->powerLevel = powerLevel;
        const Ref<SceneObject> shot = Instantiate(LoadNow("ShotRivet"));
        const float result = shot->Find("Rivet")->transform.localScale().x;
        shot->SetActive(false);
        return result;
    };
    EXPECT_EQ(size(1), 1);
    EXPECT_GT(size(3), 1.05f) << "who comes back two levels stronger sees it";
    EXPECT_GT(size(70), size(30));
    hero.skillProcessor->AddLevelPack("AtkBest", false, 0);
    EXPECT_GT(size(1), 1.15f);
}

// Four times as large, he saw nothing else than them.
TEST(Honour, GiantShotsLookLargeAndLeaveTheFightInSight) {
    BattleScene scene;
    PlayerData::instance().AddNewCharacter("Actor1002", "", 1, false);
    scene.AddHero("Actor1002");
    scene.Frames(2);
    const auto seen = [&](float size) {
        const Ref<SceneObject> shot = Instantiate(LoadNow("ShotRivet"));
        shot->transform.SetLocalScale(Vec3(size));
        scene.Frames(1);
        return shot->Find("Rivet")->transform.scale().x;
    };
    EXPECT_FLOAT_EQ(seen(1.5f), 1.5f);
    EXPECT_GT(seen(3), 2);
    EXPECT_GT(seen(4), seen(3) + 0.2f);
    EXPECT_LT(seen(5), 3);
}

// Seven anchors with their chains and trails lay over foes, and over the shots that hurt.
TEST(Honour, OfManyShotsTwoLeadAndTheOthersAreSmall) {
    BattleScene scene;
    PlayerData::instance().AddNewCharacter("Actor1002", "", 1, false);
    scene.AddHero("Actor1002");
    scene.Frames(2);
    std::vector<Ref<SceneObject>> shots;
    const auto next = [&](const char* address, const char* part) {
        shots.push_back(Instantiate(LoadNow(address)));
        return shots.back()->Find(part)->transform.localScale().x;
    };
    const auto hasTrail = [&] { return shots.back()->Find("Trail")->Get<TrailRenderer>()->visible; };
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(next("ShotRivet", "Rivet"), 1);
        EXPECT_TRUE(hasTrail());
    }
    EXPECT_LT(next("ShotRivet", "Rivet"), 0.7f);
    EXPECT_GT(next("ShotRivet", "Rivet"), 0.5f);
    EXPECT_FALSE(hasTrail());
    EXPECT_EQ(next("ShotHotRivet", "Rivet"), 1) << "an ultimate stays as large as it is";
    EXPECT_LT(next("ShotChained", "Iron"), 0.4f) << "what is large shrinks more";
    const Ref<SceneObject> small = shots.back();
    for (const Ref<SceneObject>& shot : shots) shot->SetActive(false);
    small->SetActive(true);
    EXPECT_EQ(small->Find("Iron")->transform.localScale().x, 1) << "once they are gone";
    EXPECT_TRUE(hasTrail());
    const Ref<SceneObject> aside = shots.front();
    aside->transform.SetRotation(AngleAxis(45, kUp));
    aside->SetActive(true);
    EXPECT_LT(aside->Find("Rivet")->transform.localScale().x, 1) << "one wing of a fan looks like the other";
}

TEST(Honour, ShotsShowTheKnacksOfTheirHero) {
    BattleScene scene;
    PlayerData::instance().AddNewCharacter("Actor1002", "", 1, false);
    const PlayerActor& hero = scene.AddHero("Actor1002");
    scene.Frames(2);
    const auto crackles = [] { return Instantiate(LoadNow("ShotRivet"))->Find("Honour/Crackles/Look")->activeSelf(); };
    EXPECT_FALSE(crackles());
    hero.skillProcessor->AddLevelPack("PassItOn", false, 0);
    EXPECT_TRUE(crackles());
}

// What smokes or crackles on it does so without end.
TEST(Honour, GoesWithTheBlowThatShowsIt) {
    BattleScene scene;
    for (const char* address : {"HonourSweep", "BlowLands", "BlowLandsHard"}) {
        const Ref<SceneObject> blow = Instantiate(LoadNow(address));
        std::vector<Honour*> all;
        blow->GetAllInChildren(all);
        for (Honour* one : all) one->object().children()[0]->SetActive(true);
        EXPECT_FALSE(all.empty()) << address;
        scene.Run(3);
        EXPECT_FALSE(blow && blow->activeSelf()) << address;
    }
}

TEST(Honour, IsSeenOnceItIsEarned) {
    BattleScene scene;
    PlayerData::instance().AddNewCharacter("Actor0201", "", 1, false);
    const PlayerActor& hero = scene.AddHero("Actor0201");
    CharacterData& grown = *PlayerData::instance().GetCharacterData("Actor0201");
    const auto count = [&] {
        scene.Frames(2);
        std::vector<Honour*> all;
        hero.object().GetAllInChildren(all);
        return std::count_if(all.begin(), all.end(),
                             [](const Honour* one) { return one->object().children()[0]->activeSelf(); });
    };
    EXPECT_EQ(count(), 0);
    grown.powerLevel = 6;
    EXPECT_EQ(count(), 1);
    grown.powerLevel = 41;
    const auto before = count();
    grown.transcendLevel = 1;
    EXPECT_EQ(count(), before + 1);
}

// In a fight he is as small as a thumbnail: only what stands out from his body is seen.
TEST(Honour, ChangesHisOutlineWithinTheFirstHalfHour) {
    constexpr int kLevelByThen = 12;
    TestScene scene;
    std::vector<Honour*> all;
    LoadNow("Actor0201")->GetAllInChildren(all);
    const auto hangsOnHim = [](const Honour* one) { return !one->bone.empty() && one->level <= kLevelByThen; };
    EXPECT_GE(std::ranges::count_if(all, hangsOnHim), 2);
}

TEST(Honour, EachLookIsToldAtItsLevel) {
    TestScene scene;
    std::set<int> seen, told;
    for (const char* address : {"Actor0201", "HonourTrail", "HonourBlow"}) {
        std::vector<Honour*> all;
        LoadNow(address)->GetAllInChildren(all);
        for (const Honour* one : all)
            if (one->level > 0) seen.insert(one->level);
    }
    for (int level = Honour::FindLook(0, 99); level > 0; level = Honour::FindLook(0, level - 1)) told.insert(level);
    EXPECT_EQ(seen, told);
}
