/*
 * Decides in each update whether a group of plates on the Landing is drawn. The child plates are
 * turned into rectangles in screen pixels and compared with the menu, the bars and the hero, while
 * other conditions ask which screens are open. The flags of the component choose which tests
 * apply. What lasts between updates is the patience with beginners and the alpha of the
 * CanvasGroup.
 */
#include "game/lobby/makes_room.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/basics/current_scene.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hero_picture.h"
#include "game/battle/player_actor.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/landing_call.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

/// In pixels of the screen.
Area AreaOf(const SceneObject& plate) {
    // On an overlay canvas positions are pixels already; others are projected through the main
    // camera, which therefore has to exist. IsAnyPlate checks that first.
    const bool isOverlay = plate.GetInParents<Canvas>()->isOverlay();
    const auto pixel = [&](const Vec2& corner) {
        const Vec3 place = plate.transform.TransformPoint({corner, 0});
        return Vec2(isOverlay ? place : Camera::main()->WorldToScreenPoint(place));
    };
    // Four pixels of air on each side: a plate from 100 to 200 counts as 96 to 204.
    constexpr Vec2 kAir{4, 4};
    const Area& area = plate.Need<Rect>().area();
    return {pixel(area.min) - kAir, pixel(area.max) + kAir};
}

/// The menu, and what stands beside it.
bool IsUnderMenu(const Area& area) {
    const Ref<SceneObject> menu = LobbyCanvas::Exists() ? LobbyCanvas::instance().dotMainMenuButton : nullptr;
    if (!menu || !menu->activeInHierarchy()) return false;
    const std::vector<SceneObject*>& parts = menu->children();
    // The parts are tested one by one, as they may reach beyond the rectangle of the menu itself.
    return Overlap(area, AreaOf(*menu)) || std::any_of(parts.begin(), parts.end(), [&](const SceneObject* part) {
               return part->activeSelf() && Overlap(area, AreaOf(*part));
           });
}

/// What one owns, and the way to the settings.
bool IsUnderBars(const Area& area) {
    if (!LobbyCanvas::Exists()) return false;
    const LobbyCanvas& lobby = LobbyCanvas::instance();
    const auto covers = [&](const SceneObject& part) {
        return part.activeInHierarchy() && Overlap(area, AreaOf(part));
    };
    const std::vector<SceneObject*>& wallet = lobby.rightTopRootObject->children();
    return covers(*lobby.lobbyOptionButton) ||
           std::any_of(wallet.begin(), wallet.end(), [&](const SceneObject* part) { return covers(*part); });
}

bool HidesPlayer(const Area& area) {
    // A rough box in world units around his position: 1.1 wide, from 0.1 to 1.5 above it.
    // TouchesPlayer uses the finer outline.
    constexpr float kHalf = 0.55f, kFeet = 0.1f, kHat = 1.5f;
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (!player) return false;
    const Vec3 feet = player->transform().position();
    const auto pixel = [&](float x, float y) { return Vec2(Camera::main()->WorldToScreenPoint(feet + Vec3(x, y, 0))); };
    return Overlap(area, {pixel(-kHalf, kFeet), pixel(kHalf, kHat)});
}

/// Also what he holds and carries.
bool TouchesPlayer(const Area& area) {
    return std::ranges::any_of(HeroPicture(), [&](const Area& part) { return Overlap(area, part); });
}

bool IsInTheWay(const Area& area) {
    const Area picture{Vec2(0), Vec2(Screen::size())};
    return !picture.Contains(area.min) || !picture.Contains(area.max) || IsUnderMenu(area) || TouchesPlayer(area);
}

}  // namespace

bool MakesRoom::FadeIfInTheWay() {
    constexpr float kFade = 0.2f;
    float& alpha = Need<CanvasGroup>().alpha;
    // A full fade takes 0.2 seconds, so a step of 0.05 changes alpha by a quarter. Until it
    // reaches exactly 0 the result is false and the canvas stays enabled, which lets the fade be
    // seen.
    alpha = MoveTowards(alpha, IsAnyPlate(&IsInTheWay) ? 0 : 1, Time::delta() / kFade);
    return alpha == 0;
}

bool MakesRoom::IsAnyPlate(bool (*condition)(const Area&)) const {
    const std::vector<SceneObject*>& plates = object().children();
    // Without a main camera nothing can be measured, and no plate counts as being in the way.
    return Camera::main() && std::any_of(plates.begin(), plates.end(), [=](const SceneObject* plate) {
               return plate->activeSelf() && plate->Get<Rect>() && condition(AreaOf(*plate));
           });
}

void MakesRoom::OnUpdate() {
    // Once this is used up, a box for beginners no longer hides the plates; an open Chapter still
    // does.
    if (forBeginners) _patience -= Time::delta();
    const bool isElsewhere = forBeginners && (ContentsManager::IsOpen(ContentsManager::Chapter) ||
                                              (_patience > 0 && CashShopCanvas::IsBoxForBeginner()));
    // Switches the canvas and not the object, so updates go on and can show it again.
    // FadeIfInTheWay stands last because it changes alpha: it runs only if nothing else hides the
    // plates, and only plates with onlyWhole need a CanvasGroup.
    Need<Canvas>().SetEnabled(!TitleCanvas::IsShown() && !DotMainMenuCanvas::IsShown() &&
                              !RandomBoxScreenCanvas::IsShown() && !(forNotices && CurrentScene::HasNotice()) &&
                              !isElsewhere && !IsAnyPlate(&IsUnderBars) && !(forPlayer && IsAnyPlate(&HidesPlayer)) &&
                              !(forPlaces && DoesPlaceSpeak()) && !(onlyWhole && FadeIfInTheWay()));
}
