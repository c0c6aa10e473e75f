/*
 * Sweeps over the tables of characters and monsters and checks what a fighter must be able to do
 * or must keep to. Some tests play: they open a scene per fighter, often reset HP in every frame
 * so that the fight goes on, and count what happens meanwhile. Others load prefabs and read the
 * signals in their animator states without running a frame. `AllMonsters` and `AllCharacters` open
 * a scene of their own, so they are called before a test opens its scene.
 */
#include <map>

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/attacks/animator_signals.h"
#include "game/attacks/effect_signals.h"
#include "game/attacks/hit_signals.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/arena_testing.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/careful_player_testing.h"
#include "game/battle/control_states.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/duel_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

/// Each fight has a scene of its own.
Duel Fight(const std::string& character, const std::string& monster) {
    BattleScene scene;
    return FightDuel(character, monster);
}

// The ids are copied, since the scene in which the table was read closes on return.
std::vector<std::string> AllMonsters() {
    BattleScene scene;
    std::vector<std::string> ids;
    for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray)
        ids.push_back(row.monsterId);
    return ids;
}

std::vector<std::string> AllCharacters() {
    BattleScene scene;
    std::vector<std::string> addresses;
    for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
        addresses.push_back(row.prefabAddress);
    return addresses;
}

// Picks the behaviours of one kind by their real type, in the order of the state. The pointers are
// borrowed from the state and hold no longer than its controller.
template <class T>
std::vector<const T*> SignalsOf(const AnimatorState& state) {
    std::vector<const T*> signals;
    for (const StateBehaviourRecipe& behaviour : state.behaviours)
        if (const auto* signal = dynamic_cast<const T*>(behaviour.original.get())) signals.push_back(signal);
    return signals;
}

/// Seconds from the warning to the blow at that moment; 0 without one.
float NoticeOf(const AnimatorState& state, float strike) {
    // Times in a state are shares of its length, hence the product. A warning belongs to a blow if
    // it is full, or without `fullAt` ends, within 0.01 of it. One that starts at 0.2 and is full
    // at 0.5, for a blow at 0.5 in a state of 2 seconds, gives 0.3 * 2 = 0.6 seconds. The first
    // match counts.
    for (const auto* warning : SignalsOf<MeAttackIndicatorSignal>(state))
        if (std::fabs((warning->fullAt > 0 ? warning->fullAt : warning->EndTime) - strike) < 0.01f)
            return (strike - warning->StartTime) * state.length;
    return 0;
}

}  // namespace

TEST(Fighters, EveryMonsterStrikesAndFalls) {
    for (const std::string& monster : AllMonsters()) {
        if (monster == "DimKettlecrab") continue;  // only while a beacon burns
        const Duel duel = Fight("Actor0201", monster);
        EXPECT_TRUE(duel.won) << monster;
        if (monster.starts_with("Small")) continue;  // alone it mostly falls before it comes near
        EXPECT_GT(duel.hits, 0) << monster << " never hurts anybody";
    }
}

TEST(Fighters, NobodyIsScaledAsAWhole) {
    for (const std::string& monster : AllMonsters()) {
        BattleScene scene;
        // Only the scale of the prefab's root is looked at, and it has to be exactly 1; parts
        // below it are not asked.
        EXPECT_EQ(LoadNow(monster)->transform.localScale(), Vec3(1)) << monster << " loses that where a map places it";
    }
}

// On a phone some were four millimetres high, and lost on every floor.
TEST(Fighters, NobodyIsTooSmallToBeFound) {
    constexpr float kLeast = 0.8f, kSlant = 0.7f;  // square metres, as seen by the game's camera
    const std::vector<std::string> monsters = AllMonsters();
    BattleScene scene;
    for (const std::string& monster : monsters) {
        const Ref<SceneObject> foe = Instantiate(LoadNow(monster));
        std::vector<MeshRenderer*> parts;
        foe->GetAllInChildren(parts);
        Vec3 low(1e9f), high(-1e9f);
        for (const MeshRenderer* part : parts) {
            if (!part->mesh() || !part->outline) continue;
            for (const MeshVertex& vertex : part->mesh()->data().vertices) {
                const Vec3 point = part->transform().TransformPoint(vertex.position);
                low = glm::min(low, point);
                high = glm::max(high, point);
            }
        }
        const Vec3 size = high - low;
        // From above at a slant both height and depth are seen, each shortened, so width is
        // multiplied by their sum and by `kSlant`. With 0.8 wide, 0.9 high and 0.7 deep that is
        // 0.8 * 1.6 * 0.7 = 0.896, just enough.
        EXPECT_GT(size.x * (size.y + size.z) * kSlant, kLeast) << monster;
        Destroy(foe);
    }
}

