#include "game/lobby/makes_room.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/new_chapter_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

bool MakesRoom::IsAcrossPlayer() const {
    constexpr float kAside = 1.7f, kBelowHead = 2.2f, kBehindFeet = 0.3f;
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (!player) return false;
    const Vec3 away = player->transform().position() - transform().position();
    return std::fabs(away.x) < kAside && away.z > -kBelowHead && away.z < kBehindFeet;
}

bool MakesRoom::FadeIfCut() {
    constexpr float kFade = 0.2f;
    float& alpha = Need<CanvasGroup>().alpha;
    alpha = MoveTowards(alpha, IsCut() ? 0 : 1, Time::delta() / kFade);
    return alpha == 0;
}

bool MakesRoom::IsCut() const {
    const Camera* camera = Camera::main();
    if (!camera) return false;
    for (const SceneObject* plate : object().children()) {
        const Rect* rect = plate->Get<Rect>();
        if (!rect || !plate->activeSelf()) continue;
        const Vec3 half(rect->width() / 2, 0, 0);
        const float left = camera->WorldToScreenPoint(plate->transform.TransformPoint(-half)).x;
        const float right = camera->WorldToScreenPoint(plate->transform.TransformPoint(half)).x;
        if (left < 0 || right > float(Screen::size().x)) return true;
    }
    return false;
}

void MakesRoom::OnUpdate() {
    if (forFirstBoxes) _patience -= Time::delta();
    const bool isChestFirst = forFirstBoxes && _patience > 0 && CashShopCanvas::IsBoxForBeginner();
    Need<Canvas>().SetEnabled(!TitleCanvas::IsShown() && !DotMainMenuCanvas::IsShown() &&
                              !RandomBoxScreenCanvas::IsShown() && !(forChapterName && NewChapterCanvas::IsShown()) &&
                              !isChestFirst && !(forPlayer && IsAcrossPlayer()) && !(onlyWhole && FadeIfCut()));
}
