/*
 * Fires descriptions and prepares the pooled objects that carry them. InitializeHit settles who
 * may fire and with which status, then hands over to HitLaunch, while GetCachedHitObject supplies
 * the object for a hit that needs one. InitializeHitObject makes such an object ready for a new
 * shot: it copies the attacker's status first, because the layer, the remaining counts and the
 * companions are derived from it. Parts, the second collider and companion components stay on the
 * object between firings, so the set-up has to undo what the last shot left.
 */
#include "game/battle/hitobject/hit_object.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/effects/particle_system.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/hitobject/hit_launch.h"
#include "game/battle/hitobject/hit_object_animator.h"
#include "game/battle/hitobject/hit_object_disable_after_collision.h"
#include "game/battle/hitobject/hit_object_line_renderer.h"
#include "game/battle/hitobject/hit_object_movement.h"
#include "game/battle/hitobject/hit_object_sphere_cast_ray_path.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

HitObject* HitObject::InitializeHit(const Transform& spawnTransform, const MeHitObject& meHit, Actor& parentActor,
                                    const Transform& parentTransform, HitOrigin origin) {
    // Once the battle is won the monsters' team fires nothing more, so callers must be ready for
    // null.
    if (BattleManager::IsWon() && parentActor.team->teamId() == Team::DefaultMonster) return nullptr;
    // Makes room before the new hit exists: mostAlive 3 passes 2, aliveOnlyOne alone passes 0.
    // With aliveOnlyOne only the first repeat does this, so that later repeats do not end the
    // earlier ones of their own series.
    if (meHit.mostAlive > 0 || (meHit.aliveOnlyOne && origin.repeatIndex == 0))
        BattleInstanceManager::instance().FinalizeHitObjectOf(parentActor, &meHit, std::max(meHit.mostAlive - 1, 0));
    // A status that came with the origin is kept, so a hit fired by another hit strikes with the
    // status of the first shot.
    if (!origin.statusBase) origin.statusBase = parentActor.actorStatus->CopyStatusBase();
    return HitLaunch{spawnTransform, meHit, parentActor, parentTransform, std::move(origin)}.Fire();
}

HitObject* HitObject::GetCachedHitObject(const MeHitObject& meHit, const Vec3& position, const Quat& rotation) {
    auto& battle = BattleInstanceManager::instance();
    // Without a prefab an empty object is used, and only if a life time or a range signal needs
    // something to live on.
    if (meHit.hitObjectPrefab) return battle.GetCachedHitObject(meHit.hitObjectPrefab, position, rotation).Get();
    const bool lives = meHit.lifeTime > 0 || meHit.RangeSignal;
    return lives ? battle.GetEmptyHitObject(position, rotation).Get() : nullptr;
}

bool HitObject::IsAttackState(const Actor& actor) {
    const MecanimState* state = actor.actionController->mecanimState.Get();
    // An actor without a state machine counts as not attacking.
    return state && state->IsState(eMecanimState::Attack);
}

