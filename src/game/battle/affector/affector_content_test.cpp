/*
 * Goes through the effect tables and tries them against the code that reads them. The first tests
 * compare rows with kSlots, the list of columns each type reads, and look for the templates and
 * further effects that the rows name. The later ones run effects and perks in small fights, some
 * only for errors, some for the damage done. A new type of effect needs an entry in kSlots, or its
 * rows fail here. Most tests loop over whole tables, so new rows are covered without a change.
 */
#include <map>
#include <set>

#include "data/number_text.h"
#include "engine/animation/animator.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/movement/base_character_controller.h"
#include "game/attacks/effect_signals.h"
#include "game/attacks/hit_signals.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/affector/affector_base.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/skill_processor.h"
#include "game/battle/targeting_processor.h"

// The effects in the tables, checked against what the classes read.

namespace {

using Row = AffectorValueLevelTableData;
using enum eAffectorType;

/// The columns that mean something: f, i and s with their number. Those with @ name a template.
const std::map<eAffectorType, std::string> kSlots{
    {BaseDamage, "f1 f2 f3 f4 i1 i2 i3 s1 s2 s4"},
    {AddForce, "f1 f2 f3 f4 i1 i2 i3"},
    {ChangeActorStatus, "f1 f2 i1 i2 i3 s4@"},
    {DefaultContainer, "f1 f2 s1"},
    {CannotAction, "f1"},
    {CannotMove, "f1 s3@"},
    {Cold, "f1 f2 f3 i1 i3 s1@ s2 s3@ s4@"},
    {CallAffectorValue, "f1 f2 i1 i2 i3 s2"},
    {ReduceDamage, "f1 f2 f3 f4 i1 s4@"},
    {Heal, "f2 f3 f4 i1"},
    {HealOverTime, "f1 f2 f3 f4 i1 i2"},
    {ReflectDamage, "f1 f2"},
    {AddAttackByHp, "f1 f2 f3 i1"},
    {AddCriticalDamageByTargetHp, "f1 f2"},
    {AddAttackOnSameTarget, "f1 f2 f3 f4 i1 i2 s1@ s2"},
    {Echo, "f1 f2 f3 f4 i1 s1@ s2@ s3@"},
    {ImmortalWill, "f1 f2 i1"},
    {CreateHitObject, "i1 i2 i3 s1@"},
    {EnlargeDamage, "f1 f2"},
    {RemoveColliderHitObject, "f1 f2 f3 i2 i3 s1 s4@"},
    {ChangeAttackStateByDistance, "f1 i1 s1"},
    {TimeSlow, "f1 f2 s3"},
    {MonsterThroughHitObject, "i1"},
    {RicochetHitObject, "i1"},
    {BounceWallQuadHitObject, "i1"},
    {ParallelHitObject, "f2 i1"},
    {DiagonalNwayGenerator, "i1"},
    {LeftRightNwayGenerator, "i1"},
    {BackNwayGenerator, "i1"},
    {RepeatHitObject, "f2 i1"},
    {RicochetDistanceHitObject, "f2"},
    {LifeTimeHitObject, "f1 f2 s4@"},
    {CountBarrier, "f1 i2 s1 s3@ s4@"},
    {Invincible, "f1 i3"},
    {InvincibleTortoise, "f1 s1 s2"},
    {Burrow, "f1 f3 f4 i2 i3 s1 s2 s3@ s4"},
    {DropAdjust, "f2 f3 f4"},
    {SlowHitObjectSpeed, "f1 f2 s4@"},
    {DefenseStrongDamage, "f1 f2 f3 s1 s4@"},
    {HealSpOnHit, "f1 f2 f3"},
    {PaybackSp, "f1 f2 f3"},
    {Vampire, "f1 f2 f3 f4"},
    {Rush, "f1 f2 f3 f4 i1 i2 i3 s1 s2 s3 s4"},
    {TeleportTargetPosition, "f1 f2 f3 f4 i1 s1 s2 s4@"},
    {Suicide, "f1 i1 s1"},
    {AttackOnMoving, "f1 f2 f3 s1@ s2@ s3@ s4"},
    {Jump, "f1 f2 f4 i1 s1"},
    {HealSpOnDamage, "f1 f2 i1"},
    {AddSpGainByHp, "f1 f2 i1"},
    {ChangeHitColliderSize, "f1 f2"},
    {AddAttackByContinuousKill, "f1 f2"},
    {Resurrect, "f1 s1"},
    {CreateHitObjectMoving, "f1 f2 i1 s1"},
    {Cast, "f1 s1 s2"},
    {ChargingAction, "f1 f2 i1 s1 s2 s3@"},
    {OnMoveBuff, "f1 f3 f4 s2@ s3@ s4@"},
    {OnOffCollider, "f1 i1 s3@ s4@"},
    {PaybackSpFull, "f1"},
    {ChangeAttackState, "f1 f2 i1 i2 i3 s1 s2 s3 s4"},
    {ChangeAttackStateByTime, "f1 f2 s1 s2"},
    {AttackWeightHitObject, "f1 f2 f3 i2 i3 s2"},
    {CertainHpHitObject, "f2 i1 i2 s2 s3 s4"},
    {PositionBuff, "f1 f2 f3 f4 i1 i2 s3@ s4@"},
    {DelayedBaseDamage, "f1 f2 i3 s4@"},
    {MonsterSleeping, "f1 f2 s1 s2 s3"},
    {AutoSideAttack, "f2 f3 s1@"},
    {InstantDeath, "f1 f2"},
    {ReduceContinuousDamage, "f1 f2 f3"},
    {AddAttackRange, "f1 f2 s1@ s3@ s4@"},
    {StandFast, "f1 f2 s4@"},
    {CreateWall, "f1 f2 f3 s1@"},
    {AddActorState, "s1"},
    {RemoveCannotAction, "f1 s2@ s3@ s4@"},
    {HealForAttacker, "f2 f3 i1 s4@"},
    {Rotate, "f1 f2 s1"},
    {GiveAffectorValue, "i1 s1 s2 s4@"},
    {ArcFormHitObject, "f1 i1"},
    {AddGeneratorCreateCount, "i1"},
    {StrikeForm, "f1 f2 f3 f4 i1 i2 i3 s4@"},
    {WallThroughHitObject, "f1 f2 f3 f4 i1 i2"},
    {ToolStrike, "f2 i1 s1 s2 s3"},
};

/// What a row holds, by column.
std::map<std::string, std::string> FilledSlots(const Row& row) {
    // Zero and empty text count as not filled, so a row with fValue2 = 0.5 and iValue1 = 3 gives
    // the keys f2 and i1 alone.
    std::map<std::string, std::string> filled;
    int number = 0;
    // The count goes up in the condition, for skipped columns too, so that a key keeps the number
    // of its column.
    for (const float value : {row.fValue1, row.fValue2, row.fValue3, row.fValue4})
        if (++number; value != 0) filled['f' + std::to_string(number)] = NumberText(value);
    number = 0;
    for (const int value : {row.iValue1, row.iValue2, row.iValue3})
        if (++number; value != 0) filled['i' + std::to_string(number)] = std::to_string(value);
    number = 0;
    // The fourth text is optional in the row; a missing one counts as empty.
    for (const std::string& value : {row.sValue1, row.sValue2, row.sValue3, row.sValue4.value_or("")})
        if (++number; !value.empty()) filled['s' + std::to_string(number)] = value;
    return filled;
}

/// Those that a fighter has from the start and those that his attacks apply.
std::vector<std::string> EffectsOf(const Actor& fighter) {
    // An id may come up several times, which only repeats a check.
    const TableDataManager& tables = TableDataManager::instance();
    std::vector<std::string> ids;
    const auto add = [&](const std::vector<std::string>& more) { ids.insert(ids.end(), more.begin(), more.end()); };
    // Only monsters have a row here. For an actor without one, skills and animation signals are
    // all there is.
    if (const auto* monster = tables.FindMonsterTableData(fighter.actorId)) add(monster->passiveAffectorValueId);
    for (const SkillTableData& skill : tables.skillTable.dataArray)
        if (skill.actorId == fighter.actorId) add(skill.tableAffectorValueId);
    // What attacks apply is named by signals on the animator's states, so each state's behaviours
    // are searched for the two kinds that carry effect ids.
    for (const AnimatorState& state : ControllerOf(fighter.object()).states)
        for (const StateBehaviourRecipe& behaviour : state.behaviours) {
            if (const auto* signal = dynamic_cast<const MeApplyAffector*>(behaviour.original.get()))
                ids.push_back(signal->affectorValueId);
            // A hit signal may come without hit data and is then passed over.
            if (const auto* signal = dynamic_cast<const MeHitObjectSignal*>(behaviour.original.get());
                signal && signal->meHit)
                add(signal->meHit->affectorValueIdList);
        }
    return ids;
}

}  // namespace

