/*
 * Tells the player what ended the run and marks who did it. The words come first and need no
 * culprit; the light is added if the worst attacker can still be found in the scene.
 */
#include "game/battle/gauges/lamp_out_canvas.h"

#include "engine/core/scene_object.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/hurt_causes.h"

void LampOutCanvas::Describe(Fields& fields) {
    fields.Add<&LampOutCanvas::culpritLightPrefab>();
}

void LampOutCanvas::Show() {
    instance().object().SetActive(true);
    const HurtCauses& causes = HurtCauses::instance();
    const std::string cause = causes.TellWinner();  // what helps stands on the page that follows
    BattleToastCanvas::instance().ShowToast(cause.empty() ? GetString("GameUI_ResultFallen") : cause, 2);
    const Ref<Actor>& culprit = causes.worstAttacker();
    // An attacker who is gone or switched off gets no light, as there is nobody to be seen under
    // it.
    if (!culprit || !culprit->object().activeInHierarchy()) return;
    const Ref<SceneObject> light = BattleInstanceManager::instance().GetCachedObject(
        instance().culpritLightPrefab, culprit->transform().position(), kNoRotation);
    // The light grows with the body: a collider radius of 1.5 gives a scale of 1.5.
    if (light) light->transform.SetLocalScale(Vec3(ColliderUtil::GetRadius(culprit->GetCollider())));
}
