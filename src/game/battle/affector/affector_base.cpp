/*
 * Holds what the affector classes share: their owner and cause, the way they end, and the effects
 * they show. InitializeAffector has to come first, since the other methods work on the owner it
 * sets, and SetCause before anything is shown, since ShowEffect gives each object to that team.
 */
#include "game/battle/affector/affector_base.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/hit_parameter.h"
#include "game/battle/team.h"
#include "game/looks/follow_transform.h"

AffectorBase::~AffectorBase() = default;

void AffectorBase::InitializeAffector(eAffectorType affectorType, Actor* actor, AffectorProcessor& affectorProcessor) {
    _affectorType = affectorType;
    _actor = actor;
    _affectorProcessor = affectorProcessor;
}

void AffectorBase::SetCause(const HitParameter& hitParameter) {
    const StatusStructForHitObject& hit = hitParameter.statusStructForHitObject;
    // A hit with no attacker's id counts as the owner's own doing. With no team to ask, the hit's
    // own team id is used.
    const bool isOwn = hit.actorInstanceId == 0 && _actor && _actor->team;
    _teamOfCause = isOwn ? _actor->team->teamId() : hit.teamId;
}

void AffectorBase::SetFinalized() {
    // The flag is set after the hook, so a FinalizeAffector that called SetFinalized itself would
    // be entered again.
    if (!_finalized) FinalizeAffector();
    _finalized = true;
}

double AffectorBase::CalcEndTime(float durationValue) {
    // A duration of 2 at time 10 ends at 12. CheckEndTime still lets the effect run at exactly 12
    // and finishes it at the first check after that.
    return durationValue == -1 ? kNever : Time::now() + durationValue;
}

bool AffectorBase::CheckEndTime(double endTime) {
    if (Time::now() <= endTime) return true;
    SetFinalized();
    return false;
}

bool AffectorBase::IsOwnerAlive() const {
    return _actor && !_actor->actorStatus->IsDie();
}

Ref<SceneObject> AffectorBase::FindPreloadObject(const std::string& objectName) const {
    if (objectName.empty()) return {};
    if (_actor)
        for (const Ref<SceneObject>& prefab : _actor->selfPassivePreloadObjectList)
            if (prefab && prefab->name == objectName) return prefab;
    // Reached when there is no owner, too.
    return BattleInstanceManager::instance().FindCommonPoolPreloadObject(objectName);
}

Ref<SceneObject> AffectorBase::ShowEffect(const std::string& objectName, const Vec3& position, const Quat& rotation,
                                          SceneObject* parent) const {
    const Ref<SceneObject> prefab = FindPreloadObject(objectName);
    if (!prefab) return {};
    const Ref<SceneObject> effect =
        BattleInstanceManager::instance().GetCachedObject(prefab, position, rotation, parent);
    Team::SetOwner(*effect, _teamOfCause);
    return effect;
}

Ref<SceneObject> AffectorBase::ShowFollowingEffect(const std::string& objectName, const Vec3& offset) const {
    const Ref<SceneObject> effect = ShowEffect(objectName, _actor->transform().position() + offset, kNoRotation);
    // The offset serves twice, for the first position and for the following, so the effect does
    // not jump when it starts to follow.
    if (effect) FollowTransform::Follow(*effect, _actor->object(), offset);
    return effect;
}

void AffectorBase::CrossFade(const std::string& stateName) const {
    Animator* animator = _actor->actionController->animator.Get();
    if (animator && !stateName.empty())
        animator->CrossFade(BattleInstanceManager::instance().GetActionNameHash(stateName), 0.05f);
}
