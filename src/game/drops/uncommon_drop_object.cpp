#include "game/drops/uncommon_drop_object.h"

#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "game/basics/sound/sound_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/battle_instance_manager.h"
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
        nameCanvasRectTransform->SetActive(true);
    }
    nameCanvasRectTransform->transform.SetRotation(kNoRotation);  // the body may still roll

    const Ref<PlayerActor>& player = BattleInstanceManager::instance().fightingActor();
    if (!player) return;
    const float range = player->actorRadius + getRange;
    if (SquaredLength(Flat(player->transform().position() - transform().position())) > range * range) return;
    if (!GiveTo(*player)) return;
    SoundManager::instance().PlaySFX("DropGainObject");
    object().SetActive(false);
}

bool UncommonDropObject::GiveTo(PlayerActor& player) const {
    if (uncommonDropType == PowerLightning) {
        ChangeAttackStateAffector::CheckBulletBoost(*player.affectorProcessor);
        return ChangeAttackStateAffector::SpecialAttack(*player.affectorProcessor) != 0;
    }
    if (player.actorStatus->GetSPRatio() >= 1) return false;
    player.actorStatus->AddSP(player.actorStatus->GetValue(eActorStatus::MaxSp));
    return true;
}