TEST(Fighters, EveryCharacterWinsByNormalAttacks) {
    for (const std::string& character : AllCharacters()) EXPECT_TRUE(Fight(character, "Kettlecrab").won) << character;
}

// Five hits of Nan's pots dropped no net: they only count where they burst.
// The post boy hung a quarter of the picture away from the ring that said where he could be hurt.
TEST(Fighters, AHeroStaysAtHisRingWhateverHeStrikesWith) {
    constexpr float kAside = 0.8f, kAbove = 1;
    for (const std::string& address : AllCharacters())
        for (const char* state : {"Attack", "Ultimate"}) {
            BattleScene scene;
            PlayerActor& hero = scene.AddHero(address);
            scene.AddMonster("Bollardling", {2, 0, 4}).EnableAI(false);
            scene.Frames(2);
            hero.EnableAI(false);
            const SceneObject* body = hero.object().FindInTree("root");
            // The state is started on the animator itself, so neither cooldown nor SP has a say in
            // it.
            hero.actionController->animator->CrossFade(Animator::Hash(state), 0.05f);
            Vec3 farthest(0);
            for (int frame = 0; frame < 150; ++frame) {
                scene.Frames(1);
                const Vec3 way = body->transform.position() - hero.transform().position();
                // x holds the greatest distance over the ground and y the greatest height; they
                // may come from different frames. Sinking is not recorded, as y starts at 0.
                farthest = glm::max(farthest, Vec3(Length(Flat(way)), way.y, 0));
            }
            EXPECT_LT(farthest.x, kAside) << address << " " << state;
            EXPECT_LT(farthest.y, kAbove) << address << " " << state;
        }
}

TEST(Fighters, NormalAttacksSetOffWhatWaitsForHits) {
    // Calls `PerkHaste` on a strike, which shows as a higher MoveSpeedAddRate; that is how the
    // test sees that a normal attack has set it off.
    AffectorValueLevelTableData spurt;
    spurt.fValue1 = -1;
    spurt.iValue3 = CallAffectorValueAffector::OnStrike;
    spurt.sValue2 = "PerkHaste";
    for (const std::string& character : AllCharacters()) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero(character, {0, 0, -2});
        MonsterActor& monster = scene.AddMonster("Kettlecrab", Vec3(0));
        scene.Frames(1);
        monster.EnableAI(false);
        hero.affectorProcessor->ExcuteAffector(eAffectorType::CallAffectorValue, spurt,
                                               AffectorProcessor::MakeHitParameter(hero, 1));
        // Read after the affector is on him, so what it may change by itself is not taken for the
        // effect of a strike.
        const float usual = hero.actorStatus->GetValue(eActorStatus::MoveSpeedAddRate);
        const auto isFaster = [&] {
            monster.actorStatus->SetHpRatio(1);
            return hero.actorStatus->GetValue(eActorStatus::MoveSpeedAddRate) > usual;
        };
        EXPECT_TRUE(scene.RunUntil(isFaster, 6)) << character;
    }
}

TEST(Fighters, EveryActionHasItsAnimation) {
    const std::vector<std::string> characters = AllCharacters();
    BattleScene scene;
    for (const ActionTableData& row : TableDataManager::instance().actionTable.dataArray) {
        // Actions of `DefaultPlayer` are shared, so the prefab of each character needs their
        // state; other rows are asked of their own actor alone.
        const bool isForAll = row.actorId == "DefaultPlayer";
        if (row.actorId == "DefaultMonster") continue;  // some of them never attack
        for (const std::string& fighter : isForAll ? characters : std::vector{row.actorId})
            EXPECT_TRUE(ControllerOf(*LoadNow(fighter)).Find(AnimatorHash(row.mecanimName)))
                << fighter << " cannot " << row.mecanimName;
    }
}

