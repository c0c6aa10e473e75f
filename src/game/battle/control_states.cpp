/*
 * Chooses, in the moment an animator enters a state, which state to blend into instead: a fixed
 * one, one drawn by weight, or one drawn among entries whose conditions hold. The last kind works
 * in stages on the list _mayBe: ListWhatMayBe fills it, the two LeaveOut methods thin it when
 * neverTwice is set, and the draw takes an index from it. The choice is then noted in counts,
 * times and cooltimes, which later draws read. Counts and times go with OnDisabled, while a boss's
 * opening outlasts it in BossOpenings.
 */
#include "game/battle/control_states.h"

#include <algorithm>
#include <functional>

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/account/open_water.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/boss_openings.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hero_camp.h"
#include "game/battle/hitobject/mecanim_event_base.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

// ---- ControlStateBase

void ControlStateBase::OnStateExit(Animator&, const AnimatorStateInfo&) {
    // Forgets the last target, so that the next entry may choose freely, even the same state
    // again.
    _lastState = 0;
}

// 0 means that nothing has been chosen since the state was last left. Otherwise an entry is
// ignored while the animator's next state is still the chosen one, which keeps a running blend
// from being replaced by a second draw.
bool ControlStateBase::MayChoose(const Animator& animator) const {
    return _lastState == 0 || animator.GetNextStateInfo().fullPathHash != _lastState;
}

// An empty name changes nothing. The hash is stored before the blend starts, so that an entry
// during the blend already finds it in MayChoose.
void ControlStateBase::GoTo(Animator& animator, const std::string& stateName) {
    if (stateName.empty()) return;
    _lastState = AnimatorHash(stateName);
    animator.CrossFade(_lastState, 0.05f);
}

// The actor on the parent object goes before one on the animator's own object. For a dead actor
// this also starts "Die", so callers ask for it after the checks that might end the choice anyway.
Actor* ControlStateBase::FindLivingActor(const Animator& animator) {
    const SceneObject* parent = animator.object().parent();
    Actor* actor = parent ? parent->Get<Actor>() : nullptr;
    if (!actor) actor = animator.Get<Actor>();
    if (!actor || !actor->actorStatus->IsDie()) return actor;
    actor->actionController->PlayActionByActionName("Die");
    return nullptr;
}

// ---- PlayState

void PlayState::Describe(Fields& fields) {
    fields.Add<&PlayState::stateName>();
}

// No actor is looked up here, so the change also happens for a dead one or where there is none.
void PlayState::OnStateEnter(Animator& animator, const AnimatorStateInfo&) {
    if (MayChoose(animator)) GoTo(animator, stateName);
}

// ---- PlayRandomState

void RandomStateInfo::Describe(Fields& fields) {
    fields.Add<&RandomStateInfo::stateName, &RandomStateInfo::weight>();
}

void PlayRandomState::Describe(Fields& fields) {
    fields.Add<&PlayRandomState::randomStateInfoList>();
}

void PlayRandomState::OnStateEnter(Animator& animator, const AnimatorStateInfo&) {
    if (randomStateInfoList.empty() || !MayChoose(animator) || !FindLivingActor(animator)) return;
    WeightedDraw<std::string> names;
    for (const RandomStateInfo& info : randomStateInfoList) names.Add(info.stateName, info.weight);
    const std::string* drawn = names.Draw();
    // Without a drawn name the first entry is played, so that the animator does not stay in the
    // choosing state.
    GoTo(animator, drawn ? *drawn : randomStateInfoList.front().stateName);
}

// ---- PlayRandomStateWithCondition

static constexpr const char* kRouse = "Rouse";           // the state of a boss
// Set once Rouse is drawn. ShareOfHp and IsKeptForLater both ask for it, and so change their
// answers from then on.
static constexpr const char* kWasRoused = "_WasRoused";  // for the rest of the fight