// Takes a snapshot at the moment of firing, so the shot does not depend on what the actor does
// later. Level pack counts are read from the actor only for a direct shot in its attack state;
// other hits keep what their origin carries.
StatusStructForHitObject HitObject::CopyEtcStatusForHitObject(const Actor& actor, const MeHitObject& meHit,
                                                              const HitOrigin& origin) {
    StatusStructForHitObject status;
    status.actorInstanceId = actor.instanceId();
    status.teamId = actor.team->teamId();
    // A negative level means that the origin names none; the current action's level is used then.
    status.skillLevel =
        origin.skillLevel < 0 ? actor.actionController->GetCurrentSkillLevelByCurrentAction() : origin.skillLevel;
    status.targetDetectType = meHit.targetDetectType;
    status.flies = meHit.speed > 0;
    status.lasts = meHit.IsLastingGround();
    status.hitSignalIndexInAction = origin.hitSignalIndexInAction;
    // A description without affectors never blinks its target.
    status.showHitBlink = meHit.showHitBlink && !meHit.affectorValueIdList.empty();
    status.showHitRimBlink = meHit.showHitRimBlink && !meHit.affectorValueIdList.empty();
    status.monsterActor = actor.IsMonsterActor();
    status.monsterId = actor.IsMonsterActor() ? actor.actorId : "";
    status.answerId = meHit.answerId;
    status.attackState = origin.attackState;
    // 0 means that no state was handed over, so the state playing now is taken. Hits fired by a
    // shot's animator bring the state of that shot instead.
    if (const Animator* animator = actor.actionController->animator.Get(); animator && origin.attackState == 0)
        status.attackState = animator->GetCurrentStateInfo().fullPathHash;
    status.bossMonsterActor = status.monsterActor && static_cast<const MonsterActor&>(actor).bossMonster;
    if (status.bossMonsterActor) status.bites = meHit.Bites();
    // What a hero's shot does where it bursts is his strike, but not what it leaves there.
    const bool isLeft = origin.parentHitObjectCreateTime > 0 && meHit.useHitStay;
    status.normalAttack = origin.normalAttack && !isLeft;
    // The actor's state is asked only for direct shots. A hit fired by another hit may come after
    // the actor has left that state, so it relies on the flag in its origin.
    status.ultimate = origin.ultimate || (origin.parentHitObjectCreateTime == 0 && actor.IsPlayerActor() &&
                                          actor.actionController->mecanimState->IsState(eMecanimState::Ultimate));
    // Size multiplies strength: strength 2 at size 1.5 gives 3.
    status.strength = origin.strength * origin.size;
    status.size = origin.size;
    status.repeatIndex = origin.repeatIndex;
    status.repeatAddCountByLevelPack = origin.repeatAddCountByLevelPack;
    // Who shares its interval with others is no weaker for being one of many.
    if (!meHit.hitStayIgnoreDuplicate) status.parallelAddCountByLevelPack = origin.parallelAddCountByLevelPack;
    // A hit fired by another hit leaves here, so the actor's level packs are not added to it a
    // second time.
    if (origin.parentHitObjectCreateTime > 0 || !IsAttackState(actor)) return status;

    const AffectorProcessor& processor = *actor.affectorProcessor;
    status.monsterThroughAddCountByLevelPack = MonsterThroughHitObjectAffector::GetAddCount(processor);
    status.ricochetAddCountByLevelPack = RicochetHitObjectAffector::GetAddCount(processor);
    if (meHit.ricochetRises) status.ricochetAddCountByLevelPack += ChangeAttackStateAffector::CountAttacks(processor);
    status.bounceWallQuadAddCountByLevelPack = BounceWallQuadHitObjectAffector::GetAddCount(processor);
    status.parallelAddCountByLevelPack = ParallelHitObjectAffector::GetAddCount(processor);
    // Fills both flags through its reference parameters.
    WallThroughHitObjectAffector::CheckThrough(processor, status.wallThroughByAffector, status.quadThroughByAffector);
    return status;
}

