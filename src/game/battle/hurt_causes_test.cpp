/*
 * Checks that the texts about a fall name the right cause and say something of use. Some tests
 * feed HurtCauses by hand, some let a trap or a boss's attack strike a hero in a running scene.
 * The last one plays nothing: it goes through the animator states of all bosses and lists the
 * blows that have no words of their own. The helpers before it decide which blows need such words.
 */
#include "game/battle/hurt_causes.h"

#include <fmt/format.h>

#include <algorithm>

#include "data/affector_rows.h"
#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "game/attacks/effect_signals.h"
#include "game/attacks/hit_signals.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_type.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/field/trap.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/road_player_testing.h"

/// Whoever has fallen reads what felled him, in words.
TEST(HurtCauses, NameWhoeverItWasAndWhatHelps) {
    TestScene scene("new");
    HurtCauses& causes = HurtCauses::instance();
    for (const MonsterTableData& monster : TableDataManager::instance().monsterTable.dataArray)
        for (int cause = 0; cause < int(eHurtBy::Amount); ++cause) {
            // The share is 1 by default, far more than a scratch, so Worst picks the entry just
            // added and each round reads its own texts.
            causes.Add(eHurtBy(cause), nullptr, monster.monsterId);
            const std::string told = causes.TellWinner() + causes.AnswerToWorst();
            EXPECT_EQ(told.find("UID:"), std::string::npos) << told;
        }
}

/// He remembers the last blow. A scratch after it is not what felled him, nor what he has long forgotten.
TEST(HurtCauses, TellWhichBlowItWas) {
    TestScene scene("new");
    HurtCauses& causes = HurtCauses::instance();
    causes.Add(eHurtBy::Ground, nullptr, "Puddle", 1, 0.3f);
    causes.Add(eHurtBy::Touch, nullptr, "Netling", 1, 0.35f);
    causes.Add(eHurtBy::Ground, nullptr, "Puddle", 1, 0.3f);
    causes.Add(eHurtBy::Shot, nullptr, "Spitreed", 1, 0.05f);
    // From the back, the shot's 0.05 is below the 0.1 of a scratch and is passed over. Next comes
    // the merged Puddle, whose second blow took 0.3.
    EXPECT_EQ(causes.worst(), eHurtBy::Ground);
    EXPECT_TRUE(causes.TellWinner().starts_with("The Puddle won")) << causes.TellWinner();
    // Netling now has 0.35 + 0.2 = 0.55 against 0.6 for the Puddle, but 0.2 is no scratch, so the
    // newer blow wins without comparing sums.
    causes.Add(eHurtBy::Touch, nullptr, "Netling", 1, 0.2f);
    EXPECT_EQ(causes.worst(), eHurtBy::Touch) << "the ground took more, but before";
    // 40 seconds are five halvings, a factor of 1/32. The Puddle's 0.6 shrinks to about 0.02, so
    // even the new scratch of 0.05 has taken more, and no heavier blow is recent enough to go
    // before it.
    scene.Run(40);
    causes.Add(eHurtBy::Shot, nullptr, "Spitreed", 1, 0.05f);
    EXPECT_EQ(causes.worst(), eHurtBy::Shot);
}

// The tip blamed rings that burst, whatever had hurt him.
TEST(HurtCauses, TellTrapsApart) {
    TestScene scene("new");
    RoadPlayer player(scene);
    // A reference to the manager's own field, so it is filled as soon as the run has made its
    // hero.
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    ASSERT_TRUE(player.PlayUntil([&] { return bool(hero); }, 60));
    const Ref<SceneObject> vent = Instantiate(LoadNow("SteamVent"), hero->transform().position(), kNoRotation);
    const auto fallsIn = [&](const char* answer) {
        vent->Get<Trap>()->answerId = answer;
        // Taken before the trap can strike with the new answer. The wait ends when the text
        // differs, so each call has to lead to another text than the one before.
        const std::string last = HurtCauses::instance().AnswerToWorst();
        return scene.RunUntil(
            [&] {
                // Done at each check, so that the trap stays under a hero who moves.
                vent->transform.SetPosition(hero->transform().position());
                return HurtCauses::instance().AnswerToWorst() != last;
            },
            3);
    };
    ASSERT_TRUE(fallsIn(""));
    EXPECT_EQ(HurtCauses::instance().AnswerToWorst(), GetString("GameUI_FelledLasting"));
    // Another answer makes an entry of its own in HurtCauses instead of merging with the first,
    // though the trap is the same.
    ASSERT_TRUE(fallsIn("GameUI_FelledCold"));
    EXPECT_EQ(HurtCauses::instance().AnswerToWorst(), GetString("GameUI_FelledCold"));
}

