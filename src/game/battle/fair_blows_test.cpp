/*
 * Plays monsters' attacks against a hero who does not fight back, and checks that what hurts him
 * was shown beforehand. StagedAttack sets up such a duel for one animator state and refills his HP
 * at each reading, so that losses can be told apart. FindUnfairBlow judges the duel for a hero who
 * steps out of what is drawn, MeasureSurprise for one who does not dodge. The parameterised tests
 * run over the monster table, split into parts.
 */
#include <functional>
#include <map>

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/soft_shape.h"
#include "game/attacks/effect_signals.h"
#include "game/attacks/hit_signals.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_type.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/blow_watch_testing.h"
#include "game/battle/collider_util.h"
#include "game/battle/drawn_danger_testing.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/hitobject/light_fan.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

namespace {

/// Just outside of all that is drawn, rather in that direction, and not into whoever strikes: he hurts by touch. Where
/// he is when there is no such place.
Vec3 StepOut(const Vec3& from, const Vec3& direction, const MonsterActor* foe = nullptr) {
    // A place may lie up to 11 units from the middle on each axis, so the search reaches 22, from
    // one edge across to the other.
    constexpr float kStep = 0.04f, kField = 11, kArmsLength = 0.6f;
    const float reach = foe ? ColliderUtil::GetRadius(foe->GetCollider()) + kArmsLength : 0;
    const auto isAtFoe = [&](const Vec3& place) {
        return foe && Length(Flat(place - foe->transform().position())) < reach;
    };
    const DrawnDanger drawn;
    if (!drawn.Covers(from)) return from;
    // The wished direction is tried alone first, out to the end, and wins even if another has a
    // nearer place. Then 16 directions, 22.5 degrees apart, are tried ring by ring, which gives
    // the nearest place to within a step of 0.04.
    for (const int directions : {1, 16})
        for (float way = kStep; way < 2 * kField; way += kStep)
            for (int i = 0; i < directions; ++i) {
                const Vec3 place = from + AngleAxis(22.5f * float(i), kUp) * direction * way;
                const bool isOnField = std::max(std::fabs(place.x), std::fabs(place.z)) < kField;
                if (isOnField && !isAtFoe(place) && !drawn.Covers(place)) return place;
            }
    return from;
}

// The hit must make lasting ground, belong to the monsters' team and carry at least one base
// damage value; an id without a row counts as harmless.
bool IsHurtingGroundOfFoe(const HitObject& hit) {
    const auto hurts = [](const std::string& id) {
        const AffectorValueTableData* row = TableDataManager::instance().FindAffectorValueTableData(id);
        return row && row->affectorId == int(eAffectorType::BaseDamage);
    };
    return hit.signal() && hit.signal()->IsLastingGround() &&
           hit.statusStructForHitObject().teamId == Team::DefaultMonster &&
           std::ranges::any_of(hit.signal()->affectorValueIdList, hurts);
}

/// What breaks the one rule of all danger: red ground fills and strikes when it is full, ground that hurts as long as
/// one stands on it never looks like that.
std::string FindWrongLook() {
    for (const Renderer* renderer : Renderer::All()) {
        const SceneObject& object = renderer->object();
        const auto* shape = dynamic_cast<const SoftShape*>(renderer);
        const bool isRed = shape && shape->color.r > 0.8f && shape->color.g < 0.4f;
        if (isRed && FillsUp(shape->shape) && !object.GetInParents<AttackIndicator>() &&
            !object.GetInParents<HurtingGround>())
            return object.name + " never fills";
        const auto* hit = object.GetInParents<HitObject>();
        if (hit && IsHurtingGroundOfFoe(*hit) && !hit->object().GetInChildren<HurtingGround>() &&
            !hit->object().GetInChildren<LightFan>())
            return hit->object().name + " hurts like nothing else";
    }
    return "";
}

template <class Signal>
bool Has(const AnimatorState& state) {
    return std::any_of(state.behaviours.begin(), state.behaviours.end(), [](const StateBehaviourRecipe& behaviour) {
        return dynamic_cast<const Signal*>(behaviour.original.get());
    });
}

/// One attack of a monster at a hero who stands before it, and does nothing else.
struct StagedAttack {
    // Members are built in this order, and the other two are put into the scene, so it has to stay
    // declared first.
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -3});
    MonsterActor& foe;

    StagedAttack(const std::string& monster, const AnimatorState& attack, bool isNear)
        : foe(scene.AddMonster(monster, {0, 0, 1})) {
        // The foe finds its target by itself, so its AI stays on until it has one, for two seconds
        // at most. Afterwards both go off, to leave the staged attack undisturbed.
        scene.RunUntil([&] { return foe.targetingProcessor->GetTargetCount() > 0; }, 2);
        hero.EnableAI(false);
        foe.EnableAI(false);
        scene.Run(0.2f);
        // Either may have moved or been hurt while the AI ran, so places and HP are set anew.
        foe.transform().SetPosition({0, 0, 1});
        hero.actorStatus->SetHpRatio(1);
        foe.actionController->animator->CrossFade(AnimatorHash(attack.name), 0.05f);
        const float touch = ColliderUtil::GetRadius(foe.GetCollider()) + ColliderUtil::GetRadius(hero.GetCollider());
        // Near leaves a gap of 0.8 between the bodies whatever their size: radii of 0.5 and 1 put
        // the centres 2.3 apart. Far is 4 between centres, so the hero is at z -3.
        hero.transform().SetPosition(foe.transform().position() - kForward * (isNear ? touch + 0.8f : 4.f));
    }

    /// What he has lost since the last time, as a share of his HP.
    float TakeLoss() {
        // Refilling makes each call measure from full HP: a drop to 0.85 gives 0.15, and the next
        // call without a blow gives 0.
        const float loss = 1 - hero.actorStatus->GetHPRatio();
        hero.actorStatus->SetHpRatio(1);
        return loss;
    }
};

