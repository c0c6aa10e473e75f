#include "game/lobby/makes_room.h"

#include "engine/core/game_time.h"
#include "engine/ui/canvas/canvas.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/new_chapter_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

void MakesRoom::OnUpdate() {
    if (forFirstBoxes) _patience -= Time::delta();
    const bool isChestFirst = forFirstBoxes && _patience > 0 && CashShopCanvas::IsBoxForBeginner();
    Need<Canvas>().SetEnabled(!TitleCanvas::IsShown() && !DotMainMenuCanvas::IsShown() &&
                              !RandomBoxScreenCanvas::IsShown() && !(forChapterName && NewChapterCanvas::IsShown()) &&
                              !isChestFirst);
}