// "A step to the side lets shots fly past": of all that flies there, which?
TEST(HurtCauses, NameTheShotsOfABoss) {
    const std::pair<const char*, const char*> kShots[]{
        {"MothQueen", "Lamps"}, {"PairedMoth", "Lamps"},   {"MotherNet", "TornNet"}, {"WalkingLight", "Beam"},
        {"Undertow", "Spray"},  {"WrongMoon", "Moonlets"}, {"FogWarden", "Blasts"},  {"FogWarden", "Rounds"},
        {"OldSong", "Echo"},    {"Organist", "Fugue"}};
    for (const auto& [boss, attack] : kShots) {
        SCOPED_TRACE(testing::Message() << boss << " " << attack);
        BattleScene scene;
        UIString::instance().Initialize("ENG");
        BattleManager::instance();
        const PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, 0});
        MonsterActor& monster = scene.AddMonster(boss, {0.7f, 0, 3});
        scene.Frames(2);
        // Otherwise the boss could choose another attack than the one played below, and its blow
        // would be judged instead.
        monster.EnableAI(false);
        // The hero stands at the origin and the boss at 3 along z, so it has to look backwards to
        // aim at him.
        monster.transform().SetRotation(LookRotation(kForward * -1.f));
        monster.actionController->animator->Play(AnimatorHash(attack));
        // Less than full health is the sign that something has struck; without it there would be
        // no cause to read.
        EXPECT_TRUE(scene.RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 6));
        const std::string told = HurtCauses::instance().AnswerToWorst();
        EXPECT_FALSE(told.empty());
        // AnswerToWorst gives the general text for shots just where it finds no words of the
        // attack or the boss.
        EXPECT_FALSE(told.ends_with(GetString("GameUI_FelledShot"))) << told;
    }
}

namespace {

/// Ground that is red until it strikes is known by that.
bool IsPlainGround(const MeHitObject& hit) {
    // All three have to hold: what flies, brings a further hit object or goes on hurting needs
    // words of its own.
    return hit.speed == 0 && !hit.hitObjectPrefab && !hit.IsLastingGround();
}

bool HurtsHeroes(const MeHitObject& hit) {
    // One affector of base damage is enough. Ids without a row in the table count as harmless
    // here.
    return hit.teamCheckType == Team::eTeamCheckFilter::Enemy &&
           std::ranges::any_of(hit.affectorValueIdList, [](const std::string& id) {
               const AffectorValueTableData* row = TableDataManager::instance().FindAffectorValueTableData(id);
               return row && row->affectorId == int(eAffectorType::BaseDamage);
           });
}

/// Blows of that attack after which he would read the same as after any other.
std::vector<std::string> BlowsWithoutWords(const AnimatorState& attack) {
    // A toast explains the whole attack, wherever it stands among the behaviours. So blows are
    // collected first and dropped only at the end, as the toast may come after them.
    bool isExplained = false;
    std::vector<std::string> blows;
    for (const StateBehaviourRecipe& behaviour : attack.behaviours) {
        // A toast that is shown for no time, or whose string does not exist, explains nothing.
        if (const auto* toast = dynamic_cast<const MeBattleToast*>(behaviour.original.get()))
            isExplained |= toast->showTime > 0 && UIString::instance().HasString(toast->toastStringId);
        const auto* signal = dynamic_cast<const MeHitObjectSignal*>(behaviour.original.get());
        if (signal && signal->meHit && HurtsHeroes(*signal->meHit) && !IsPlainGround(*signal->meHit) &&
            !UIString::instance().HasString(signal->meHit->answerId))
            blows.push_back(fmt::format("{} at {}", attack.name, signal->StartTime));
    }
    return isExplained ? std::vector<std::string>() : blows;
}

}  // namespace

// "A shot hit you", and he had walked into a lighthouse's red light.
TEST(HurtCauses, EachBlowOfABossHasWordsOfItsOwn) {
    BattleScene scene;
    UIString::instance().Initialize("ENG");
    for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray)
        if (row.boss)
            for (const AnimatorState& attack : ControllerOf(*LoadNow(row.monsterId)).states)
                for (const std::string& blow : BlowsWithoutWords(attack))
                    ADD_FAILURE() << row.monsterId << ": " << blow;
}