/// What hurts somebody who leaves all that is drawn and waits just beside it; shots are seen by themselves.
std::string FindUnfairBlow(const std::string& monster, const AnimatorState& attack, float aside, bool isNear) {
    StagedAttack staged(monster, attack, isNear);
    Vec3 place = staged.hero.transform().position();
    std::string unfair;
    bool isCaught = false;
    // The run goes on 1.5 seconds after the animation, since what an attack has set loose can
    // strike later, and stops at the first fault.
    staged.scene.RunUntil(
        [&] {
            // An angle of 0 sends him straight back from the foe, 90 to the side. He starts from
            // his last place, so he moves on when that becomes covered, and a push does not carry
            // him off.
            place = StepOut(place, AngleAxis(aside, kUp) * -kForward, &staged.foe);
            staged.hero.transform().SetPosition(place);
            const bool isHurt = staged.TakeLoss() > 0;
            // Once he is in danger with no place to go, this stays set until the end: later blows
            // are excused, while the look is still checked.
            isCaught |= DrawnDanger().Covers(place);  // some leave no way out without pillars
            const HurtCauses& causes = HurtCauses::instance();
            if (isHurt && causes.last() != eHurtBy::Shot && !isCaught)
                unfair = causes.TellWinner() + " " + causes.AnswerToWorst();
            if (unfair.empty()) unfair = FindWrongLook();
            return !unfair.empty();
        },
        attack.length + 1.5f);
    return unfair;
}

/// Since when the oldest of the shots at him is in the air.
double FirstShotAt() {
    // Without a shot in the air this stays at the present moment, which the caller reads as no
    // warning at all.
    double first = Time::now();
    for (const Renderer* renderer : Renderer::All()) {
        const auto* hit = renderer->object().GetInParents<HitObject>();
        if (hit && hit->hitObjectMovement() && hit->statusStructForHitObject().teamId == Team::DefaultMonster)
            first = std::min(first, hit->createTime());
    }
    return first;
}