TEST(Fighters, EveryUltimateIsPaidForAndFelt) {
    for (const std::string& character : AllCharacters()) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero(character, {0, 0, -2});
        const Ref<MonsterActor> monster(scene.AddMonster("Kettlecrab", {0, 0, 0.5f}));
        scene.Frames(1);
        hero.EnableAI(false);
        monster->EnableAI(false);
        hero.targetingProcessor->FindNearestMonster(10, 0);
        hero.actorStatus->AddSP(hero.actorStatus->GetValue(eActorStatus::MaxSp) * 0.9f);
        EXPECT_TRUE(hero.actionController->PlayActionByActionName("Ultimate")) << character;
        // Lost HP or slowed time counts, as an ultimate need not do both.
        const auto isFelt = [&] { return monster->actorStatus->GetHPRatio() < 1 || Time::scale() < 1; };
        EXPECT_TRUE(scene.RunUntil(isFelt, 4)) << character;
        // With 0.9 of MaxSp just added, a rest below 0.2 shows that the price was taken.
        EXPECT_LT(hero.actorStatus->GetSPRatio(), 0.2f) << character;
    }
}

/// Attacks may have several hits, and each of them counts.
TEST(Fighters, TheSpecialAttackComesInItsTurn) {
    const auto specials = [](const std::string& character, const std::string& special, int attacks) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero(character, {0, 0, -2});
        MonsterActor& monster = scene.AddMonster("Kettlecrab", Vec3(0));
        scene.Frames(1);
        monster.EnableAI(false);
        int begun = 0, found = 0;
        bool was = false;
        // The callback runs when the cooldown of an attack starts, which makes it a counter of
        // attacks; a duration of 0 holds nobody up.
        hero.cooltimeProcessor->ApplyCooltime("Attack", 0).cooltimeStartAction = [&] { ++begun; };
        scene.RunUntil(
            [&] {
                monster.actorStatus->SetHpRatio(1);
                const Animator& animator = *hero.actionController->animator;
                const bool is = animator.GetCurrentStateInfo().fullPathHash == AnimatorHash(special);
                // Counts entries into the state, not frames in it. While `is` holds, the exchange
                // remembers it; when it does not, the exchange is skipped, and the next line has
                // to clear `was`, or a second entry would be missed.
                found += is && !std::exchange(was, is);
                was = is;
                return begun > attacks;
            },
            40);
        return found;
    };
    // Of 12 attacks 4 are special, one in three; for the other hero 3, one in four.
    EXPECT_EQ(specials("Actor2103", "Swath", 12), 4);
    EXPECT_EQ(specials("Actor1039", "Hush", 12), 3);
}

TEST(Fighters, TheTollKeeperIsStruckInHisSleepThenFights) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -2});
    MonsterActor& keeper = scene.AddMonster("TollKeeper", Vec3(0));
    EXPECT_TRUE(scene.RunUntil([&] { return keeper.actorStatus->GetHPRatio() < 1; }, 5));
    EXPECT_EQ(hero.actorStatus->GetHPRatio(), 1);
    EXPECT_TRUE(scene.RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 20));
}

TEST(Fighters, APillarBesideThemStopsNoStrike) {
    for (const std::string& character : AllCharacters())
        for (const char* action : {"Attack", "Ultimate"}) {
            BattleScene scene;
            PlayerActor& hero = scene.AddHero(character);
            AddBox(*SceneObject::Create("Pillar"), {0.86f, 1, 0.7f}, {1, 3, 1});
            MonsterActor& monster = scene.AddMonster("Kettlecrab", {0, 0, 2});
            scene.Frames(1);
            hero.EnableAI(false);
            monster.EnableAI(false);
            hero.targetingProcessor->FindNearestMonster(10, 0);
            EXPECT_TRUE(hero.actionController->PlayActionByActionName(action));
            const auto isHit = [&] { return monster.actorStatus->GetHPRatio() < 1 || Time::scale() < 1; };
            EXPECT_TRUE(scene.RunUntil(isHit, 3)) << character << ", " << action;
        }
}

