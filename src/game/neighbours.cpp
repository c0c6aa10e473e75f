// Stands in for features that are still being written, so that a run can be played. Whoever brings one takes its lines
// out here; they are weak, so that nothing breaks meanwhile.

#include "game/lobby/swap_canvas.h"
#include "game/shell/text/ui_string.h"

__attribute__((weak)) std::string SwapCanvas::GetChapterRomanNumberString(int chapter) {
    return GetString("GameUI_Chapter", GetString("GameUI_RomanNumber" + std::to_string(chapter)));
}
