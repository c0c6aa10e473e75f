#include "game/basics/dialogs/tooltip_canvas.h"
#include "engine/ui/widgets/text.h"

#include "engine/input/input.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "game/basics/text/text_extension.h"

namespace {

constexpr float kMargin = 12;  // to the edges of the screen

bool IsTapReleased() {
    for (const Touch& touch : Input::touches())
        if (touch.phase == Touch::ePhase::Up) return true;
    return false;
}

}  // namespace

void TooltipCanvas::Describe(Fields& fields) {
    using T = TooltipCanvas;
    fields.Add<&T::rootList, &T::tooltipTextRectTransform, &T::tooltipTextList, &T::downScale, &T::startScale,
               &T::startAnimationDuration>();
}

void TooltipCanvas::Show(bool show, eDirection direction, const std::string& text, float textWidth,
                         const Ref<SceneObject>& target, const Vec2& offset) {
    show ? instance().ShowAt(direction, text, textWidth, target, offset) : Hide();
}

void TooltipCanvas::Hide() {
    if (Exists()) instance().object().SetActive(false);
}

void TooltipCanvas::ShowAt(eDirection direction, const std::string& text, float textWidth,
                           const Ref<SceneObject>& target, const Vec2& offset) {
    // The tap that asks for another bubble does not close it; a second tap on the same thing does.
    if (object().activeInHierarchy() && !(direction == _currentIndex && target == _target)) _ignoreFrameCount = 1;
    MoveBox(0);
    _currentIndex = direction;
    _target = target;
    for (std::size_t i = 0; i < rootList.size(); ++i) rootList[i]->SetActive(int(i) == direction);

    SetLocalizedText(tooltipTextList[std::size_t(direction)], text);
    tooltipTextRectTransform[std::size_t(direction)]->SetWidth(textWidth);

    // On the canvas of the screen, since the place of the target may belong to a list or a row.
    const Canvas& canvas = *target->GetInParents<Canvas>();
    object().SetParent(&canvas.object(), false);
    object().transform.SetLocalPlace(Vec3(0), kNoRotation, Vec3(1));
    rootList[std::size_t(direction)]->transform.SetPosition(target->transform.position() +
                                                            canvas.transform().TransformVector({offset, 0}));
    object().SetActive(true);
    object().SetAsLastSibling();
    PopIn();
}

void TooltipCanvas::PopIn() {
    const Ref<SceneObject> box = tooltipTextRectTransform[std::size_t(_currentIndex)]->object();
    _tween.Kill();
    box->transform.SetLocalScale({downScale, downScale, 1});
    _tween =
        Tween::Scale(box, {startScale, startScale, 1}, startAnimationDuration / 2).Unscaled().OnDone(Bind([=, this] {
            _tween = Tween::Scale(box, Vec3(1), startAnimationDuration / 2).Unscaled();
        }));
}

void TooltipCanvas::OnUpdate() {
    if (_ignoreFrameCount > 0)
        --_ignoreFrameCount;
    else if (IsTapReleased())
        object().SetActive(false);
}

/// Near an edge of the screen the box moves to the side, and its arrow stays.
void TooltipCanvas::OnLateUpdate() {
    const Rect& box = *tooltipTextRectTransform[std::size_t(_currentIndex)];
    const float half = Rect::Around(object())->width() / 2 - kMargin;
    const float place = box.object().parent()->transform.localPosition().x + box.transform().localPosition().x;
    const float left = place + box.area().min.x, right = place + box.area().max.x;
    MoveBox(_moved + std::max(-half - left, 0.f) + std::min(half - right, 0.f));
}

void TooltipCanvas::MoveBox(float toTheSide) {
    Rect& box = *tooltipTextRectTransform[std::size_t(_currentIndex)];
    box.SetAnchoredPosition(box.anchoredPosition() + Vec2(toTheSide - _moved, 0));
    _moved = toTheSide;
}

void TooltipCanvas::OnDisabled() {
    object().SetActive(false);  // it does not come back with its screen
}
