/*
 * Gathers the components of one battle actor and tells its affectors about changes of health and
 * about death. InitializeComponent has to run before InitializeActor and the two event methods,
 * because they use the parts it finds or adds.
 */
#include "game/battle/actor.h"

#include "engine/animation/animator.h"
#include "engine/core/scene_object.h"
#include "engine/movement/base_character_controller.h"
#include "engine/navigation/navigation_exclusion.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/idle_animator.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

void Actor::Describe(Fields& fields) {
    fields.Add<&Actor::actorId, &Actor::commonPoolPreloadObjectList, &Actor::selfPassivePreloadObjectList,
               &Actor::gaugeOffsetY>();
}

void Actor::InitializeComponent() {
    // Body, collider and character controller are only looked up, while the other parts are added
    // where the object lacks them.
    _rigidbody = Get<Body>();
    _collider = Get<Collider>();
    actionController = object().GetOrAdd<ActionController>();
    baseCharacterController = Get<BaseCharacterController>();
    cooltimeProcessor = object().GetOrAdd<CooltimeProcessor>();
    affectorProcessor = object().GetOrAdd<AffectorProcessor>();
    team = object().GetOrAdd<Team>();
    targetingProcessor = object().GetOrAdd<TargetingProcessor>();
    object().GetOrAdd<NavigationExclusion>();
}

void Actor::InitializeActor() {
    // Picks the table rows by actorId, so the id must be set by now.
    actionController->InitializeActionPlayInfo(actorId);
    BattleInstanceManager::instance().AddCommonPoolPreloadObjectList(commonPoolPreloadObjectList);
}

void Actor::OnChangedHP() {
    // Sends the ratio as it stands now, so actorStatus must already hold the new HP when this is
    // called.
    CallAffectorValueAffector::OnEvent(*affectorProcessor, CallAffectorValueAffector::eEventType::HpRate,
                                       actorStatus->GetHPRatio());
}

void Actor::OnDie() {
    // Who has fallen strikes and calls no more, however far its attack was.
    if (actionController->animator) actionController->animator->EndBehaviours();
    actionController->PlayActionByActionName("Die");
    // Needs its own check, since ActionController sets idleAnimator only when it has found an
    // animator. Switched off, it no longer acts on the fallen model.
    if (actionController->idleAnimator) actionController->idleAnimator->SetEnabled(false);
    HitObject::EnableRigidbodyAndCollider(false, GetRigidbody(), GetCollider(), nullptr, false);
    // Sent last, so affectors that answer a death find the old behaviours ended, the Die action
    // requested and the body and collider dealt with.
    CallAffectorValueAffector::OnEvent(*affectorProcessor, CallAffectorValueAffector::eEventType::OnDie);
}

Collider* Actor::GetCollider() const {
    return _collider.Get();
}

Body* Actor::GetRigidbody() const {
    return _rigidbody.Get();
}
