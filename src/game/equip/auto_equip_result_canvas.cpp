#include "game/equip/auto_equip_result_canvas.h"

#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/text/text_extension.h"

namespace {

constexpr float kCountSeconds = 0.45f, kRestSeconds = 1.4f;

std::string Percent(int gain) {
    return std::to_string(gain) + '%';
}

}  // namespace

void AutoEquipResultCanvas::Describe(Fields& fields) {
    using A = AutoEquipResultCanvas;
    fields.Add<&A::textRootObject, &A::diffValueText, &A::scaleDiffValueText, &A::fallText,
               &A::OnCompleteScaleAnimation>();
}

void AutoEquipResultCanvas::ShowInfo(int gain, const std::string& fall) {
    SetLocalizedText(fallText, fall);
    _targetValue = std::max(gain, 1);
    _value.Set(0);
    diffValueText->text = Percent(0);
    diffValueText->color.a = 1;
    scaleDiffValueText->text = "";
}

void AutoEquipResultCanvas::OnCompleteScaleAnimation() {
    textRootObject->SetActive(true);
    _value.RunTo(float(_targetValue), kCountSeconds);
}

void AutoEquipResultCanvas::OnEnabled() {
    CurrentScene::instance().notice = object();
}

void AutoEquipResultCanvas::OnUpdate() {
    if (StackCanvas::IsStacked()) return object().SetActive(false);  // a page has words of its own
    if (IsDue(_rest)) return object().SetActive(false);
    if (!_value.Update()) return;
    diffValueText->text = Percent(int(_value.value()));
    if (_value.value() < float(_targetValue)) return;
    diffValueText->color.a = 0;
    scaleDiffValueText->text = Percent(_targetValue);
    _rest = kRestSeconds;
}

void AutoEquipResultCanvas::OnDisabled() {
    textRootObject->SetActive(false);
    _rest = 0;
}
