/*
 * Turns a rate and a kind of picture into a chip that follows one actor. SetPercent stamps the
 * time of the last change, and OnLateUpdate fades the whole group by that stamp and by what lies
 * behind the chip. SetImageType has to come before SetPercent, because it settles whether the
 * number is written with a name. In the lobby rootObject is switched as well, apart from the
 * fading.
 */
#include "game/battle/gauges/player_ignore_evade_canvas.h"

#include <algorithm>
#include <utility>

#include "engine/core/game_time.h"
#include "engine/core/settings.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/stay_readable.h"
#include "game/battle/player_actor.h"

namespace {

constexpr float kNearCamera = 8;

}  // namespace

void PlayerIgnoreEvadeCanvas::Describe(Fields& fields) {
    fields.Add<&PlayerIgnoreEvadeCanvas::rootObject, &PlayerIgnoreEvadeCanvas::percentText,
               &PlayerIgnoreEvadeCanvas::imageObjectList>();
}

void PlayerIgnoreEvadeCanvas::ShowIgnoreEvade(bool show, PlayerActor* playerActor) {
    object().SetActive(show);
    if (!show || !playerActor) return;
    if (_place.target() != &playerActor->object()) _place.Follow(*playerActor);
    _place.Apply(rootObject->transform);
}

void PlayerIgnoreEvadeCanvas::SetImageType(eImageType imageType) {
    constexpr int kTimesUntilKnown = 12;  // one to each strike
    for (std::size_t i = 0; i < imageObjectList.size(); ++i) imageObjectList[i]->SetActive(int(i) == imageType);
    // For Accuracy the && stops before the count, so only charged attacks use it up.
    _isNamed = imageType == Charging && Settings::CountUpTo(kTimesUntilKnown, "_ToldCharge");
}

void PlayerIgnoreEvadeCanvas::SetPercent(float rate) {
    // Half a percent is added before the cut, so 0.347 becomes 35.2 and shows 35. A rate that
    // rounds to the same number leaves the time stamp alone, and the chip fades although the calls
    // go on.
    const int percent = int((rate + 0.005f) * 100);
    if (std::exchange(_percent, percent) != percent) _changed = Time::now();
    if (_isNamed) return SetLocalizedText(percentText, GetString("GameUI_ChargeOfStrike", percent));
    percentText->text = std::to_string(percent) + '%';
}

void PlayerIgnoreEvadeCanvas::OnLateUpdate() {
    constexpr float kFades = 12;
    constexpr double kRead = 1.2;
    _place.Apply(rootObject->transform);
    if (CurrentScene::IsInLobby()) StepAsideForScreens();
    CanvasGroup& group = Need<CanvasGroup>();
    const bool hides = Time::now() - _changed > kRead || HidesSomething();
    // At 60 frames a second a fifth of the remaining way is gone with each frame. The cap of 1
    // keeps a long frame from overshooting.
    group.alpha = Lerp(group.alpha, hides ? 0.f : 1.f, std::min(Time::delta() * kFades, 1.f));
}

bool PlayerIgnoreEvadeCanvas::HidesSomething() const {
    const Rect& chip = percentText->object().parent()->Need<Rect>();
    const Vec2 low(chip.transform().TransformPoint(Vec3(chip.area().min, 0)));
    const Vec2 high(chip.transform().TransformPoint(Vec3(chip.area().max, 0)));
    if (!Camera::main() || !BattleInstanceManager::Exists()) return false;
    const Vec2 middle = (low + high) / 2.f, half = (high - low) / 2.f;
    return StayReadable::IsOnPlate(middle, half) || StayReadable::IsOnFoe(middle, half);
}

// The character pages of the lobby look at the character from nearby.
void PlayerIgnoreEvadeCanvas::StepAsideForScreens() {
    const Camera* camera = Camera::main();
    if (!camera || !_place.target()) return;
    // Going and coming back have different conditions: it hides when the camera is near and the
    // hero list is open, but returns by distance alone. Closing the list does not bring it back
    // while the camera is still near.
    const float distance = Length(camera->transform().position() - _place.target()->transform.position());
    if (!rootObject->activeSelf())
        rootObject->SetActive(distance > kNearCamera);
    else if (distance < kNearCamera && StackCanvas::IsInStack(CurrentScene::instance().heroList))
        rootObject->SetActive(false);
}
