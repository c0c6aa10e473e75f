/*
 * Carries a leaping figure over the ground in time with its animation and chooses where it comes
 * down. MeLeap picks the place once, when its span starts, and then only tells the Leaper how much
 * of the way is done; MeLeapOn crossfades to a further leap while there are foes left for it. They
 * share the Leaper on the animated object, and the foes it remembers steer the later choices.
 * Signals of a state that is being left for another are ignored, so that two leaps do not pull at
 * the same figure.
 */
#include "game/attacks/leap_signals.h"

#include <cmath>

#include "engine/animation/figure.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/leaper.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

/// With nobody there he comes down before his own feet.
Vec3 PlaceAhead(const Transform& home) {
    constexpr float kAhead = 1;
    return home.position() + home.forward() * kAhead;
}

/// On small ones. Beside bosses or before them, where he is seen, wherever he comes from.
Vec3 PlaceAt(const Collider& foe, const Vec3& from) {
    constexpr float kShare = 0.7f, kBeside = 0.8f;  // of the radius; metres
    const Vec3 place = foe.transform().position(), way = Flat(from - place);
    const float radius = ColliderUtil::GetRadius(&foe);
    const auto* monster = foe.object().Get<MonsterActor>();
    // On the side he comes from, at 0.7 of the radius: 0.35 metres from the middle of a foe with a
    // radius of 0.5.
    if (!monster || !monster->bossMonster) return place + Normalize(way) * std::max(radius * kShare, 0.f);
    // Coming from behind, where z is greater, he is sent to the left or right instead. A way of
    // (-1, 0, 2) gives the side (-1, 0, 0), and with a radius of 2 he lands 2.8 metres left of the
    // middle.
    const Vec3 side = way.z > 0 ? Vec3(way.x < 0 ? -1 : 1, 0, 0) : Normalize(way);
    return place + side * (radius + kBeside);
}

/// Who crossfades elsewhere does not go on.
bool IsLeaving(const Animator& animator, const AnimatorStateInfo& info) {
    // Zero means that no crossfade is under way. One into the same state does not count as
    // leaving.
    const int next = animator.GetNextStateInfo().fullPathHash;
    return next != 0 && next != info.fullPathHash;
}

}  // namespace

// ---- MeLeap

void MeLeap::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeLeap::goal, &MeLeap::reach, &MeLeap::radius>();
}

void MeLeap::OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) {
    const Actor* actor = FindActor(animator);
    if (!actor || IsLeaving(animator, info)) return;
    // Needed before ChoosePlace, which asks the Leaper about foes and tells it whom to remember.
    if (!_leaper) _leaper = animator.object().GetOrAdd<Leaper>();
    _leaper->LeapTo(ChoosePlace(*actor));
}

void MeLeap::OnRangeSignal(Animator& animator, const AnimatorStateInfo& info) {
    // The share of the span that has passed: from 0.2 to 0.6, a time of 0.3 gives 0.25. EndTime
    // has to be greater than StartTime.
    if (_leaper && !IsLeaving(animator, info)) _leaper->Go((TimeInLoop(info) - StartTime) / (EndTime - StartTime));
}

void MeLeap::OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) {
    if (!_leaper || IsLeaving(animator, info)) return;
    // The last frame within the span may fall short of its end, so the rest of the way is made up
    // here.
    _leaper->Go(1);
    Figure* figure = animator.Get<Figure>();
    if (figure && goal != eLeapGoal::Home) figure->HitStop();
}

Vec3 MeLeap::ChoosePlace(const Actor& actor) {
    const TargetingProcessor& targeting = *actor.targetingProcessor;
    const Vec3 home = actor.transform().position();
    if (goal == eLeapGoal::Home) return home;
    if (goal == eLeapGoal::Crowd) return FindCrowd(actor);
    // When no further foe is in reach, this falls through to the tapped place, then to the present
    // target, and at last to the ground ahead.
    if (const MonsterActor* next = goal == eLeapGoal::NextFoe ? _leaper->FindNextFoe(reach) : nullptr) {
        _leaper->Remember(*next);
        return PlaceAt(*next->GetCollider(), home);
    }
    if (targeting.IsRegisteredCustomTargetPosition()) return targeting.GetCustomTargetPosition(0);
    const Collider* target = targeting.GetTarget();
    if (!target) return PlaceAhead(actor.transform());
    if (const auto* foe = target->object().Get<MonsterActor>()) _leaper->Remember(*foe);
    return PlaceAt(*target, home);
}

Vec3 MeLeap::FindCrowd(const Actor& actor) {
    const Vec3 home = actor.transform().position();
    std::vector<const MonsterActor*> foes;
    // Refusing every foe keeps the search from settling on one, and the list gathers all those it
    // offers.
    actor.targetingProcessor->FindNearestFoe(home, reach, [&](const MonsterActor& foe) {
        foes.push_back(&foe);
        return false;
    });
    // The comparison is strict: with a radius of 0 a foe is not even near himself, no middle is
    // found and the leap goes straight ahead.
    const auto isNear = [this](const MonsterActor& foe, const MonsterActor& other) {
        return Length(Flat(foe.transform().position() - other.transform().position())) < radius;
    };
    const MonsterActor* middle = nullptr;
    float most = 0;
    for (const MonsterActor* foe : foes) {
        float crowd = 0;
        // Each landing halves what a foe counts for. Three near ones with 0, 1 and 2 landings make
        // 1 + 0.5 + 0.25 = 1.75, less than two untouched ones.
        for (const MonsterActor* other : foes)
            if (isNear(*foe, *other)) crowd += std::pow(0.5f, float(_leaper->CountLandings(*other)));
        // Among equals the first one found stays.
        if (crowd <= most) continue;
        most = crowd;
        middle = foe;
    }
    if (!middle) return PlaceAhead(actor.transform());
    // All around the middle count as landed on, which makes the next crowd leap favour others.
    for (const MonsterActor* foe : foes)
        if (isNear(*middle, *foe)) _leaper->Remember(*foe);
    return PlaceAt(*middle->GetCollider(), home);
}

// ---- MeLeapOn

void MeLeapOn::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeLeapOn::stateName, &MeLeapOn::mark, &MeLeapOn::reach, &MeLeapOn::most>();
}

void MeLeapOn::OnSignal(Animator& animator, const AnimatorStateInfo& info) {
    const Actor* actor = FindActor(animator);
    const Leaper* leaper = animator.Get<Leaper>();
    // The limit itself still passes: with most at 2, a further leap follows the second landing but
    // not the third.
    if (!actor || !leaper || IsLeaving(animator, info) || leaper->landings() > most ||
        !DefaultContainerAffector::ContainsValue(*actor->affectorProcessor, mark) || !leaper->FindNextFoe(reach))
        return;
    // He rests after the last one as after any other, and is not out of reach for ever.
    actor->cooltimeProcessor->ApplyCooltime("Attack", actor->actorStatus->GetValue(eActorStatus::AttackDelay));
    animator.CrossFade(AnimatorHash(stateName), 0.03f, 0);
}