/// Of shots that come while he strikes at somebody else.
TEST(Fighters, WhoFightsFromCloseByStrikesShotsDown) {
    const auto hitsOn = [](const std::string& character) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero(character, {0, 0, -2});
        const Ref<MonsterActor> target(scene.AddMonster("Kettlecrab", {0, 0, 0}));
        const Ref<MonsterActor> shooter(scene.AddMonster("Spitreed", {0, 0, 5}));
        scene.Frames(1);
        target->EnableAI(false);
        int hits = 0;
        scene.RunUntil(
            [&] {
                // HP is filled up again in the same call, so a loss is counted once; two shots
                // that land in one frame count as one.
                hits += hero.actorStatus->GetHPRatio() < 1;
                for (Actor* actor : {static_cast<Actor*>(&hero), static_cast<Actor*>(target.Get())})
                    actor->actorStatus->SetHpRatio(1);
                return false;
            },
            30);
        return hits;
    };
    // This hero sets the measure, and must himself be hit more than 4 times for the comparison to
    // mean something. The others have to stay below three quarters in whole numbers: 8 hits leave
    // room for 5, as 8 * 3 / 4 = 6.
    const int most = hitsOn("Actor1002");
    EXPECT_GT(most, 4);
    for (const char* character : {"Actor2103", "Actor0104"}) EXPECT_LT(hitsOn(character), most * 3 / 4) << character;
}

static bool Hurts(const MeHitObject& hit) {
    return std::any_of(hit.affectorValueIdList.begin(), hit.affectorValueIdList.end(), [](const std::string& id) {
        const auto* row = TableDataManager::instance().FindAffectorValueTableData(id);
        return row && row->affectorId == int(eAffectorType::BaseDamage);
    });
}

TEST(Fighters, BlowsOfMonstersAreAnnouncedInTime) {
    for (const std::string& monster : AllMonsters()) {
        BattleScene scene;
        for (const AnimatorState& state : ControllerOf(*LoadNow(monster)).states)
            for (const auto* signal : SignalsOf<MeHitObjectSignal>(state)) {
                if (!signal->meHit) continue;
                const MeHitObject& hit = *signal->meHit;
                // A blow in this sense strikes enemies within an area at a single moment; hits
                // that last or find their targets otherwise are not asked for a warning.
                const bool isBlow = Hurts(hit) && hit.targetDetectType == eTargetDetectType::Area &&
                                    hit.lifeTime == 0 && hit.teamCheckType == Team::eTeamCheckFilter::Enemy;
                if (!isBlow || state.name == "Land") continue;  // a landing is announced by its leap
                // Half a second at least; a blow without a fitting warning gives 0 and fails too.
                EXPECT_GE(NoticeOf(state, signal->StartTime), 0.5f) << monster << ", " << state.name;
            }
    }
}

TEST(Fighters, TheGroundShakesUnderTheStampOfABoss) {
    BattleScene scene;
    const Camera& camera = *SceneObject::Create("Camera")->Add<Camera>();
    scene.AddHero("Actor0201", {0, 0, -3});
    MonsterActor& boss = scene.AddMonster("OldBollard", Vec3(0));
    scene.Frames(2);
    boss.actionController->animator->CrossFade(AnimatorHash("Stamp"), 0);
    // The camera stands at the origin and the test does not move it, so a view from elsewhere is
    // the shake.
    const auto shakes = [&] { return camera.View({100, 100}).position != Vec3(0); };
    EXPECT_FALSE(scene.RunUntil(shakes, 0.5f)) << "not before it comes down";
    EXPECT_TRUE(scene.RunUntil(shakes, 2));
}

