#include "game/equip/auto_equip_result_canvas.h"

#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr float kCountSeconds = 0.45f, kRestSeconds = 1.4f;
constexpr float kEdge = 16;  // of the note

std::string Percent(int gain) {
    return std::to_string(gain) + '%';
}

}  // namespace

void AutoEquipResultCanvas::Describe(Fields& fields) {
    using A = AutoEquipResultCanvas;
    fields.Add<&A::titleText, &A::statText, &A::textRootObject, &A::diffValueText, &A::scaleDiffValueText, &A::fallText,
               &A::OnCompleteScaleAnimation>();
}

void AutoEquipResultCanvas::Tell(Gain gain) {
    Scheduler::Run(TellAfterOthers(std::move(gain)));
}

Routine AutoEquipResultCanvas::TellAfterOthers(Gain gain) {
    co_await Until([] { return !CurrentScene::HasNotice(); });
    UIInstanceManager::instance().ShowCanvasAsync("AutoEquipResultCanvas", [=] { instance().ShowInfo(gain); });
}

void AutoEquipResultCanvas::ShowInfo(const Gain& gain) {
    SetLocalizedText(titleText, gain.title);
    SetLocalizedText(statText, GetString(gain.statId));
    SetLocalizedText(fallText, gain.use);
    _targetValue = std::max(gain.percent, 1);
    _value.Set(0);
    diffValueText->text = Percent(0);
    diffValueText->color.a = 1;
    scaleDiffValueText->text = "";
    Rect& numbers = textRootObject->Need<Rect>();
    if (_roomBelow == 0) _roomBelow = numbers.offsetMin().y;
    numbers.SetOffsets({numbers.offsetMin().x, gain.use.empty() ? kEdge : _roomBelow}, numbers.offsetMax());
    textRootObject->SetActive(true);
}

void AutoEquipResultCanvas::OnCompleteScaleAnimation() {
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