/// What is missing at its moment is simply not seen.
TEST(AffectorContent, FightersBringWhatTheirEffectsShow) {
    TestFight fight;
    const TableDataManager& tables = TableDataManager::instance();
    std::vector<std::string> fighters;
    // Characters are loaded by the address in their row, monsters by their id.
    for (const ActorTableData& row : tables.actorTable.dataArray) fighters.push_back(row.prefabAddress);
    for (const MonsterTableData& row : tables.monsterTable.dataArray) fighters.push_back(row.monsterId);
    for (const std::string& address : fighters) {
        const Actor& fighter = *LoadNow(address)->Get<Actor>();
        // Both lists count, whether a template is kept for the fighter alone or for the whole
        // battle.
        std::set<std::string> brought;
        for (const auto* list : {&fighter.commonPoolPreloadObjectList, &fighter.selfPassivePreloadObjectList})
            for (const Ref<SceneObject>& prefab : *list) brought.insert(prefab->name);
        for (const std::string& id : EffectsOf(fighter)) {
            const auto* value = tables.FindAffectorValueTableData(id);
            // Level 1 stands for the effect here. ColumnsMeanSomething looks at the rows of all
            // levels, but only at whether their templates exist.
            const Row* row = tables.FindAffectorValueLevelTableData(id, 1);
            if (!value || !row) {
                // Reported and passed over, so that one wrong id does not hide what else is
                // missing.
                ADD_FAILURE() << address << " names the effect \"" << id << "\", which no table has";
                continue;
            }
            // Throws for a type without an entry; ColumnsMeanSomething reports that case row by
            // row.
            const std::string& slots = kSlots.at(eAffectorType(value->affectorId));
            // Only a slot marked with @ has to be brought. For "f1 s3@" the text in s3 must be the
            // name of a listed template, while f1 is let through.
            for (const auto& [slot, text] : FilledSlots(*row))
                EXPECT_TRUE(slots.find(slot + '@') == std::string::npos || brought.contains(text))
                    << address << " shows no " << text;
        }
    }
}