// The object must already stand at its place and face its way, since both are recorded here as its
// start. The order of the steps matters: status before layer and counts, parts before colliders,
// and colliders before companions.
void HitObject::InitializeHitObject(const MeHitObject& meHit, Actor& parentActor, const HitOrigin& origin) {
    ++_firing;
    // Shares ownership, so the description lives at least as long as the object holds it. The
    // description must itself be owned by a shared_ptr, or this throws.
    _signal = meHit.shared_from_this();
    if (meHit.areaHitLifeTimeEarlyOffset > 0 && meHit.lifeTime > 0) Log::Warning("Using areaHitLifeTimeEarlyOffset!!");
    _createTime = Time::now();
    _createPosition = transform().position();
    _createForward = transform().forward();
    _parentHitObjectCreateTime = origin.parentHitObjectCreateTime;
    _statusBase = origin.statusBase;
    _statusStructForHitObject = CopyEtcStatusForHitObject(parentActor, meHit, origin);
    _additionalLifeTime = LifeTimeHitObjectAffector::GetAddLifeTime(*parentActor.affectorProcessor);
    _dynamicMaxDistanceByTargetDistance = 0;
    _settedHitEffectLineRendererStartPosition = false;
    _ignoreWallCollidedEffect = false;
    // Without a target the distance stays at the 0 set above.
    if (meHit.useDynamicMaxDistanceByTargetDistance)
        if (const Transform* target = parentActor.targetingProcessor->GetTargetTransform())
            _dynamicMaxDistanceByTargetDistance = Length(Flat(target->position() - _createPosition));

    SetLayer();
    FindParts();
    InitializeDisableObject();
    InitializeColliders();
    _firstSize = origin.size;
    _growth = origin.growth;
    _harder = 1;
    _flown = 0;
    _grownAt = _createPosition;
    // A reused object may still have the size its last shot grew to, so a first size of 1 also
    // needs a resize then.
    if (_size != 1 || _firstSize != 1) Resize(_firstSize);  // its pool has put it at its usual height

    const StatusStructForHitObject& status = _statusStructForHitObject;
    // -1 is kept apart because adding to it would make an endless shot finite: -1 with 2 added
    // would leave 1.
    _remainMonsterThroughCount =
        meHit.monsterThroughCount < 0 ? -1 : meHit.monsterThroughCount + status.monsterThroughAddCountByLevelPack;
    _remainBounceWallQuadCount = meHit.bounceWallQuadCount + status.bounceWallQuadAddCountByLevelPack;
    _remainRicochetCount = meHit.ricochetCount + status.ricochetAddCountByLevelPack;
    _wallThrough = meHit.wallThrough || status.wallThroughByAffector;
    _quadThrough = meHit.quadThrough || status.quadThroughByAffector;

    InitializeCompanions(parentActor, origin.hitSignalIndexInAction);
    // Announced last, when layer, colliders, counts and companions are those of this shot.
    BattleInstanceManager::instance().OnInitializeHitObject(*this, _collider.Get());
}

/// On the layer of its side, or of the other one when it is meant for friends.
void HitObject::SetLayer() {
    const int team = _statusStructForHitObject.teamId;
    const bool sided = _signal->teamCheckType != Team::eTeamCheckFilter::Any && (team == 0 || team == 1);
    const bool swapped = _signal->teamCheckType == Team::eTeamCheckFilter::Ally;
    // Only teams 0 and 1 have layers of their own; other teams, and hits meant for anybody, use
    // layer 0.
    if (!sided) return object().SetLayerOfTree(0);
    // A hit of team 1 goes on the layer of team 1; with the Ally filter the comparison turns false
    // and it goes on that of team 0.
    Team::SetTeamLayer(object(), (team == 1) != swapped ? Team::TEAM1_HITOBJECT_LAYER : Team::TEAM0_HITOBJECT_LAYER,
                       true, true);
}

void HitObject::FindParts() {
    // Searches once in the life of the object; later firings use the parts already found.
    if (std::exchange(_partsFound, true)) return;
    _rigidbody = Get<Body>();
    _collider = object().GetInChildren<Collider>();
    const auto* parts = object().GetInChildren<HitObjectDisableAfterCollision>();
    if (!parts) return;
    _disableSelfObjectAfterCollision = parts->disableHitObjectAfterCollision;
    _listDisableObjectAfterCollision = parts->DeactivateObjectsAfterCollision;
    // Particles join the list as renderers, so hiding and showing them goes through the visible
    // flag.
    for (const Ref<ParticleSystem>& particles : parts->DisableParticlesAfterCollision)
        _listDisableRendererAfterCollision.emplace_back(particles);
}

