/*
 * Runs a drop from its fall until it is picked up. Each update first waits until the body has
 * slowed down, then asks whether the player has a use for it, and shows or hides its name
 * accordingly. A useful drop within reach is given to him and switched off; one that lies out of
 * reach under the skill button rolls towards him. Switching it off also withdraws the name and the
 * camera's attention.
 */
#include "game/drops/uncommon_drop_object.h"

#include <algorithm>
#include <utility>

#include "engine/core/scene_object.h"
#include "engine/core/settings.h"
#include "engine/physics/body.h"
#include "engine/render/scene/camera.h"
#include "game/basics/sound/sound_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

void UncommonDropObject::Describe(Fields& fields) {
    using U = UncommonDropObject;
    fields.Add<&U::uncommonDropType, &U::getRange, &U::nameCanvasRectTransform>();
    // Optional, so it is tested before each use.
    fields.AddOptional<&U::words>();
}

void UncommonDropObject::OnCreated() {
    _rigidbody = object().Get<Body>();
}

void UncommonDropObject::OnEnabled() {
    // Both start anew with each enabling, since the same object can be switched on again after it
    // was taken.
    _getable = _hasTold = false;
    nameCanvasRectTransform->SetActive(false);
}

void UncommonDropObject::OnUpdate() {
    if (!_getable) {
        // Below a speed of 1 it becomes getable and stays so; otherwise RollTo, which drives it at
        // 4, would lock it again.
        if (SquaredLength(_rigidbody->velocity()) >= 1) return;
        _getable = true;
    }
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().fightingActor();
    const bool isOfUse = player && IsOfUseTo(*player);
    // Calls on a change alone, so the camera isn't told the same thing each frame.
    if (nameCanvasRectTransform->activeSelf() != isOfUse) Call(isOfUse);
    nameCanvasRectTransform->transform.SetRotation(kNoRotation);  // the body may still roll
    if (!isOfUse) return;
    if (words) ShowWords(*player);
    // Measured on the ground, without height: a player's radius of 0.4 and a getRange of 0.5 let
    // him take it from 0.9 away.
    const float range = player->actorRadius + getRange;
    const Vec3& place = player->transform().position();
    if (SquaredLength(Flat(place - transform().position())) > range * range) {
        if (IsUnderButton()) RollTo(place);
        return;
    }
    GiveTo(*player);
    SoundManager::instance().PlaySFX("DropGainObject");
    // This leads to OnDisabled, which takes the name down.
    object().SetActive(false);
}

void UncommonDropObject::OnDisabled() {
    Call(false);
}

/// Its name tells what it does, and the picture leaves room for it.
void UncommonDropObject::Call(bool isOfUse) {
    nameCanvasRectTransform->SetActive(isOfUse);
    if (words && isOfUse) words->SetActive(false);
    // The camera may already be gone when the drop is disabled.
    if (CustomFollowCamera::Exists()) CustomFollowCamera::instance().ShowToTake(object(), isOfUse);
}

/// They would lie on whoever stands there, and don't come back once he goes.
void UncommonDropObject::ShowWords(const PlayerActor& player) {
    constexpr float kRoom = 2.2f;
    constexpr int kTimesUntilKnown = 3;
    const auto isHere = [this](const Actor& one) {
        return Length(Flat(one.transform().position() - transform().position())) < kRoom;
    };
    const bool isTaken = isHere(player) || std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(),
                                                               [&](const auto& foe) { return foe && isHere(*foe); });
    // Leaves _hasTold as it is, so a place that is taken at first doesn't use up one of the three
    // times.
    if (isTaken) return words->SetActive(false);
    // The exchange lets the count go up once per enabling and not each frame. The type is part of
    // the key, so each kind is counted by itself.
    if (!std::exchange(_hasTold, true))
        words->SetActive(Settings::CountUpTo(kTimesUntilKnown, "_ToldOfBottle" + std::to_string(uncommonDropType)));
}

// The same split as in GiveTo: a DroneCore needs SP that isn't full, and any other type needs a
// special attack. What is of no use stays where it lies.
bool UncommonDropObject::IsOfUseTo(const PlayerActor& player) const {
    if (uncommonDropType == DroneCore) return player.actorStatus->GetSPRatio() < 1;
    return ChangeAttackStateAffector::SpecialAttack(*player.affectorProcessor) != 0;
}

/// Of the ultimate, where nobody sees what lies there.
bool UncommonDropObject::IsUnderButton() const {
    constexpr float kWithName = 1.6f;  // times its radius
    if (!SkillSlotCanvas::IsShown() || !Camera::main()) return false;
    const RoundButton button = SkillSlotCanvas::instance().GetButton();
    const Vec2 seen(Camera::main()->WorldToScreenPoint(transform().position()));
    // In pixels of the screen: a button with a radius of 50 hides what lies less than 80 from its
    // middle.
    return glm::distance(seen, button.middle) < button.radius * kWithName;
}

void UncommonDropObject::RollTo(const Vec3& place) {
    constexpr float kSpeed = 4;
    const Vec3 way = Normalize(Flat(place - transform().position())) * kSpeed;
    // Keeps the vertical speed, so that it goes on falling as it did. The way is not zero, as
    // OnUpdate calls this beyond the range alone.
    _rigidbody->SetVelocity({way.x, _rigidbody->velocity().y, way.z});
}

void UncommonDropObject::GiveTo(PlayerActor& player) const {
    if (uncommonDropType == DroneCore)
        player.actorStatus->AddSP(player.actorStatus->GetValue(eActorStatus::MaxSp));
    else
        ChangeAttackStateAffector::CheckBulletBoost(*player.affectorProcessor);
}
