/*
 * Turns the stage of the character list into a practice fight and back again. Enabling names the
 * selected hero as experienceActor and starts the camera's way to the battle view with input
 * locked. OnUpdate then walks the hero to his start while _tweenRemainTime runs down, and at its
 * end BeginFight hands over camera, skills and input. Disabling undoes this through
 * ResetExperienceMode, whether the fight had begun or not.
 */
#include "game/hero/experience_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "game/account/player_data.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/sound/sound_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/screen_joystick.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/experience_ground.h"
#include "game/showcase/character_info_ground.h"

namespace {

constexpr float kMusicFadeSeconds = 2;
constexpr float kButtonSeconds = 1;
constexpr Vec3 kStart{0, 0, -5};  // seen from the stage: his foes come above it, as on any road

}  // namespace

void ExperienceCanvas::Describe(Fields& fields) {
    using E = ExperienceCanvas;
    fields.Add<&E::inputLockObject, &E::backButton, &E::backButtonHideRectTransform, &E::positionTweenTime,
               &E::rotationTweenTime, &E::fovTweenTime, &E::experienceGroundPrefab, &E::OnClickBackButton>();
}

// The button's own place has to be noted before ChangeExperienceMode first moves it to the hiding
// place; BeginFight lets it slide back there.
void ExperienceCanvas::OnCreated() {
    _defaultBackButtonPosition = backButton->Need<Rect>().anchoredPosition();
}

void ExperienceCanvas::OnStart() {
    Instantiate(experienceGroundPrefab, &CharacterInfoGround::instance().object());
}

void ExperienceCanvas::OnEnabled() {
    BattleInstanceManager::instance().experienceActor = CharacterListCanvas::instance().selectedPlayerActor();
    ChangeExperienceMode();
    StackCanvas::Push(object());
}

void ExperienceCanvas::OnDisabled() {
    // Without the camera there is no view left to restore, so the whole way back is skipped.
    if (!CustomFollowCamera::Exists()) return;
    BattleInstanceManager::instance().experienceActor = nullptr;
    ResetExperienceMode();
    StackCanvas::Pop(object());
}

// Needs a selected actor that is already there: his affectors and his id are used without a check.
void ExperienceCanvas::ChangeExperienceMode() {
    CharacterListCanvas& list = CharacterListCanvas::instance();
    const Ref<PlayerActor>& player = list.selectedPlayerActor();
    const Ref<SceneObject> rig = CustomFollowCamera::instance().object();
    inputLockObject->SetActive(true);
    backButton->Need<Rect>().SetAnchoredPosition(backButtonHideRectTransform->anchoredPosition());
    // The slowest tween sets the time: with the defaults 1.8, 0.5 and 1.7 it is 1.8 seconds.
    _tweenRemainTime = std::max({positionTweenTime, rotationTweenTime, fovTweenTime});

    // The camera aims at the place the hero is walking to, not at where he stands now, so both
    // arrive at the same view.
    const Vec3 start = CharacterListCanvas::rootOffsetPosition + kStart;
    Tween::Move(rig, start + list.GetLastCameraOffset(), positionTweenTime);
    Tween::Rotate(rig, list.GetLastCameraRotation(), rotationTweenTime);
    const Ref<Camera> camera = rig->Get<Camera>();
    Tween::To<float>(Ref<Object>(camera), camera->fieldOfView, list.GetLastFov(), fovTweenTime,
                     [camera](float fieldOfView) { camera->fieldOfView = fieldOfView; });

    list.ChangeExperience();
    // On the first opening the ground may not be there yet, since OnStart creates it.
    if (ExperienceGround::Exists()) ExperienceGround::instance().object().SetActive(true);
    CallAffectorValueAffector::OnEvent(*player->affectorProcessor, CallAffectorValueAffector::OnStartStage);
    SoundManager::instance().PlayBattleBgm(player->actorId, kMusicFadeSeconds);
}

// While the camera moves this gives the goal of his walk, so monsters that come before he has
// arrived are already placed and turned for where he will stand.
Vec3 ExperienceCanvas::PlaceOfHero() {
    return instance()._tweenRemainTime > 0
               ? CharacterListCanvas::rootOffsetPosition + kStart
               : CharacterListCanvas::instance().selectedPlayerActor()->transform().position();
}

void ExperienceCanvas::OnUpdate() {
    // BeginFight runs once for each opening: with 0.01 seconds left and a frame of 0.016 the rest
    // turns negative and starts it, and the next frame stops here.
    if (_tweenRemainTime <= 0) return;
    WalkToStart();
    if ((_tweenRemainTime -= Time::delta()) <= 0) BeginFight();
}

/// He steps down from the stage while the camera moves.
void ExperienceCanvas::WalkToStart() const {
    const float start = CharacterListCanvas::rootOffsetPosition.z + kStart.z;
    const PlayerActor& player = *CharacterListCanvas::instance().selectedPlayerActor();
    // The joystick is moved for him: -1 as long as his z is beyond the start, then 0, so he waits
    // there for the camera.
    ScreenJoystick::instance().UpdateVirtualAxes({0, player.transform().position().z > start ? -1 : 0, 0});
}

/// The camera has arrived.
void ExperienceCanvas::BeginFight() {
    // Lets go of the stick, or the last value of the walk would go on steering him.
    ScreenJoystick::instance().UpdateVirtualAxes(Vec3(0));
    const Ref<Rect> button = backButton->Get<Rect>();
    Tween::To<Vec2>(Ref<Object>(button), button->anchoredPosition(), _defaultBackButtonPosition, kButtonSeconds,
                    [button](const Vec2& place) { button->SetAnchoredPosition(place); });
    SkillSlotCanvas::instance().object().SetActive(true);
    PlayerActor& player = *CharacterListCanvas::instance().selectedPlayerActor();
    player.actorStatus->AddSP(player.actorStatus->GetValue(eActorStatus::MaxSp));  // it is what one came to see
    SkillSlotCanvas::instance().InitializeSkillSlot(player);
    CameraFovController::instance().stageFov = 0;
    // Following begins only when the time of the tweens is over, because both would move the same
    // rig.
    CustomFollowCamera::instance().SetEnabled(true);
    inputLockObject->SetActive(false);
}

void ExperienceCanvas::ResetExperienceMode() {
    CharacterListCanvas& list = CharacterListCanvas::instance();
    const Ref<PlayerActor>& player = list.selectedPlayerActor();
    BattleInstanceManager::instance().FinalizeAllSummonObject();
    // Taking away exactly what he has leaves him at zero; the actor may be missing by now, hence
    // the checks in this method.
    if (player) player->actorStatus->AddSP(-player->actorStatus->GetSP());
    // One may leave before the camera has arrived. A tween still running would go on pulling at
    // the rig while the list takes it back.
    Tween::KillAllOf(CustomFollowCamera::instance().object());
    list.ResetExperience();
    if (ExperienceGround::Exists()) ExperienceGround::instance().object().SetActive(false);
    SkillSlotCanvas::instance().HideSkillSlot();
    SoundManager::instance().PlayLobbyBgm(PlayerData::instance().selectedChapter, kMusicFadeSeconds);
    Time::SetScale(1);
    if (!player || !ChangeAttackStateAffector::CheckBulletRemovable(*player->affectorProcessor)) return;
    player->affectorProcessor->GetFirstContinuousAffector(eAffectorType::ChangeAttackState)->SetFinalized();
}

// The lock is up until BeginFight, so this button does nothing before then. Switching the object
// off is enough, as OnDisabled does the rest.
void ExperienceCanvas::OnClickBackButton() {
    if (!inputLockObject->activeSelf()) object().SetActive(false);
}