void RandomStateWithConditionInfo::Describe(Fields& fields) {
    using Info = RandomStateWithConditionInfo;
    // Brings in stateName and weight, which the base type describes.
    RandomStateInfo::Describe(fields);
    fields.Add<&Info::useDistance1, &Info::distanceCompareType1, &Info::distanceParameter1, &Info::useDistance2,
               &Info::distanceCompareType2, &Info::distanceParameter2, &Info::useHpRatio1, &Info::hpRatioCompareType1,
               &Info::hpRatioParameter1, &Info::useHpRatio2, &Info::hpRatioCompareType2, &Info::hpRatioParameter2,
               &Info::useActorState, &Info::actorStateId, &Info::existActorStateParameter, &Info::useTargetActorState,
               &Info::targetActorStateId, &Info::existTargetActorStateParameter, &Info::useActorAffectorType,
               &Info::actorAffectorType, &Info::existActorAffectorTypeParameter, &Info::useMonsterCount,
               &Info::monsterCountCompareType, &Info::monsterCountParameter, &Info::onlySummonMonsterCount,
               &Info::useCheckWall, &Info::existWallParameter, &Info::useActorCollider,
               &Info::enabledActorColliderParameter, &Info::heroStays, &Info::actionCountLimit, &Info::actionCooltime,
               &Info::applyCooltimeOnStart>();
}

void PlayRandomStateWithCondition::Describe(Fields& fields) {
    fields.Add<&PlayRandomStateWithCondition::randomStateWithConditionInfoList,
               &PlayRandomStateWithCondition::neverTwice>();
}

void PlayRandomStateWithCondition::OnStateEnter(Animator& animator, const AnimatorStateInfo&) {
    const auto& entries = randomStateWithConditionInfoList;
    if (entries.empty() || !MayChoose(animator)) return;
    Actor* actor = FindLivingActor(animator);
    if (!actor) return;
    // True for the first choice after the animator was switched on, since OnDisabled clears the
    // flag. Start cooltimes must be applied before the list is made, or they would not hold
    // anything back from this first draw.
    const bool isFirst = !std::exchange(_started, true);
    if (isFirst) ApplyStartCooltimes(*actor);
    std::string* opening =
        isFirst && neverTwice && MonsterActor::IsBoss(*actor) ? &BossOpenings::instance().Of(actor->actorId) : nullptr;
    // Gives the opening of the last fight a time but no count. LeaveOutWhatWasSeen recognises it
    // by just that pair, so nothing may raise the count before it has run.
    if (opening && !opening->empty()) _shown[*opening].at = Time::now();

    ListWhatMayBe(*actor);
    // The order matters: what was seen goes first, and the second step then judges what is left.
    // Neither empties a list that had something in it.
    if (neverTwice) LeaveOutWhatWasSeen(*actor), LeaveOutWhatIsInVain(animator, *actor);
    WeightedDraw<int> draw;
    for (const int i : _mayBe) draw.Add(i, entries[std::size_t(i)].weight);
    const int* drawn = draw.Draw();
    if (!drawn) Log::Error("PlayRandomState Error : sumWeight is zero.");
    // With nothing to draw, entry 0 is played whether or not its conditions hold, and it is
    // counted like a drawn one.
    const int index = drawn ? *drawn : 0;
    const RandomStateWithConditionInfo& entry = entries[std::size_t(index)];
    AddActionCount(index);
    if (entry.stateName == kRouse) DefaultContainerAffector::Mark(*actor, kWasRoused, -1);
    if (opening) {
        *opening = entry.stateName;
        // Removes the mark on the old opening, so that it counts as unseen from the second choice
        // on.
        _shown.clear();
    }
    // Kept by state name, so entries that lead to the same state share their showings, while
    // action counts are kept by entry index.
    Showing& showing = _shown[entry.stateName];
    ++showing.times, showing.at = Time::now();
    _last = entry.stateName;
    if (entry.actionCooltime > 0) actor->cooltimeProcessor->ApplyCooltime(entry.stateName, entry.actionCooltime);
    GoTo(animator, entry.stateName);
}

