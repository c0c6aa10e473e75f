/*
 * Shows a button near its target that opens the SwapCanvas. Show sets the target and activates the
 * object, upon which OnEnabled picks words or icon by comparing power levels and hides the line
 * image. OnUpdate brings that image back once no finger is down and the return point has nothing
 * to tell. A click loads the SwapCanvas asynchronously, so the conditions are tested before and
 * after the load.
 */
#include "game/run/player_indicator_canvas.h"

#include <algorithm>

#include "engine/core/scene_object.h"
#include "engine/input/input.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "game/account/player_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/gate_pillar.h"
#include "game/run/return_scroll_point.h"
#include "game/run/swap_canvas.h"

namespace {

/// Somebody else is about as strong, or stronger.
bool HasMatch() {
    // For a hero of level 20, another at 17 is a match, since 17 + 3 reaches 20; one at 16 is not.
    // Without a player there is no match, and the icon is shown.
    constexpr int kClose = 3;  // levels
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    return player && std::ranges::any_of(PlayerData::instance().listCharacterData, [&](const CharacterDataPtr& other) {
               return other->actorId != player->actorId &&
                      other->powerLevel + kClose >= player->actorStatus->powerLevel;
           });
}

}  // namespace

void PlayerIndicatorCanvas::Describe(Fields& fields) {
    ObjectIndicatorCanvas::Describe(fields);
    using P = PlayerIndicatorCanvas;
    fields.Add<&P::buttonRootObject, &P::buttonRect, &P::words, &P::icon, &P::OnClickSwapButton>();
}

void PlayerIndicatorCanvas::Show(bool show, const Ref<SceneObject>& target) {
    if (!show) {
        // Hiding asks Exists first, so it never reaches for an instance that is not there.
        if (Exists()) instance().object().SetActive(false);
        return;
    }
    // Set before the activation, so that OnEnabled already finds the new target.
    instance().targetTransform = target;
    instance().object().SetActive(true);
}

void PlayerIndicatorCanvas::OnEnabled() {
    ObjectIndicatorCanvas::OnEnabled();
    lineImage->object().SetActive(false);
    constexpr float kWithWords = 226, kWithIcon = 264;
    const bool isOffer = HasMatch();
    words->SetActive(isOffer);
    icon->SetActive(!isOffer);
    buttonRect->SetWidth(isOffer ? kWithWords : kWithIcon);
    if (BattleManager::IsNodeWar()) useLeftRightSwapByAxisX = false;
}

/// Not under the thumb of somebody who walks, nor over what the well tells him.
void PlayerIndicatorCanvas::OnUpdate() {
    // This only switches on. A finger that comes down later does not hide the image again; the
    // next OnEnabled does.
    if (Input::fingerCount() == 0 && !ReturnScrollPoint::IsTelling()) lineImage->object().SetActive(true);
}

void PlayerIndicatorCanvas::OnDisabled() {
    buttonRootObject->SetActive(false);
}

void PlayerIndicatorCanvas::OnClickSwapButton() {
    const auto isMovingOn = [] { return GatePillar::Exists() && GatePillar::instance().processing(); };
    if (isMovingOn()) return;
    UIInstanceManager::instance().ShowCanvasAsync("SwapCanvas", [=] {
        // While the canvas was loading, the post may have begun to open or this indicator may have
        // gone. Then the loaded canvas is put away at once.
        if (isMovingOn() || !IsShown()) SwapCanvas::instance().object().SetActive(false);
    });
}
