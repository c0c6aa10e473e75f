#pragma once
#include "game/battle/field/callout_canvas.h"

class ButtonFace;

/// The callout of the event board: a button that leads to the gifts.
class EventBoardIndicatorCanvas final : public CalloutCanvas {
public:
    static void Describe(Fields& fields);

    Ref<ButtonFace> face;  ///< golden as long as there is a gift for today

    void OnUpdate() override;

    void OnClickEventButton();
};
