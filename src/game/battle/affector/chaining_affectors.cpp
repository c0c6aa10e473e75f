/*
 * Holds effects that lead to further effects: named marks to look up later, states and effects
 * handed to actors, and effects applied when an event occurs. The one-shot affectors work from the
 * row passed to them, the lasting ones from the row they hold. An event enters through a static
 * OnEvent, passes the filters and counters of each CallAffectorValueAffector, and ends in Call,
 * which applies the ids listed in sValue2. As these can raise events in turn, one nesting count is
 * shared by all actors.
 */
#include "game/battle/affector/chaining_affectors.h"

#include <utility>

#include "engine/core/scene_object.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/team.h"

// ---- Marks

namespace {

// The first match wins; the callback cannot stop the loop, hence the test of found. The result
// points into the row of a held affector, so use it at once and do not keep it.
const AffectorValueLevelTableData* FindMark(const AffectorProcessor& affectorProcessor, const std::string& name) {
    const AffectorValueLevelTableData* found = nullptr;
    affectorProcessor.ForEach<DefaultContainerAffector>([&](const DefaultContainerAffector& own) {
        if (!found && own.row().sValue1 == name) found = &own.row();
    });
    return found;
}

}  // namespace

bool DefaultContainerAffector::ContainsValue(const AffectorProcessor& affectorProcessor, const std::string& sValue1) {
    return FindMark(affectorProcessor, sValue1);
}

// A mark whose number is 0 gives the same answer as no mark; ContainsValue tells them apart.
float DefaultContainerAffector::GetFloatValue2(const AffectorProcessor& affectorProcessor, const std::string& sValue1) {
    const Row* mark = FindMark(affectorProcessor, sValue1);
    return mark ? mark->fValue2 : 0;
}

void DefaultContainerAffector::Mark(Actor& actor, const std::string& name, float duration, float number) {
    Row mark;
    // The id is built from the name, so marks with different names get different ids: "rage"
    // becomes "_generatedId_rage". Renewing replaces the whole row, so a number of 2 renewed with
    // 5 is 5, not 7.
    mark.affectorValueId = "_generatedId_" + name;
    mark.fValue1 = duration;
    mark.fValue2 = number;
    mark.sValue1 = name;
    actor.affectorProcessor->ExecuteAffectorValueWithoutTable(kType, mark, &actor);
}

// ---- States and gifts

void AddActorStateAffector::ExecuteAffector(const Row& row, const HitParameter& hitParameter) {
    if (_actor) _affectorProcessor->AddActorState(row.sValue1, hitParameter);
}

void GiveAffectorValueAffector::ExecuteAffector(const Row& row, const HitParameter& hitParameter) {
    if (!_actor || !_actor->IsMonsterActor()) return;
    // A local copy, so monsters that die or appear through the effects given below do not disturb
    // the loop.
    const std::vector<Ref<MonsterActor>> monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    bool given = false;
    for (const Ref<MonsterActor>& monster : monsters) {
        // Comparing actorId leaves out the giver itself along with its kind.
        if (!monster || monster->actorStatus->IsDie() || monster->team->teamId() != Team::DefaultMonster ||
            monster->excludeMonsterCount || monster->actorId == _actor->actorId)
            continue;
        for (const std::string& id : BattleInstanceManager::instance().GetCachedString2StringList(row.sValue2)) {
            if (row.iValue1 == 0) monster->affectorProcessor->ApplyAffectorValue(id, hitParameter);
            if (row.iValue1 == 1) monster->affectorProcessor->AddActorState(id, hitParameter);
        }
        given = true;
    }
    // Toast and effect appear once per use, however many monsters received something, and not at
    // all if none qualified.
    if (!given) return;
    if (!row.sValue1.empty() && BattleManager::Exists()) BattleToastCanvas::TellOfSmallFoe(*_actor, row.sValue1, 2.5f);
    ShowEffect(row.sValue4.value_or(""), _actor->transform().position(), _actor->transform().rotation());
}

// ---- Whenever something happens

