#include "game/equip/auto_equip_result_canvas.h"

#include <algorithm>
#include <memory>

#include "data/text_format.h"
#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/player_actor.h"

namespace {

constexpr float kCountSeconds = 0.45f, kRestSeconds = 1.4f;
constexpr float kEdge = 16;  // of the note

}  // namespace

void AutoEquipResultCanvas::Describe(Fields& fields) {
    using A = AutoEquipResultCanvas;
    fields.Add<&A::panel, &A::titleText, &A::statText, &A::textRootObject, &A::diffValueText, &A::scaleDiffValueText,
               &A::fallText, &A::OnCompleteScaleAnimation>();
}

void AutoEquipResultCanvas::Tell(Gain gain) {
    Scheduler::Run(TellAfterOthers(std::move(gain)));
}

Routine AutoEquipResultCanvas::TellAfterOthers(Gain gain) {
    struct Turn {  // ends with the routine where the scene ends before it comes
        Turn() { ++s_waiting; }
        ~Turn() { --s_waiting; }
    };
    const auto turn = std::make_shared<Turn>();
    co_await Until([] { return IsShown() || !CurrentScene::HasNotice(); });
    UIInstanceManager::instance().ShowCanvasAsync("AutoEquipResultCanvas", [=] {
        (void)turn;
        instance().ShowInfo(gain);
    });
}

void AutoEquipResultCanvas::ShowInfo(Gain gain) {
    const bool isMore = textRootObject->activeSelf() && gain.IsAttack() == _gain.IsAttack();
    if (isMore) {  // than what stands there: the number runs on to what both were offered for
        gain.title = _gain.title;
        gain.growth.before = _gain.growth.before;
        if (!_gain.promise.text.empty()) gain.promise = _gain.promise;
    }
    _gain = gain;
    GrowthPromise::instance().Remember(gain.promise);
    SetLocalizedText(titleText, gain.title);
    const HeroScore& before = gain.growth.before;
    SetLocalizedText(statText, gain.IsAttack() ? GetString("HeroUI_AttackRatingIs", before.AttackText())
                                               : GetString("HeroUI_HpRatingIs", before.HpText()));
    const std::string inFight = gain.growth.TellMost(), &promise = gain.promise.text;
    const std::string words = inFight + (inFight.empty() || promise.empty() ? "" : "\n") + promise;
    SetLocalizedText(fallText, words);
    MakeRoomFor(words);
    _rest = 0;
    if (isMore) return RunOn();
    _value.Set(gain.IsAttack() ? before.attack : before.hp);
    diffValueText->text = FormatText("{0:N0}", {_value.value()});
    diffValueText->color.a = 1;
    scaleDiffValueText->text = "";
    textRootObject->SetActive(true);
    StandOverHero();
}

void AutoEquipResultCanvas::MakeRoomFor(const std::string& words) {
    constexpr float kNumbers = 100, kLine = 32;
    const float room = kEdge + (words.empty() ? 0 : kLine * float(1 + std::ranges::count(words, '\n')));
    panel->SetHeight(kNumbers + room);
    Rect& numbers = textRootObject->Need<Rect>();
    numbers.SetOffsets({numbers.offsetMin().x, room}, numbers.offsetMax());
}

/// Whoever has just bought something for his hero looks at him.
void AutoEquipResultCanvas::StandOverHero() {
    constexpr float kAir = 0.7f;  // of the note's height
    Transform& place = panel->transform();
    if (!_usualPlace) _usualPlace = place.localPosition();
    place.SetLocalPosition(*_usualPlace);
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    if (!Camera::main() || !hero) return;
    const float height = place.TransformPoint(Vec3(0, panel->height(), 0)).y - place.position().y;
    const float over = FigureOnScreen(*hero).head.y + (0.5f + kAir) * height;
    place.SetPosition({place.position().x, std::min(place.position().y, over), 0});
}

void AutoEquipResultCanvas::RunOn() {
    _value.RunTo(After(), kCountSeconds);
}

float AutoEquipResultCanvas::After() const {
    return _gain.IsAttack() ? _gain.growth.after.attack : _gain.growth.after.hp;
}

void AutoEquipResultCanvas::OnCompleteScaleAnimation() {
    RunOn();
}

void AutoEquipResultCanvas::OnEnabled() {
    CurrentScene::instance().notice = object();
}

void AutoEquipResultCanvas::OnUpdate() {
    if (StackCanvas::IsStacked()) return object().SetActive(false);  // a page has words of its own
    if (IsDue(_rest)) return object().SetActive(false);
    if (!_value.Update()) return;
    const bool isThere = _value.value() >= After();
    diffValueText->text = FormatText("{0:N0}", {_value.value()});
    diffValueText->color.a = isThere ? 0 : 1;
    scaleDiffValueText->text = isThere ? diffValueText->text : "";
    if (isThere) _rest = kRestSeconds;
}

void AutoEquipResultCanvas::OnDisabled() {
    textRootObject->SetActive(false);
    _rest = 0;
}