/// The most that somebody who stands there loses within a second that began without any sign.
float MeasureSurprise(const std::string& monster, const AnimatorState& attack, bool isNear) {
    constexpr double kNotice = 0.6, kAtOnce = 1;  // seconds
    StagedAttack staged(monster, attack, isNear);
    double redSince = Time::now(), surprisedAt = -kAtOnce;
    float lost = 0, most = 0;
    staged.scene.RunUntil(
        [&] {
            const double now = Time::now();
            const float loss = staged.TakeLoss();
            // Red under him or a shot in flight warns him, whichever is older, and 0.6 seconds of
            // it are enough.
            const bool isSeen = now - std::min(redSince, FirstShotAt()) >= kNotice;
            // A loss outside the running window starts a new sum, and opens a window if nothing
            // had warned him. Inside it all losses add up: 0.1 without a sign at second 2 and 0.15
            // at 2.5 give 0.25, while a warned blow at 3.2 adds nothing.
            if (loss > 0 && now - surprisedAt > kAtOnce) {
                lost = 0;
                if (!isSeen) surprisedAt = now;
            }
            if (loss > 0 && now - surprisedAt <= kAtOnce) most = std::max(most, lost += loss);
            // Red has to cover him without a break: each step in which it does not starts the time
            // again.
            if (!DrawnDanger().Covers(staged.hero.transform().position())) redSince = now;
            return false;
        },
        attack.length + 1.5f);
    return most;
}

}  // namespace

TEST(FairBlows, SteamHurtsNobodyBesideItsRing) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    Instantiate(LoadNow("SteamVent"), Vec3(0), kNoRotation);
    // The vent gets a frame first: with nothing drawn yet, StepOut would give back the middle
    // itself.
    scene.Frames(1);
    const Vec3 beside = StepOut(Vec3(0), kRight);
    const auto isHurtAt = [&](const Vec3& place) {
        return scene.RunUntil(
            [&] {
                hero.transform().SetPosition(place);
                return hero.actorStatus->GetHPRatio() < 1;
            },
            3);
    };
    // The free place has to come first, because HP are not refilled here: after a blow he would
    // count as hurt anywhere.
    EXPECT_FALSE(isHurtAt(beside));
    EXPECT_TRUE(isHurtAt(beside * 0.8f));
}

TEST(FairBlows, GroundStaysRedUntilWhoeverRollsAlongItHasPassed) {
    BattleScene scene;
    scene.AddHero("Actor0201", {4, 0, -6}).EnableAI(false);
    MonsterActor& bottle = scene.AddMonster("LastLetter", {0, 0, 5});
    scene.Run(0.2f);
    bottle.EnableAI(false);
    // Turned by 180 degrees it rolls towards smaller z, so 3 units along -kForward lies ahead of
    // it, both now and at the second look.
    bottle.transform().SetPose({0, 0, 5}, AngleAxis(180, kUp));
    bottle.actionController->animator->CrossFade(AnimatorHash("Tumble"), 0.05f);
    const float start = bottle.transform().position().z;
    ASSERT_TRUE(scene.RunUntil([&] { return bottle.transform().position().z < start - 2; }, 5)) << "it rolls";
    EXPECT_TRUE(DrawnDanger().Covers(bottle.transform().position() - kForward * 3.f));
    scene.Run(2);
    EXPECT_FALSE(DrawnDanger().Covers(bottle.transform().position() - kForward * 3.f));
}

TEST(FairBlows, GroundIsRedEachTimeThatSomethingFallsThere) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -3});
    MonsterActor& boss = scene.AddMonster("Gardener", {0, 0, 1});
    ASSERT_TRUE(scene.RunUntil([&] { return boss.targetingProcessor->GetTargetCount() > 0; }, 2));
    hero.EnableAI(false);
    boss.EnableAI(false);
    // The state is played twice in one fight, since a sign shown on the first fall alone would
    // pass a single round.
    for (const char* time : {"first", "second"}) {
        boss.actionController->animator->CrossFade(AnimatorHash("DriveOff"), 0.05f);
        EXPECT_TRUE(scene.RunUntil([&] { return DrawnDanger().Covers(hero.transform().position()); }, 2)) << time;
        scene.Run(2);
    }
}

