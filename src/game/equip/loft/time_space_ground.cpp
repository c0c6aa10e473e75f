/*
 * Switches between the lobby and the Loft as this object is enabled and disabled. Entering sets
 * the loft flag, swaps the environment setting and moves the player in; leaving undoes this and
 * moves him back. The previous ground and environment are remembered on the way in, because the
 * way out depends on them. It also passes alarm refreshes on to the altars.
 */
#include "game/equip/loft/time_space_ground.h"

#include "game/account/contents_manager.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/sound/sound_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/equip/tool_choice.h"
#include "game/looks/effectors/effector_deformer.h"
#include "game/looks/utility/tail_animator_updater.h"

namespace {

void MovePlayer(const Vec3& position) {
    constexpr int kTailSteps = 15;
    PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    player.transform().SetPosition(position);
    // The jump is made in one go, so the tails are stepped on at once and the camera, if there is
    // one, is told to update immediately.
    TailAnimatorUpdater::UpdateAnimator(player.object(), kTailSteps);
    if (CustomFollowCamera::Exists()) CustomFollowCamera::instance().immediatelyUpdate = true;
    SoundManager::instance().PlaySFX("TimeSpaceEnter");
}

}  // namespace

void TimeSpaceGround::Describe(Fields& fields) {
    using T = TimeSpaceGround;
    fields.Add<&T::translationEffectorTransform, &T::environmentSetting, &T::teleportPosition, &T::returnPosition,
               &T::timeSpaceAltarList, &T::objectTransformEffectorDeformer, &T::objectScaleEffectorDeformer,
               &T::reconstructRootObject>();
}

void TimeSpaceGround::OnCreated() {
    // Before its own floor takes over.
    _prevGround = BattleInstanceManager::instance().currentGround;
}

void TimeSpaceGround::OnEnabled() {
    CurrentScene::instance().loft = true;
    RefreshTranslationEffectorTransform();
    // Kept to be switched on again in OnDisabled, which allows for there having been none.
    _prevEnvironmentSettingObject = StageManager::instance().DisableCurrentEnvironmentSetting();
    environmentSetting->SetActive(true);
    BattleInstanceManager::instance().playerActor->actionController->PlayActionByActionName("Idle");
    // teleportPosition is an offset from this ground, whereas returnPosition is passed on
    // unchanged as the place to go.
    MovePlayer(transform().position() + teleportPosition);
    reconstructRootObject->SetActive(ContentsManager::IsKnown(ContentsManager::Reconstruct));
}

void TimeSpaceGround::OnDisabled() {
    // Without a player there is nobody to move back, and MovePlayer would use a null actor.
    if (Scene::ending() || !BattleInstanceManager::instance().playerActor) return;
    CurrentScene::instance().loft = false;
    environmentSetting->SetActive(false);
    if (_prevEnvironmentSettingObject) _prevEnvironmentSettingObject->SetActive(true);
    // It hangs on the player and not on this object, so it would stay active if it were not
    // switched off here.
    translationEffectorTransform->SetActive(false);
    if (_prevGround) {  // the floor of the lobby counts again
        // Off and on again makes the old ground go through its enabling once more.
        _prevGround->SetEnabled(false);
        _prevGround->SetEnabled(true);
    }
    // He has been there: whatever came in last and is no better than what he wears need not call him again.
    TimeSpaceData& tools = TimeSpaceData::instance();
    // While a better tool or a choice is still open, the new marks stay, and with them the alarms
    // that rest on newEquip.
    if (!tools.HasBetterEquip() && ToolChoice::Find().empty()) tools.ResetNewEquip();
    if (TimeSpacePortal::Exists()) {  // its badge is looked at again
        SceneObject& portal = TimeSpacePortal::instance().object();
        portal.SetActive(false);
        portal.SetActive(true);
    }
    MovePlayer(returnPosition);
}

void TimeSpaceGround::RefreshTranslationEffectorTransform() {
    translationEffectorTransform->SetParent(&BattleInstanceManager::instance().playerActor->object());
    // Zeroed after the change of parent, so that it sits exactly on the player.
    translationEffectorTransform->transform.SetLocalPosition(Vec3(0));
    translationEffectorTransform->SetActive(true);
}

void TimeSpaceGround::EnableObjectDeformer(bool enable) {
    // The two deformers are switched together, so position and scale effects cannot get out of
    // step through this method.
    objectTransformEffectorDeformer->SetEnabled(enable);
    objectScaleEffectorDeformer->SetEnabled(enable);
}

void TimeSpaceGround::RefreshAlarmObjectList() {
    // Refreshes the alarms alone; the models on the altars stay as they are.
    for (const Ref<TimeSpaceAltar>& altar : timeSpaceAltarList) altar->RefreshAlarmObject();
}
