#include "game/battle/field/callout_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"

namespace {

constexpr float kAppearDelay = 0.15f;

}  // namespace

void CalloutCanvas::Describe(Fields& fields) {
    ObjectIndicatorCanvas::Describe(fields);
    fields.Add<&CalloutCanvas::buttonRootObject>();
}

void CalloutCanvas::OnEnabled() {
    ObjectIndicatorCanvas::OnEnabled();
    _appearRemainTime = kAppearDelay;
}

void CalloutCanvas::OnUpdate() {
    if (_appearRemainTime <= 0) return;
    _appearRemainTime -= Time::delta();
    if (_appearRemainTime <= 0) buttonRootObject->SetActive(true);
}

void CalloutCanvas::OnDisabled() {
    if (buttonRootObject) buttonRootObject->SetActive(false);
}