/// Shows again what the last collision has hidden.
void HitObject::InitializeDisableObject() {
    for (const Ref<SceneObject>& part : _listDisableObjectAfterCollision)
        if (part) part->SetActive(true);
    for (const Ref<Renderer>& renderer : _listDisableRendererAfterCollision)
        if (renderer) renderer->visible = true;
}

void HitObject::InitializeColliders() {
    const bool touches = _signal->targetDetectType == eTargetDetectType::Collider;
    if (_rigidbody) _rigidbody->SetDetectCollisions(true);
    if (!_collider) return;
    // Areas and sphere casts test for themselves, so their collider is switched off.
    _collider->SetEnabled(touches);
    // A trigger-only hit keeps the trigger setting that its collider already has.
    if (!_signal->onlyUsedAsTrigger) _collider->SetTrigger(false);
    // Who stays inside is found by a second one that lets everybody through.
    const bool stays = touches && _signal->useHitStay && !_signal->onlyUsedAsTrigger;
    // Duplicated on first need and then kept, so repeated firings do not pile up colliders.
    if (stays && !_triggerForHitStay) {
        _triggerForHitStay = _collider->Duplicate();
        _triggerForHitStay->SetTrigger(true);
    }
    // Also switches off a duplicate left from an earlier firing when this description does not
    // need it.
    if (_triggerForHitStay) _triggerForHitStay->SetEnabled(stays);
}

void HitObject::InitializeCompanions(Actor& parentActor, int hitSignalIndexInAction) {
    const bool lives = _signal->lifeTime > 0;
    // Cleared first, so that a description without these companions does not drive those of the
    // last shot. The components stay on the object, where GetOrAdd finds them again.
    _hitObjectMovement = nullptr;
    _hitObjectLineRenderer = nullptr;
    _hitObjectAnimator = nullptr;
    _hitObjectAnimatorStarted = false;
    _waitHitObjectAnimatorUpdateCount = 0;
    if (lives && _signal->movable) {
        // The body is added only once; it stays in _rigidbody for later firings.
        if (!_rigidbody) {
            _rigidbody = object().Add<Body>();
            _rigidbody->SetKind(eBodyKind::Projectile);
        }
        _hitObjectMovement = object().GetOrAdd<HitObjectMovement>();
        _hitObjectMovement->InitializeSignal(*this, *_signal, parentActor, *_rigidbody, hitSignalIndexInAction);
    }
    if (lives && _signal->useLineRenderer) {
        _hitObjectLineRenderer = object().GetOrAdd<HitObjectLineRenderer>();
        _hitObjectLineRenderer->InitializeSignal();
    }
    if (lives && _animator) {
        _hitObjectAnimator = object().GetOrAdd<HitObjectAnimator>();
        const StatusStructForHitObject& shot = _statusStructForHitObject;
        // The origin for whatever the animator fires. This shot's create time marks such hits as
        // fired by a hit, which keeps CopyEtcStatusForHitObject from adding level packs again. The
        // strength handed over already contains the size.
        _hitObjectAnimator->InitializeSignal(parentActor, *_animator,
                                             {.statusBase = _statusBase,
                                              .parentHitObjectCreateTime = _createTime,
                                              .repeatIndex = shot.repeatIndex,
                                              .repeatAddCountByLevelPack = shot.repeatAddCountByLevelPack,
                                              .parallelAddCountByLevelPack = shot.parallelAddCountByLevelPack,
                                              .attackState = shot.attackState,
                                              .normalAttack = shot.normalAttack && !shot.monsterActor,
                                              .ultimate = shot.ultimate,
                                              .strength = shot.strength});
    }
    if (_signal->targetDetectType != eTargetDetectType::SphereCast) return;
    // Only a component that the object already has is used; none is added here.
    if (!_hitObjectSphereCastRayPath) _hitObjectSphereCastRayPath = Get<HitObjectSphereCastRayPath>();
    if (_hitObjectSphereCastRayPath) _hitObjectSphereCastRayPath->InitializeSignal(*this, parentActor);
}
