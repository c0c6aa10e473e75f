/*
 * Swaps one set of lasting effects on an actor for another. The old ones are finalized first, then
 * each id is applied and whatever lasts is kept in `held`. At the end the actor's status hears of
 * the kinds that went without a successor, which can only be known once the new set is complete.
 */
#include "game/battle/held_affectors.h"

#include <algorithm>

#include "engine/core/log.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/status_affectors.h"

namespace {

/// The status kind that it changes; `ExAmount`, which none does alone, for other effects.
eActorStatus KindOf(const std::shared_ptr<AffectorBase>& affector) {
    // The cast gives null for every other class of effect, and those end up as `ExAmount`, which
    // `FollowStatus` skips.
    const auto* change = dynamic_cast<const ChangeActorStatusAffector*>(affector.get());
    return change ? eActorStatus(change->row().iValue1) : eActorStatus::ExAmount;
}

/// Speeds and HP follow what has gone. Where something of the same kind has come instead, they have followed that.
void FollowStatus(const HeldAffectors& gone, const HeldAffectors& come, ActorStatus& status) {
    for (const auto& affector : gone) {
        const eActorStatus kind = KindOf(affector);
        const auto isOfKind = [=](const auto& other) { return KindOf(other) == kind; };
        // If effects on two kinds go and a new one comes for the second, only the first is
        // announced.
        if (kind != eActorStatus::ExAmount && std::none_of(come.begin(), come.end(), isOfKind))
            status.OnChangedStatus(kind);
    }
}

}  // namespace

void ReplaceHeldAffectors(HeldAffectors& held, AffectorProcessor& affectorProcessor,
                          const std::vector<std::string>& affectorValueIds, const HitParameter& hitParameter,
                          const std::string& holder) {
    // `held` is empty from here on, so that it ends up with new effects only, while `gone` keeps
    // the old ones for the comparison below.
    const HeldAffectors gone = std::exchange(held, {});
    for (const auto& affector : gone) affector->SetFinalized();
    for (const std::string& id : affectorValueIds) {
        const auto affector = affectorProcessor.ApplyAffectorValue(id, hitParameter, true);
        if (!affector) continue;
        if (AffectorCustomCreator::IsContinuousAffector(affector->affectorType()))
            held.push_back(affector);
        else
            Log::Error("Non-continuous affector in a {} / AffectorValueId = {}", holder, id);
    }
    FollowStatus(gone, held, *affectorProcessor.actor->actorStatus);
}
