/*
 * Passes a drag in the close view on to CharacterListCanvas.
 */
#include "game/hero/character_info_detail_canvas.h"

#include "game/hero/character_list_canvas.h"

void CharacterInfoDetailCanvas::Turn(const PointerEvent& event) {
    CharacterListCanvas::instance().OnDragRect(event);
}
