/*
 * Bursts an object into its physical pieces and can throw out a drop. OnCreated must come first:
 * it records the pieces and their places, which each OnEnabled restores before the blast. The drop
 * is chosen by the hero's attack, taken from BattleInstanceManager and kept from colliding with
 * the recorded pieces.
 */
#include "game/run/add_force_object.h"

#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/player_actor.h"

void AddForceObject::Describe(Fields& fields) {
    using A = AddForceObject;
    fields.Add<&A::explosionCenterHeight, &A::explosionForce, &A::explosionRadius, &A::explosionUpwardsModifier,
               &A::dropUncommonObject, &A::dropForce>();
    fields.AddOptional<&A::uncommonDropPrefab, &A::specialAttackDropPrefab>();
}

void AddForceObject::OnCreated() {
    for (SceneObject* child : object().children()) CollectPieces(*child);
}

void AddForceObject::CollectPieces(SceneObject& part) {
    // A part that is switched off is left out with everything below it. One that lacks a body or a
    // collider is no piece itself, but its children are still searched.
    if (!part.activeSelf()) return;
    Body* body = part.Get<Body>();
    Collider* collider = part.Get<Collider>();
    if (body && collider) {
        _pieces.push_back({body, collider, part.transform.localPosition(), part.transform.localRotation()});
        part.layer = Layers::Number("OnlyDefault");
    }
    for (SceneObject* child : part.children()) CollectPieces(*child);
}

void AddForceObject::OnEnabled() {
    const Vec3 center = transform().position() + kUp * explosionCenterHeight;
    for (const Piece& piece : _pieces) {
        // An earlier burst may have scattered the pieces. They go back before the impulse, since
        // its effect depends on where they lie from the center.
        piece.body->transform().SetLocalPlace(piece.position, piece.rotation, piece.body->transform().localScale());
        piece.body->AddExplosionImpulse(explosionForce, center, explosionRadius, explosionUpwardsModifier);
    }
    if (dropUncommonObject) DropUncommonObject();
}

const Ref<SceneObject>& AddForceObject::ChooseDrop() const {
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().fightingActor();
    // Without the special prefab or a fighting hero the choice falls to uncommonDropPrefab, and no
    // chance is drawn.
    const bool isOfUse =
        specialAttackDropPrefab && hero && ChangeAttackStateAffector::SpecialAttack(*hero->affectorProcessor) != 0;
    return isOfUse && Random::global().Chance(0.5f) ? specialAttackDropPrefab : uncommonDropPrefab;
}

/// It flies away from a random side and must not get caught in the pieces.
void AddForceObject::DropUncommonObject() {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const Vec3 place = Flat(transform().position()) + kUp;
    const Ref<SceneObject> drop = battle.GetCachedObject(ChooseDrop(), place, kNoRotation);
    drop->layer = Layers::Number("OnlyWalls");
    if (Collider* collider = drop->Get<Collider>())
        for (const Piece& piece : _pieces) collider->SetIgnored(*piece.collider, true);
    // In a node war the force follows the spawn distance, and dropForce is not used.
    const float force = BattleManager::IsNodeWar() ? 1.5f * BattleMode::SpawnDistance : dropForce;
    if (Body* body = drop->Get<Body>())
        body->AddExplosionImpulse(force, place + Normalize(Flat(Random::global().OnSphere())), explosionRadius);
    battle.OnInitializeSummonObject(*drop);
}

// It stays off when the map comes again: what is broken is broken.
void AddForceObject::OnDisabled() {
    object().SetActive(false);
}