void PlayRandomStateWithCondition::ListWhatMayBe(const Actor& actor) {
    _mayBe.clear();
    for (int i = 0; i < int(randomStateWithConditionInfoList.size()); ++i) {
        const RandomStateWithConditionInfo& entry = randomStateWithConditionInfoList[std::size_t(i)];
        // With a limit of 2, counts of 0 and 1 let the entry through and a count of 2 shuts it
        // out.
        const bool playedOut = entry.actionCountLimit > 0 && GetActionCount(i) >= entry.actionCountLimit;
        if (!playedOut && Holds(entry, actor)) _mayBe.push_back(i);
    }
}

/// A boss who is roused keeps for his finish what that is made of.
bool PlayRandomStateWithCondition::IsKeptForLater(const std::string& stateName, const Actor& actor) const {
    if (!DefaultContainerAffector::ContainsValue(*actor.affectorProcessor, kWasRoused)) return false;
    return std::ranges::any_of(randomStateWithConditionInfoList, [&](const RandomStateWithConditionInfo& entry) {
        // Looks for an entry that plays this state once, from a share of hp not yet reached. With
        // a parameter of 0.3 the state is kept back at 0.5 and free again at 0.3. The compare type
        // is not looked at, so the parameter is taken as an upper bound.
        return entry.stateName == stateName && entry.actionCountLimit == 1 && entry.useHpRatio1 &&
               entry.hpRatioParameter1 < actor.actorStatus->GetHPRatio();
    });
}

void PlayRandomStateWithCondition::LeaveOutWhatWasSeen(const Actor& actor) {
    constexpr double kRests = 10;  // seconds
    constexpr int kOften = 3;
    const auto showing = [this](int i) {
        const auto found = _shown.find(randomStateWithConditionInfoList[std::size_t(i)].stateName);
        // An unseen state counts as last shown ten seconds before time zero, so it has rested long
        // enough even at the very start.
        return found == _shown.end() ? Showing{.at = -kRests} : found->second;
    };
    const auto isFresh = [&](int i) {
        const RandomStateWithConditionInfo& entry = randomStateWithConditionInfoList[std::size_t(i)];
        const Showing was = showing(i);
        // No showings but a time above zero can come only from the stamp on the last opening. This
        // goes before the exceptions below, so even an entry that comes once does not open two
        // fights running.
        const bool beganLastTime = was.times == 0 && was.at > 0;
        if (beganLastTime) return false;
        return entry.actionCountLimit == 1 || entry.heroStays > 0 ||
               (was.times < kOften && Time::now() - was.at >= kRests && !IsKeptForLater(entry.stateName, actor));
    };
    // If anything is fresh, the rest goes. Otherwise those with the earliest time stay: of
    // showings at 3, 7 and 3 seconds, both from second 3 remain and their weights decide. Once
    // everything has been seen often, the states therefore take turns.
    if (std::ranges::any_of(_mayBe, isFresh)) {
        std::erase_if(_mayBe, std::not_fn(isFresh));
    } else if (!_mayBe.empty()) {
        const double longestAgo =
            showing(*std::ranges::min_element(_mayBe, {}, [&](int i) { return showing(i).at; })).at;
        std::erase_if(_mayBe, [&](int i) { return showing(i).at > longestAgo; });
    }
}

/// Whether a blow of that state can strike somebody ahead, so many metres away.
static bool Reaches(const Animator& animator, const std::string& stateName, float distance) {
    const auto& states = animator.controller->states;
    const auto state = std::ranges::find(states, stateName, &AnimatorState::name);
    // A name the controller does not know gets the benefit of the doubt and is not left out.
    if (state == states.end()) return true;
    bool strikes = false;
    for (const StateBehaviourRecipe& behaviour : state->behaviours) {
        const auto* signal = dynamic_cast<const MecanimEventBase*>(behaviour.original.get());
        const std::optional<bool> reaches = signal ? signal->Reaches(distance) : std::nullopt;
        if (reaches == true) return true;
        // An empty answer means that the behaviour has no say about reach. Only a definite "no"
        // marks the state as one that strikes.
        strikes |= reaches.has_value();
    }
    // A state in which nothing gave an answer, such as a mere movement, is never held to miss.
    return !strikes;
}