TEST(AffectorContent, ColumnsMeanSomething) {
    TestFight fight;
    const TableDataManager& tables = TableDataManager::instance();
    // Every level of every effect is looked at, whether or not a fighter uses it.
    for (const Row& row : tables.affectorValueLevelTable.dataArray) {
        SCOPED_TRACE(row.idForVlookup);
        const auto* value = tables.FindAffectorValueTableData(row.affectorValueId);
        // Ends the whole test, unlike the checks below, since without its type nothing can be said
        // about the row.
        ASSERT_TRUE(value);
        const auto slots = kSlots.find(eAffectorType(value->affectorId));
        if (slots == kSlots.end()) {
            ADD_FAILURE() << "say above which columns this kind of effect reads";
            continue;
        }
        for (const auto& [slot, text] : FilledSlots(row)) {
            // A filled column that the type does not read is most likely a number in the wrong
            // place. The search is for part of the text, so s4 is found in "s4@" as well.
            EXPECT_NE(slots->second.find(slot), std::string::npos) << "nobody reads " << slot;
            if (slots->second.find(slot + '@') != std::string::npos) {
                EXPECT_TRUE(Content::HasTemplates(text)) << text;
            }
        }
        // What an effect calls has to be there at its own level.
        const bool calls = slots->first == CallAffectorValue || (row.iValue2 == 1 && slots->first != Burrow);
        // Besides CallAffectorValue, a 1 in iValue2 marks a row that calls the effects listed in
        // sValue2. Burrow uses that column otherwise and is left out. A row of level 3 needs a
        // level 3 row for each effect in its list.
        if (!calls || row.sValue2.empty()) continue;
        for (const std::string& id : BattleInstanceManager::instance().GetCachedString2StringList(row.sValue2))
            EXPECT_TRUE(tables.FindAffectorValueLevelTableData(id, row.level)) << id;
    }
}

