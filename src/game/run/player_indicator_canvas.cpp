#include "game/run/player_indicator_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/input/input.h"
#include "engine/ui/widgets/image.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/run/gate_pillar.h"
#include "game/run/swap_canvas.h"

void PlayerIndicatorCanvas::Describe(Fields& fields) {
    ObjectIndicatorCanvas::Describe(fields);
    fields.Add<&PlayerIndicatorCanvas::buttonRootObject, &PlayerIndicatorCanvas::OnClickSwapButton>();
}

void PlayerIndicatorCanvas::Show(bool show, const Ref<SceneObject>& target) {
    if (!show) {
        if (Exists()) instance().object().SetActive(false);
        return;
    }
    instance().targetTransform = target;
    instance().object().SetActive(true);
}

void PlayerIndicatorCanvas::OnEnabled() {
    ObjectIndicatorCanvas::OnEnabled();
    lineImage->object().SetActive(false);
    if (BattleManager::IsNodeWar()) useLeftRightSwapByAxisX = false;
}

/// Not under the thumb of somebody who walks.
void PlayerIndicatorCanvas::OnUpdate() {
    if (Input::fingerCount() == 0) lineImage->object().SetActive(true);
}

void PlayerIndicatorCanvas::OnDisabled() {
    buttonRootObject->SetActive(false);
}

void PlayerIndicatorCanvas::OnClickSwapButton() {
    const auto isMovingOn = [] { return GatePillar::Exists() && GatePillar::instance().processing(); };
    if (isMovingOn()) return;
    UIInstanceManager::instance().ShowCanvasAsync("SwapCanvas", [=] {
        if (isMovingOn() || !IsShown()) SwapCanvas::instance().object().SetActive(false);
    });
}