// Captain Pitch let somebody stand in his corner for thirteen seconds.
TEST(FairBlows, BossesComeForWhoeverStandsStill) {
    constexpr double kCalm = 9.5, kFight = 60;  // seconds
    for (const char* boss : {"LongFuse", "ClockBoiler", "QuarterChime", "CaptainPitch", "WrongMoon"}) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201", {-4, 0, -5});
        scene.AddMonster(boss, {0, 0, 3});
        hero.EnableAI(false);
        double struckAt = Time::now(), calm = 0;
        scene.RunUntil(
            [&] {
                // The gap is measured before a blow resets it, so the one ending now still counts:
                // blows at seconds 4 and 12 give a calm of 8.
                calm = std::max(calm, Time::now() - struckAt);
                if (hero.actorStatus->GetHPRatio() < 1) struckAt = Time::now();
                hero.actorStatus->SetHpRatio(1);
                return false;
            },
            kFight);
        EXPECT_LT(calm, kCalm) << boss;
    }
}

// The parameter is the part of the monster table to test, from 0 to 5.
class BlowsOfMonsters : public testing::TestWithParam<int> {};

// There are many, and each part is a process of its own.
constexpr int kParts = 6;

std::vector<std::string> MonstersOfPart(int part, bool onlyBosses) {
    BattleScene scene;
    std::vector<std::string> monsters;
    // The counter moves on just for rows that pass the filter, so bosses are dealt out evenly too:
    // part 1 gets the second, eighth and fourteenth.
    for (int i = 0; const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray)
        if ((row.boss || !onlyBosses) && i++ % kParts == part) monsters.push_back(row.monsterId);
    return monsters;
}

std::vector<AnimatorState> AttacksOf(const std::string& monster) {
    BattleScene scene;
    std::vector<AnimatorState> attacks;
    for (const AnimatorState& state : ControllerOf(*LoadNow(monster)).states)
        if (Has<MeAttackIndicatorSignal>(state) || Has<MeHitObjectSignal>(state)) attacks.push_back(state);
    return attacks;
}

TEST_P(BlowsOfMonsters, StrikeNobodyBesideWhatIsDrawn) {
    for (const std::string& monster : MonstersOfPart(GetParam(), false))
        for (const AnimatorState& attack : AttacksOf(monster)) {
            // He leaves backwards and sideways in separate runs, as one way out may be struck
            // where the other is not.
            for (const float aside : {0.f, 90.f})
                EXPECT_EQ(FindUnfairBlow(monster, attack, aside, false), "")
                    << monster << ", " << attack.name << ", " << aside;
            if (Has<MeAttackIndicatorSignal>(attack)) {  // others end what has been drawn before
                EXPECT_EQ(FindUnfairBlow(monster, attack, 0, true), "") << monster << ", " << attack.name << ", near";
            }
        }
}

// The Gardener's water took half of somebody's HP within two seconds, and nothing had been red.
TEST_P(BlowsOfMonsters, TakeNoMoreThanOneBlowWithoutASign) {
    constexpr float kOneBlow = 0.21f;  // of his HP: on the first road none takes more
    for (const std::string& boss : MonstersOfPart(GetParam(), true))
        for (const AnimatorState& attack : AttacksOf(boss))
            for (const bool isNear : {false, true})
                EXPECT_LE(MeasureSurprise(boss, attack, isNear), kOneBlow)
                    << boss << ", " << attack.name << (isNear ? ", near" : "");
}

/// A blow that nobody sees coming teaches nothing.
TEST_P(BlowsOfMonsters, AreSeenInTimeToWalkOutOfThem) {
    constexpr float kSeconds = 40, kByChance = 0.34f;  // of its blows: somebody pushed him, or he had just turned
    for (const std::string& monster : MonstersOfPart(GetParam(), false)) {
        std::map<std::string, std::vector<WatchedBlow>> attacks;
        for (const WatchedBlow& blow : WatchBlows(monster, kSeconds)) attacks[blow.attack].push_back(blow);
        for (const auto& [attack, blows] : attacks) {
            // One unseen blow is forgiven even for a rare attack: of 2 blows 1 may be unseen, of
            // 12 blows 4, as 0.34 times 12 is 4.08.
            const auto unseen = std::ranges::count_if(blows, std::not_fn(&WatchedBlow::IsFair));
            EXPECT_LE(float(unseen), std::max(kByChance * float(blows.size()), 1.f)) << monster << ", " << attack;
        }
    }
}

// The range stops before kParts and has to follow it, or some rows would be tested by nobody.
INSTANTIATE_TEST_SUITE_P(Parts, BlowsOfMonsters, testing::Range(0, kParts));