/// He strikes sooner for a while then.
TEST(Fighters, ABossRousesOnceWhenHalfOfHisHealthIsGone) {
    BattleScene scene;
    SceneObject::Create("Camera")->Add<Camera>();
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -6});
    MonsterActor& boss = scene.AddMonster("Scoop", {0, 0, 2});
    const Animator& animator = *boss.actionController->animator;
    const auto countRouses = [&](float health) {
        int count = 0;
        const AnimatorState* last = nullptr;
        scene.RunUntil(
            [&] {
                hero.actorStatus->SetHpRatio(1);
                boss.actorStatus->SetHpRatio(health);
                const AnimatorState* now = animator.GetCurrentStateInfo().state;
                // Counts the change into the state, not its frames. The exchange must run in each
                // frame to keep `last` right, so it stands first; `now` may be null, hence the
                // test after it.
                if (std::exchange(last, now) != now && now) count += now->name == "Rouse";
                return false;
            },
            30);
        return count;
    };
    // Both counts use the same boss in turn. 30 seconds at 0.7 rouse him not at all; at 0.6 he is
    // roused once, although he is held there for another 30.
    EXPECT_EQ(countRouses(0.7f), 0);
    EXPECT_EQ(countRouses(0.6f), 1);
}

// More often than not, in the first seconds after he has been roused.
TEST(Fighters, ARousedBossStrikesTwiceInARow) {
    constexpr int kFights = 4;
    const auto strikesAgain = [](const char* address, float aside) {
        BattleScene scene;
        SceneObject::Create("Camera")->Add<Camera>();
        PlayerActor& hero = scene.AddHero("Actor0201", {aside, 0, -6});
        MonsterActor& boss = scene.AddMonster(address, {0, 0, 2});
        const auto meansToStrikeAgain = [&](float health) {
            return scene.RunUntil(
                [&] {
                    hero.actorStatus->SetHpRatio(1);
                    boss.actorStatus->SetHpRatio(health);
                    return boss.monsterAI->standbyContinuousAttack;
                },
                25);
        };
        // At full health he must not mean to for 25 seconds; then the same boss is put at 0.45 and
        // has 25 more.
        EXPECT_FALSE(meansToStrikeAgain(1)) << address;
        return meansToStrikeAgain(0.45f);
    };
    for (const char* address : {"DrumMajor", "GreatBollard"}) {
        // Chance is given up to four fights, with the hero starting at x = 0, 1, 2 and 3. The
        // first in which the boss means to strike again ends the loop; `fights` reaches 4 when
        // none did.
        int fights = 0;
        while (fights < kFights && !strikesAgain(address, float(fights))) ++fights;
        EXPECT_LT(fights, kFights) << address;
    }
}

/// A blow that stuns may take him out of it, and he goes on with it afterwards.
TEST(Fighters, WhoGathersStrengthDoesNotBeginAnew) {
    int found = 0;
    for (const std::string& monster : AllMonsters()) {
        BattleScene scene;
        const AnimatorController& controller = ControllerOf(*LoadNow(monster));
        const auto gathers = [&](const std::string& name) {
            const AnimatorState* state = controller.Find(AnimatorHash(name));
            return state && std::ranges::any_of(SignalsOf<MeApplyAffector>(*state), [](const auto* signal) {
                       const auto* value =
                           TableDataManager::instance().FindAffectorValueTableData(signal->affectorValueId);
                       return value && eAffectorType(value->affectorId) == eAffectorType::ChargingAction;
                   });
        };
        for (const AnimatorState& state : controller.states)
            for (const auto* control : SignalsOf<PlayRandomStateWithCondition>(state))
                for (const RandomStateWithConditionInfo& entry : control->randomStateWithConditionInfoList) {
                    if (!gathers(entry.stateName)) continue;
                    ++found;
                    // Two ways keep him from starting over: the entry is chosen only while no
                    // ChargingAction runs, or it may be taken just once.
                    const bool waits = entry.useActorAffectorType && !entry.existActorAffectorTypeParameter &&
                                       entry.actorAffectorType == eAffectorType::ChargingAction;
                    EXPECT_TRUE(waits || entry.actionCountLimit == 1) << monster << ' ' << entry.stateName;
                }
    }
    // Without a single such entry the loops above would pass and prove nothing.
    EXPECT_GT(found, 0);
}

