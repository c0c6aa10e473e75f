/*
 * Answers true as soon as one of four checks holds; those after it are then not asked.
 */
#include "game/run/player_busy.h"

#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/holds_player.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/run/swap_canvas.h"

bool IsPlayerBusy() {
    return HoldsPlayer::IsAny() || StackCanvas::IsStacked() || SwapCanvas::IsShown() || DelayedLoadingCanvas::IsShow();
}