// Says nothing about what an effect does, only that it can be applied to a monster and to a player
// and runs for some frames without an error in the log.
TEST(AffectorContent, EveryEffectRuns) {
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    for (const Row& row : TableDataManager::instance().affectorValueLevelTable.dataArray) {
        SCOPED_TRACE(row.idForVlookup);
        MonsterActor& monster = fight.AddMonster("Mudeel");
        HitParameter hit = HitOf(&player, 10);
        // The level travels with the hit, so each row is tried at its own.
        hit.statusStructForHitObject.skillLevel = row.level;
        for (Actor* actor : {static_cast<Actor*>(&monster), static_cast<Actor*>(&player)}) {
            const bool refused = !row.conditionValueId.empty();
            // Applying comes first in the expression, so a row with a condition is run too; it is
            // merely allowed to be refused.
            EXPECT_TRUE(actor->affectorProcessor->ApplyAffectorValue(row.affectorValueId, hit) || refused)
                << "is its class in affector_custom_creator.cpp?";
        }
        fight.Frames(5);
        // Each row gets a new monster, but the player is the same throughout. Its HP is filled
        // again, or the damage of many rows would add up and kill it.
        monster.object().SetActive(false);
        player.actorStatus->SetHpRatio(1);
        // Taken for each row, so that an error is reported with the row that was running.
        EXPECT_TRUE(Log::TakeErrors().empty());
    }
}

// Perks, stage penalties and monsters' passives are meant to stay on their owner. A type that is
// not continuous has one shared object that is run again, with nothing kept for each application.
TEST(AffectorContent, WhatIsKeptLasts) {
    TestFight fight;
    const TableDataManager& tables = TableDataManager::instance();
    const auto check = [&](const std::vector<std::string>& ids, const std::string& owner) {
        for (const std::string& id : ids) {
            const auto* value = tables.FindAffectorValueTableData(id);
            EXPECT_TRUE(value && AffectorCustomCreator::IsContinuousAffector(eAffectorType(value->affectorId)))
                << owner << ": " << id;
        }
    };
    for (const auto& row : tables.levelPackTable.dataArray) check(row.affectorValueId, row.levelPackId);
    for (const auto& row : tables.stagePenaltyTable.dataArray) check(row.affectorValueId, row.stagePenaltyId);
    for (const auto& row : tables.monsterTable.dataArray) check(row.passiveAffectorValueId, row.monsterId);
}