/// What strikes only elsewhere, or has just left him alone.
void PlayRandomStateWithCondition::LeaveOutWhatIsInVain(const Animator& animator, const Actor& actor) {
    constexpr float kLong = 2;  // seconds
    const HeroCamp& camp = HeroCamp::instance();
    const auto last = _shown.find(_last);
    if (last == _shown.end()) return;  // he has only just come
    // Asks about the whole time since the last choice: if he was left alone throughout, that state
    // achieved nothing and is not repeated at once.
    const bool wasInVain = camp.IsLeftAlone(float(Time::now() - last->second.at));
    // Reach is measured to the first target, so without one nothing can be judged.
    if (!camp.IsLeftAlone(kLong) || actor.targetingProcessor->GetTargetCount() == 0) return;
    const float distance = Length(Flat(actor.targetingProcessor->GetTargetPosition() - actor.transform().position()));
    const auto isInVain = [&](int i) {
        const RandomStateWithConditionInfo& entry = randomStateWithConditionInfoList[std::size_t(i)];
        if (entry.actionCountLimit == 1) return false;  // a new part of the fight begins with it
        return (wasInVain && entry.stateName == _last) || !Reaches(animator, entry.stateName, distance);
    };
    // If everything would be in vain, the list stays as it was, so that there is still something
    // to draw.
    if (!std::ranges::all_of(_mayBe, isInVain)) std::erase_if(_mayBe, isInVain);
}

void PlayRandomStateWithCondition::OnDisabled(Animator&) {
    _started = false;
    _dicActionCount.clear();
    _shown.clear();
    _last.clear();
}

// Searches instead of indexing, so that asking does not add an entry to the map.
int PlayRandomStateWithCondition::GetActionCount(int index) const {
    const auto found = _dicActionCount.find(index);
    return found == _dicActionCount.end() ? 0 : found->second;
}

void PlayRandomStateWithCondition::ApplyStartCooltimes(Actor& actor) const {
    for (const RandomStateWithConditionInfo& entry : randomStateWithConditionInfoList)
        if (entry.actionCooltime > 0 && entry.applyCooltimeOnStart)
            actor.cooltimeProcessor->ApplyCooltime(entry.stateName, entry.actionCooltime);
}

// Counts living summoned monsters of the default monster team, without those excluded from the
// monster count. References that have become empty are passed over.
static int CountSummonedMonsters() {
    const std::vector<Ref<MonsterActor>>& monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    return int(std::count_if(monsters.begin(), monsters.end(), [](const Ref<MonsterActor>& monster) {
        return monster && !monster->actorStatus->IsDie() && monster->team->teamId() == Team::DefaultMonster &&
               !monster->excludeMonsterCount && monster->summonMonster;
    }));
}

/// Whoever waits at the last lamp for somebody who has lit it before does from the start what he did later then.
/// What a boss does from there on waits until he has been roused: his line then says what helps.
static float ShareOfHp(const Actor& actor, const std::string& attack) {
    constexpr float kRoused = 0.6f, kNotYet = 0.68f;
    const bool isKnown = actor.IsMonsterActor() && StageManager::IsOnOpenWater() &&
                         StageManager::instance().IsLastStage() && OpenWater::Wins() > 0;
    const float own = actor.actorStatus->GetHPRatio();
    // The cap comes first and the floor second, so waiting wins. Where the fight is known, a boss
    // at 0.9 who is not yet roused shows 0.6 to Rouse but 0.68 to his other attacks. Once he is
    // roused, all of them see 0.6.
    const float share = isKnown ? std::min(own, kRoused) : own;
    const bool waits = MonsterActor::IsBoss(actor) && attack != kRouse &&
                       !DefaultContainerAffector::ContainsValue(*actor.affectorProcessor, kWasRoused);
    return waits ? std::max(share, kNotYet) : share;
}

