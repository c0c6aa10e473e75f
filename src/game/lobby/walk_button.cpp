/*
 * Keeps a button for setting out on screen while nothing else claims the lobby, and passes its tap
 * on to GatePillar. Every update decides anew whether the plate shows and which surface it wears,
 * then publishes the plate's area through a static of ObjectIndicatorCanvas, which is emptied as
 * soon as the button hides or is disabled.
 */
#include "game/lobby/walk_button.h"

#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "game/account/contents_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/holds_player.h"
#include "game/battle/field/object_indicator_canvas.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/run/gate_pillar.h"

void WalkButton::Describe(Fields& fields) {
    fields.Add<&WalkButton::plate, &WalkButton::callingSurface, &WalkButton::waitingSurface, &WalkButton::OnClick>();
}

void WalkButton::OnClick() {
    TitleCanvas::FadeIfShown();
    GatePillar::SetOut();
}

/// On the first road he learns what the post is for.
void WalkButton::OnUpdate() {
    const bool isOpen = CurrentScene::IsInLobby() && GatePillar::IsShown() && !ContentsManager::IsTutorialChapter() &&
                        !DotMainMenuCanvas::IsShown() && !TimeSpaceGround::IsShown() && !HoldsPlayer::IsAny();
    plate->object().SetActive(isOpen);
    plate->surface = waits ? waitingSurface : callingSurface;
    constexpr Vec2 kAir{12, 12};
    const Rect& rect = plate->Need<Rect>();
    // The 12 units of air are added before the transform, so they scale with the plate.
    const auto pixel = [&](const Vec2& corner) { return Vec2(rect.transform().TransformPoint({corner, 0})); };
    ObjectIndicatorCanvas::takenInCorner =
        isOpen ? Area{pixel(rect.area().min - kAir), pixel(rect.area().max + kAir)} : Area();
}

// No update follows once this is disabled, so the last area would otherwise stay taken.
void WalkButton::OnDisabled() {
    ObjectIndicatorCanvas::takenInCorner = Area();
}