TEST(Fighters, NoOtherBossIsRousedAsHeIs) {
    BattleScene scene;
    std::map<std::string, const AnimatorController*> known;  // only a smaller one of the same has the same controller
    for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray) {
        if (!row.boss) continue;
        const AnimatorController& controller = ControllerOf(*LoadNow(row.monsterId));
        const std::vector<const MeEffect*> effects = SignalsOf<MeEffect>(*controller.Find(AnimatorHash("Rouse")));
        ASSERT_EQ(effects.size(), 1u) << row.monsterId;
        // Maps the name of an effect to the controller that used it first. A second boss with the
        // same effect passes only if he shares that controller.
        const auto [other, isNew] = known.try_emplace(effects.front()->effectData->name, &controller);
        EXPECT_TRUE(isNew || other->second == &controller) << row.monsterId << " is roused by " << other->first;
    }
}

TEST(Fighters, EveryBossHasALineOfHisOwnForThat) {
    BattleScene scene;
    UIString::instance().Initialize("ENG");
    // Compared with `boss`, so it works both ways: a boss without a line fails, and so does a line
    // for somebody who is no boss.
    for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray)
        EXPECT_EQ(UIString::instance().HasString("MonsterRoused_" + row.monsterId), row.boss) << row.monsterId;
}

/// Of all who fight alone against Pell, in shares of the whole.
TEST(Fighters, WhoWatchesIsSeldomHit) {
    const auto lostWith = [](float reactionSeconds) {
        float lost = 0;
        for (const std::string& address : AllMonsters()) {
            BattleScene scene;
            SceneObject::Create("Camera")->Add<Camera>();
            PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -6});
            const Ref<MonsterActor> monster(scene.AddMonster(address, {0, 0, 2}));
            scene.Frames(1);
            CarefulPlayer player(hero, {reactionSeconds});
            scene.RunUntil(
                [&] {
                    player.Steer();
                    // The loss is added before HP is filled up again, so it is counted once and
                    // does not pile up towards his fall.
                    lost += 1 - hero.actorStatus->GetHPRatio();
                    hero.actorStatus->SetHpRatio(1);
                    // The reference may be empty once the monster is gone, so it is asked first.
                    return !monster || monster->actorStatus->IsDie();
                },
                60);
        }
        return lost;
    };
    // A reaction time of 1e9 seconds means that he does not react within a fight. Were he to lose
    // 10 whole lives in sum, the one who reacts after 0.3 seconds must lose fewer than 4.
    EXPECT_LT(lostWith(0.3f), lostWith(1e9f) * 0.4f);
}

/// Those who strike fast lose most by frames that are too long.
TEST(Fighters, StrikeAsOftenAtAnyFrameRate) {
    const auto strikes = [](const std::string& character, int framesPerSecond) {
        constexpr int kSeconds = 30;
        BattleScene scene;
        PlayerActor& hero = scene.AddHero(character, {0, 0, -2});
        MonsterActor& monster = scene.AddMonster("Kettlecrab", Vec3(0));
        scene.Frames(1);
        monster.EnableAI(false);
        int count = 0;
        hero.cooltimeProcessor->ApplyCooltime("Attack", 0).cooltimeStartAction = [&] { ++count; };
        // Both rates cover 30 seconds: 900 frames at 30 per second, 4320 at 144.
        for (int frame = 0; frame < kSeconds * framesPerSecond; ++frame) {
            scene.Frames(1, 1.f / float(framesPerSecond));
            monster.actorStatus->SetHpRatio(1);
        }
        return count;
    };
    // The difference of 1 leaves room for a strike at the very end. If waits were rounded up to
    // whole frames, 0.31 seconds would become 10 frames or 0.333 at 30 per second, so 90 strikes
    // instead of 96, and the check would fail.
    for (const std::string& character : AllCharacters())
        EXPECT_NEAR(strikes(character, 30), strikes(character, 144), 1) << character;
}
