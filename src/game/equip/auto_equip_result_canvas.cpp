#include "game/equip/auto_equip_result_canvas.h"

#include "data/text_format.h"
#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/status_base.h"

namespace {

constexpr float kCountSeconds = 0.45f, kRestSeconds = 1.4f;

/// By how many percent they are stronger. The first ones have a score only.
int GainOf(float before, float now) {
    const float score = StatusBase::GetDisplayAttack(now);
    return before > 0 ? StatusBase::PercentOfAttack(score - StatusBase::GetDisplayAttack(before)) : int(score);
}

}  // namespace

void AutoEquipResultCanvas::Describe(Fields& fields) {
    using A = AutoEquipResultCanvas;
    fields.Add<&A::textRootObject, &A::diffValueText, &A::scaleDiffValueText, &A::OnCompleteScaleAnimation>();
}

void AutoEquipResultCanvas::ShowInfo(float sumPrevValue, float sumNextValue) {
    _targetValue = std::max(GainOf(sumPrevValue, sumNextValue), 1);
    _format = sumPrevValue > 0 ? "{0:N0}%" : "{0:N0}";
    _value.Set(0);
    diffValueText->text = '0';
    diffValueText->color.a = 1;
    scaleDiffValueText->text = "";
}

void AutoEquipResultCanvas::OnCompleteScaleAnimation() {
    textRootObject->SetActive(true);
    _value.RunTo(float(_targetValue), kCountSeconds);
}

void AutoEquipResultCanvas::OnUpdate() {
    if (IsDue(_rest)) return object().SetActive(false);
    if (!_value.Update()) return;
    diffValueText->text = FormatText(_format, {int(_value.value())});
    if (_value.value() < float(_targetValue)) return;
    diffValueText->color.a = 0;
    scaleDiffValueText->text = FormatText(_format, {_targetValue});
    _rest = kRestSeconds;
}

void AutoEquipResultCanvas::OnDisabled() {
    textRootObject->SetActive(false);
    _rest = 0;
}
