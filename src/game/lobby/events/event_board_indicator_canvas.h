#pragma once
#include "game/battle/field/callout_canvas.h"

/// The callout of the event board: a button that leads to the gifts.
class EventBoardIndicatorCanvas final : public CalloutCanvas {
public:
    static void Describe(Fields& fields);

    void OnClickEventButton();
};