/// What Pell does to a monster in ten seconds with one of each perk.
TEST(AffectorContent, EveryPerkFights) {
    // A scene of its own for each call keeps one perk from touching the next measurement.
    const auto damageWith = [](const std::string& levelPackId) {
        BattleScene fight;
        PlayerActor& player = fight.AddHero("Actor0201");
        MonsterActor& monster = fight.AddMonster("Puddle", {0, 0, 4});
        fight.Frames(2);
        // The monster stands still, so that differences come from the perk and not from its
        // movements.
        monster.EnableAI(false);
        // HP stops at zero, so the loss is the full damage only while the monster lives; hence a
        // maximum far beyond what ten seconds can take.
        TestFight::SetStatus(monster, eActorStatus::MaxHp, 1e6f);
        // Without an id the hero fights as it is, which gives the measure for the others.
        if (!levelPackId.empty()) player.skillProcessor->AddLevelPack(levelPackId, false, 1);
        fight.Run(10);
        return 1e6f - monster.actorStatus->GetHP();
    };
    std::vector<std::string> packs;
    {
        // Here only for the tables. It is gone again before damageWith builds its own scenes, and
        // the ids are copied out for that.
        TestFight tables;
        for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
            packs.push_back(row.levelPackId);
    }
    const float usual = damageWith("");
    std::map<std::string, float> share;
    for (const std::string& pack : packs) {
        SCOPED_TRACE(pack);
        share[pack] = damageWith(pack) / usual;
        // Many perks add nothing to a plain fight against one monster, but none may cost more than
        // a hundredth of the damage.
        EXPECT_GT(share[pack], 0.99f);
    }
    // A perk missing from the table would be read as 0 here and fail.
    EXPECT_NEAR(share["AtkBest"], 1.6f, 0.01f);
    EXPECT_NEAR(share["SureHands"], 1.3f, 0.01f);
    constexpr float kRare = 1.25f;  // each of these strikes is harder, too
    // Two shots at 0.675 each, on top of the rarity's factor: 1.25 * 2 * 0.675 = 1.6875 times the
    // usual damage.
    EXPECT_NEAR(share["Parallel"], kRare * 2 * 0.675f, 0.01f);
    // 1.25 * 1.45 = 1.8125 times the usual damage.
    EXPECT_NEAR(share["Repeat"], kRare * 1.45f, 0.01f);
    // Two strikes at 0.8 make 1.6, with a wider margin than the others.
    EXPECT_NEAR(share["SpareLid"], 2 * 0.8f, 0.08f) << "out and back";
    for (const char* form : {"BouncingBall", "LastEmbers"}) EXPECT_GT(share[form], 1.1f) << form;
}

