#include "game/lobby/makes_room.h"

#include "engine/core/game_time.h"
#include "engine/ui/canvas/canvas.h"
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

void MakesRoom::OnUpdate() {
    if (forFirstBoxes) _patience -= Time::delta();
    const bool isChestFirst = forFirstBoxes && _patience > 0 && CashShopCanvas::IsBoxForBeginner();
    Need<Canvas>().SetEnabled(!TitleCanvas::IsShown() && !DotMainMenuCanvas::IsShown() &&
                              !RandomBoxScreenCanvas::IsShown() && !(forChapterName && NewChapterCanvas::IsShown()) &&
                              !isChestFirst && !(forPlayer && IsAcrossPlayer()));
}