namespace {

/// What an effect applies may raise the next event. Content that goes round in circles ends here.
constexpr int kMostNestedEvents = 8;
int s_nestedEvents = 0;

// Counts in its constructor and destructor, so the depth is right again on every way out of the
// scope.
struct NestedEvent {
    NestedEvent() { ++s_nestedEvents; }
    ~NestedEvent() { --s_nestedEvents; }
};

}  // namespace

void CallAffectorValueAffector::Start(const HitParameter& /*hitParameter*/) {
    // Zero in the row becomes kAlways, because a remaining count of 0 means used up.
    _eventRemainCount = _row.iValue2 > 0 ? _row.iValue2 : kAlways;
    // With HpRate the first number is the share of HP.
    if (_row.iValue3 != HpRate) EndIn(_row.fValue1);
}

void CallAffectorValueAffector::OnEvent(AffectorProcessor& affectorProcessor, eEventType eventType, float argument,
                                        eTargetDetectType targetDetectType) {
    // Tested before counting: eight levels run inside each other, and an event raised in the
    // eighth is dropped.
    if (s_nestedEvents >= kMostNestedEvents) return;
    const NestedEvent nested;
    affectorProcessor.ForEach<CallAffectorValueAffector>(
        [&](CallAffectorValueAffector& own) { own.OnEvent(eventType, argument, targetDetectType); });
}

// No damage or target type is known here, so effects limited to area hits do not respond.
void CallAffectorValueAffector::OnEvent(const HeldAffectors& affectors, eEventType eventType) {
    for (const std::shared_ptr<AffectorBase>& one : affectors)
        if (auto* own = dynamic_cast<CallAffectorValueAffector*>(one.get()))
            own->OnEvent(eventType, 0, eTargetDetectType::Preset);
}

void CallAffectorValueAffector::ShowWithNextHit(const HeldAffectors& affectors) {
    for (const std::shared_ptr<AffectorBase>& one : affectors)
        if (auto* own = dynamic_cast<CallAffectorValueAffector*>(one.get())) own->_showsWithNextHit = true;
}

void CallAffectorValueAffector::OnEvent(eEventType eventType, float argument, eTargetDetectType targetDetectType) {
    // A used-up effect may still be reached by an event raised from its own last call.
    if (_eventRemainCount == 0 || !_actor) return;
    // Comes before the type check, so the flag overrides both iValue3 and fValue2. It is spent by
    // the first strike, and returning here keeps an effect that waits for OnStrike anyway from
    // being called twice.
    if (eventType == OnStrike && std::exchange(_showsWithNextHit, false)) return Call(eventType, argument);
    if (_row.iValue3 != eventType) return;
    if (eventType == OnHit && _row.iValue1 == 1 && targetDetectType != eTargetDetectType::Area) return;
    if (eventType == OnDamage && IsStunned()) return;
    // With fValue1 0.3, a ratio of 0.25 passes and 0.5 does not.
    if (eventType == HpRate && argument > _row.fValue1) return;
    // Only events that passed all filters count. With fValue2 3 and iValue2 2, the third and sixth
    // call the effects, and then it is over; 0 or 1 reacts to each one.
    if (++_timesSinceCall >= _row.fValue2) Call(eventType, argument);
}

void CallAffectorValueAffector::Call(eEventType eventType, float argument) {
    // Both counters change before anything is applied, since the effects may raise an event that
    // comes back to this same object.
    _timesSinceCall = 0;
    if (_eventRemainCount != kAlways) --_eventRemainCount;
    HitParameter hitParameter = AffectorProcessor::MakeHitParameter(*_actor, _row.level);
    // For other events the argument is not damage, HpRate passing a ratio, so it is left out.
    if (eventType == OnDamage || eventType == OnHit) hitParameter.statusStructForHitObject.damage = argument;
    for (const std::string& id : BattleInstanceManager::instance().GetCachedString2StringList(_row.sValue2))
        _affectorProcessor->ApplyAffectorValue(id, hitParameter);
    if (_eventRemainCount == 0) SetFinalized();
}