/// Whoever stands beside a hero that cannot lift a hand.
TEST(AffectorContent, PerksStrikeByThemselves) {
    using Event = CallAffectorValueAffector::eEventType;
    // True when the monster has lost any HP in the given time. The hero is kept from acting, so
    // the loss has to come from the perk.
    const auto isStruck = [](const std::string& perk, Event event, float seconds, const Vec3& place = {0, 0, 1.6f},
                             int times = 1) {
        BattleScene fight;
        PlayerActor& hero = fight.AddHero("Actor0201");
        MonsterActor& monster = fight.AddMonster("Puddle", place);
        fight.Frames(2);
        monster.EnableAI(false);
        // A short stop covers the setting up; the long one below covers the whole wait.
        TestFight::Give(hero, CannotAction, {.fValue1 = 0.1f});
        for (int i = 0; i < times && !perk.empty(); ++i) hero.skillProcessor->AddLevelPack(perk, false, 1);
        fight.Frames(10);  // what it sends is loaded now
        for (int i = 0; i < 10; ++i) CallAffectorValueAffector::OnEvent(*hero.affectorProcessor, event);
        // Sent for every perk, whichever event the case is about.
        CertainHpHitObjectAffector::OnEvent(*hero.affectorProcessor, *monster.affectorProcessor, 0.99f);
        TestFight::Give(hero, CannotAction, {.fValue1 = 10});
        fight.Run(seconds);
        return monster.actorStatus->GetHPRatio() < 1;
    };
    // The control: with no perk the monster must stay unhurt, or the cases below would prove
    // nothing.
    for (const Event event : {Event::OnStartStage, Event::OnKill}) EXPECT_FALSE(isStruck("", event, 0.6f));
    EXPECT_TRUE(isStruck("BowWave", Event::OnKill, 0.6f));
    EXPECT_TRUE(isStruck("PilotLights", Event::OnStartStage, 0.6f));
    EXPECT_TRUE(isStruck("PassItOn", Event::OnKill, 0.6f));
    EXPECT_TRUE(isStruck("ShortFuse", Event::OnDamage, 0.6f));
    EXPECT_TRUE(isStruck("JumpingFish", Event::OnKill, 2));
    EXPECT_TRUE(isStruck("WindUpDuck", Event::OnKill, 2));
    // No event sets these off, so they get seven seconds to strike in their own time.
    for (const char* perk : {"SlammedDoor", "NightMoths", "WindUpCrab"})
        EXPECT_TRUE(isStruck(perk, Event::None, 7)) << perk;
    for (const char* perk : {"LastChord", "PassingShip"}) EXPECT_TRUE(isStruck(perk, Event::OnStrike, 2)) << perk;
    EXPECT_TRUE(isStruck("RollingWave", Event::OnUltimate, 2));
    // Six units to the side and out of the default place in front of the hero, so a strike that
    // merely goes forward would miss.
    const Vec3 beside{-6, 0, 0};
    const std::map<std::string, Event> falling = {{"WishingStar", Event::OnCritical},
                                                  {"CastNet", Event::OnStrike},
                                                  {"Whirlpool", Event::OnKill},
                                                  {"FallingWhale", Event::OnUltimate},
                                                  {"OrganPipes", Event::None}};
    for (const auto& [perk, event] : falling)
        EXPECT_TRUE(isStruck(perk, event, 2, beside)) << perk << " falls on a foe, not before the hero";
    const Vec3 farther{0, 0, 4.3f};
    // The same place twice: out of reach with the perk taken once, within reach when it is taken
    // two times.
    EXPECT_FALSE(isStruck("ShortFuse", Event::OnDamage, 0.6f, farther));
    EXPECT_TRUE(isStruck("ShortFuse", Event::OnDamage, 0.6f, farther, 2)) << "taken twice it is larger";
}

TEST(AffectorContent, PerksStrikeWhoeverWaitsForAWalker) {
    // Each perk gets a new fight, so HP lost to the first cannot pass for the second's work.
    for (const char* perk : {"BottleRain", "LooseCannon"}) {
        TestFight fight;
        PlayerActor& hero = fight.AddPlayer();
        MonsterActor& monster = fight.AddMonster("Puddle", {-4, 0, 0});
        // The target is set by hand, so the perk has a foe to aim at without the hero having to
        // find one.
        hero.targetingProcessor->ForceSetTarget(*monster.GetCollider());
        hero.skillProcessor->AddLevelPack(perk, false, 1);
        fight.Frames(10);  // what it sends is loaded now
        // Moving the transform alone would not put the hero in the Move state, so the state is set
        // for the walk and taken back after it.
        TestFight::SetState(hero, eMecanimState::Move);
        // The way covered in one frame at the hero's own speed. At speed 5 and a step of 0.02
        // seconds it is 0.1, which makes 100 steps.
        const float step = hero.baseCharacterController->speed() * Time::kStep;
        for (int steps = 0; steps < int(10 / step); ++steps) {
            // Five units to the right, away from the monster, and five back, so the hero ends
            // about where it began.
            hero.transform().MoveLocal((steps < int(5 / step) ? kRight : -kRight) * step);
            fight.Frames(1);
        }
        TestFight::SetState(hero, eMecanimState::Move, false);
        // Time for whatever is still under way to arrive before HP is read.
        fight.Run(2);
        EXPECT_LT(monster.actorStatus->GetHPRatio(), 1) << perk;
    }
}
