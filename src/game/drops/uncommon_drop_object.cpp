#include "game/drops/uncommon_drop_object.h"

#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "game/basics/sound/sound_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/player_actor.h"

void UncommonDropObject::Describe(Fields& fields) {
    using U = UncommonDropObject;
    fields.Add<&U::uncommonDropType, &U::getRange, &U::nameCanvasRectTransform>();
}

void UncommonDropObject::OnCreated() {
    _rigidbody = object().Get<Body>();
}

void UncommonDropObject::OnEnabled() {
    _getable = false;
    nameCanvasRectTransform->SetActive(false);
}

void UncommonDropObject::OnUpdate() {
    if (!_getable) {
        if (SquaredLength(_rigidbody->velocity()) >= 1) return;
        _getable = true;
    }
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().fightingActor();
    const bool isOfUse = player && IsOfUseTo(*player);
    if (nameCanvasRectTransform->activeSelf() != isOfUse) Call(isOfUse);
    nameCanvasRectTransform->transform.SetRotation(kNoRotation);  // the body may still roll
    if (!isOfUse) return;
    const float range = player->actorRadius + getRange;
    if (SquaredLength(Flat(player->transform().position() - transform().position())) > range * range) return;
    GiveTo(*player);
    SoundManager::instance().PlaySFX("DropGainObject");
    object().SetActive(false);
}

void UncommonDropObject::OnDisabled() {
    Call(false);
}

/// Its name tells what it does, and the picture leaves room for it.
void UncommonDropObject::Call(bool isOfUse) {
    nameCanvasRectTransform->SetActive(isOfUse);
    if (CustomFollowCamera::Exists()) CustomFollowCamera::instance().ShowToTake(object(), isOfUse);
}

bool UncommonDropObject::IsOfUseTo(const PlayerActor& player) const {
    if (uncommonDropType == DroneCore) return player.actorStatus->GetSPRatio() < 1;
    return ChangeAttackStateAffector::SpecialAttack(*player.affectorProcessor) != 0;
}

void UncommonDropObject::GiveTo(PlayerActor& player) const {
    if (uncommonDropType == DroneCore)
        player.actorStatus->AddSP(player.actorStatus->GetValue(eActorStatus::MaxSp));
    else
        ChangeAttackStateAffector::CheckBulletBoost(*player.affectorProcessor);
}
