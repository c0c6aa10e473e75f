#include "game/battle/field/callout_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/button.h"

namespace {

constexpr float kAppearDelay = 0.15f;

struct Visitor {
    Ref<SceneObject> thing;
    double until = 0;
};

Visitor& LastVisitor() {
    static Visitor s_visitor;
    return s_visitor;
}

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
    if (_appearRemainTime > 0) {
        _appearRemainTime -= Time::delta();
        if (_appearRemainTime > 0) return;
        buttonRootObject->SetActive(true);
    }
    WelcomeVisitor();
}

void CalloutCanvas::Visit(const Ref<SceneObject>& thing) {
    constexpr double kPatience = 1;  // its callout may still have to be read
    LastVisitor() = {thing, Time::now() + kPatience};
}

void CalloutCanvas::WelcomeVisitor() {
    Visitor& visitor = LastVisitor();
    if (!visitor.thing || visitor.thing != targetTransform) return;
    const bool isThere = Time::now() < visitor.until;
    visitor.thing = nullptr;
    if (isThere && IsMeantByTap()) buttonRootObject->GetInChildren<Button>()->Click();
}

void CalloutCanvas::OnDisabled() {
    if (buttonRootObject) buttonRootObject->SetActive(false);
}