// Every test that is switched on must pass, and the first failure ends the check. An entry with no
// tests, no heroStays and no cooltime holds at any time.
bool PlayRandomStateWithCondition::Holds(const RandomStateWithConditionInfo& entry, const Actor& actor) {
    const AffectorProcessor& affectorProcessor = *actor.affectorProcessor;
    const TargetingProcessor& targeting = *actor.targetingProcessor;
    const Collider* target = targeting.GetTargetCount() > 0 ? targeting.GetTarget() : nullptr;
    const auto compare = [](bool use, Condition::eCompareType type, float measured, float parameter) {
        return !use || Condition::CompareValue(type, measured, parameter);
    };

    if (entry.useDistance1 || entry.useDistance2) {
        // Without a target both distance tests fail, even one for being far away. Used together
        // they make a band, such as greater than 3 and less than 8.
        if (!target) return false;
        const float distance = Length(Flat(targeting.GetTargetPosition() - actor.transform().position()));
        if (!compare(entry.useDistance1, entry.distanceCompareType1, distance, entry.distanceParameter1) ||
            !compare(entry.useDistance2, entry.distanceCompareType2, distance, entry.distanceParameter2))
            return false;
    }
    if (entry.useHpRatio1 || entry.useHpRatio2) {
        const float ratio = ShareOfHp(actor, entry.stateName);
        if (!compare(entry.useHpRatio1, entry.hpRatioCompareType1, ratio, entry.hpRatioParameter1) ||
            !compare(entry.useHpRatio2, entry.hpRatioCompareType2, ratio, entry.hpRatioParameter2))
            return false;
    }
    // The parameter says which answer is wanted: true asks for the state, false for its absence.
    // The other exist… parameters work the same way.
    if (entry.useActorState && affectorProcessor.IsActorState(entry.actorStateId) != entry.existActorStateParameter)
        return false;
    if (entry.useTargetActorState) {
        const AffectorProcessor* other = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(target);
        if (!other || other->IsActorState(entry.targetActorStateId) != entry.existTargetActorStateParameter)
            return false;
    }
    if (entry.useActorAffectorType &&
        affectorProcessor.IsContinuousAffectorType(entry.actorAffectorType) != entry.existActorAffectorTypeParameter)
        return false;
    if (entry.useMonsterCount) {
        // Without a battle manager the count is 0, so a test for few monsters can still hold.
        const int count = entry.onlySummonMonsterCount ? CountSummonedMonsters()
                          : BattleManager::Exists()    ? BattleManager::instance().GetSpawnedMonsterCount()
                                                       : 0;
        if (!Condition::CompareValue(entry.monsterCountCompareType, float(count), float(entry.monsterCountParameter)))
            return false;
    }
    // Without a target the entry fails, even if it asks for no wall in between.
    if (entry.useCheckWall &&
        (!target || TargetingProcessor::CheckWall(actor.transform().position(), targeting.GetTargetPosition(), 0.1f) !=
                        entry.existWallParameter))
        return false;
    if (entry.useActorCollider &&
        (!actor.GetCollider() || actor.GetCollider()->enabled() != entry.enabledActorColliderParameter))
        return false;
    if (entry.heroStays > 0 && !HeroCamp::instance().HasLasted(entry.heroStays)) return false;
    // The cooltime goes by state name, so entries for the same state hold each other back if they
    // have a cooltime themselves.
    return entry.actionCooltime <= 0 || !actor.cooltimeProcessor->CheckCooltime(entry.stateName);
}
