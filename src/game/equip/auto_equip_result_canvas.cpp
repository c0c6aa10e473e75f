/*
 * Shows a note over the hero that counts attack or health up from before a gain to after it, then
 * closes by itself. Tell remembers the promise and starts a routine that waits for its turn;
 * ShowInfo then fills the note, sizes it and places it. The count starts when the opening
 * animation ends, or at once if the note was already open. OnUpdate drives the count, and once the
 * end is reached it starts the rest after which the object is switched off.
 */
#include "game/equip/auto_equip_result_canvas.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/player_actor.h"
#include "game/drops/tool_moment.h"

namespace {

constexpr float kCountSeconds = 0.45f, kRestSeconds = 1.4f;
}  // namespace

void AutoEquipResultCanvas::Describe(Fields& fields) {
    using A = AutoEquipResultCanvas;
    fields.Add<&A::panel, &A::titleText, &A::textRootObject, &A::diffValueText, &A::scaleDiffValueText, &A::sightText,
               &A::wordsText, &A::OnCompleteScaleAnimation>();
}

void AutoEquipResultCanvas::Tell(Gain gain) {
    GrowthPromise::instance().Remember(gain.promise);  // what is offered next promises something else
    // The gain is moved from here, so its promise has to be read before this line.
    Scheduler::Run(TellAfterOthers(std::move(gain)));
}

Routine AutoEquipResultCanvas::TellAfterOthers(Gain gain) {
    // Raises s_waiting for as long as it lives. A copy would lower the count without having raised
    // it, so it is shared through a pointer.
    struct Turn {  // ends with the routine where the scene ends before it comes
        Turn() { ++s_waiting; }
        ~Turn() { --s_waiting; }
    };
    const auto turn = std::make_shared<Turn>();
    // A note that is already shown doesn't hold up the next one, which simply takes it over.
    co_await Until([] { return IsShown() || !CurrentScene::HasNotice(); });
    // The callback holds its own share of turn, which the bare mention of it inside brings about.
    // IsWaiting() therefore stays true until both the routine and the callback are gone, not just
    // until the routine ends.
    UIInstanceManager::instance().ShowCanvasAsync("AutoEquipResultCanvas", [=] {
        (void)turn;
        instance().ShowInfo(gain);
    });
}

void AutoEquipResultCanvas::ShowInfo(Gain gain) {
    // Has to be read before the root is switched on below. OnDisabled switches it off, so an
    // active root means that the note is still open.
    const bool isOpen = textRootObject->activeSelf();
    _gain = std::move(gain);
    SetLocalizedText(titleText, _gain.title);
    TellMore();
    // Drops the rest of a note that is being replaced, which would otherwise close this one in the
    // middle of its count.
    _rest = 0;
    _value.Set(_gain.IsAttack() ? _gain.growth.before.attack : _gain.growth.before.hp);
    ShowSoFar();
    textRootObject->SetActive(true);
    // Needs the height that TellMore has set, and ShowTool in turn starts from the place found
    // here.
    StandOverHero();
    if (_gain.tool) ShowTool();
    // A note that was closed waits for OnCompleteScaleAnimation before it counts.
    if (isOpen) RunOn();
}

bool AutoEquipResultCanvas::HasLine() const {
    return _gain.IsInPercent() || !_gain.promise.hits.empty();
}

/// Above the note, before it goes to him.
void AutoEquipResultCanvas::ShowTool() const {
    constexpr float kAbove = 190;
    // Half the height and kAbove are in the panel's own units, so the distance scales with the
    // panel.
    const Vec3 place = panel->transform().TransformPoint(Vec3(0, panel->height() / 2 + kAbove, 0));
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    if (hero) ToolMoment::Show(*_gain.tool, Vec2(place), &hero->object());
}

void AutoEquipResultCanvas::TellMore() {
    constexpr float kEdge = 16, kTitle = 44, kLarge = 56, kLine = 32, kLargeSize = 44, kSmallSize = 27;
    // With a sight line the number gives up the large line and moves to a small one. With sight, a
    // number and one line of words the height is 44 + 56 + 32 + 16 + 32 = 180; with the number
    // alone it is 44 + 56 + 16 = 116.
    const bool isSeen = !_gain.sight().empty();
    SetLocalizedText(sightText, _gain.sight());
    SetLocalizedText(wordsText, _gain.more);
    for (const Ref<Text>& text : {diffValueText, scaleDiffValueText}) text->size = isSeen ? kSmallSize : kLargeSize;
    const float above = kTitle + (isSeen ? kLarge : 0), gain = !HasLine() ? 0 : isSeen ? kLine : kLarge;
    // Words with one line break take two lines, so below is 16 + 2 * 32 = 80.
    const float below = kEdge + (_gain.more.empty() ? 0 : kLine * float(1 + std::ranges::count(_gain.more, '\n')));
    panel->SetHeight(above + gain + below);
    Rect& number = textRootObject->Need<Rect>();
    // The number gets the strip that is left between above and below, and the words begin where
    // that strip ends.
    number.SetOffsets({number.offsetMin().x, below}, {number.offsetMax().x, -above});
    Rect& words = wordsText->Need<Rect>();
    words.SetOffsets(words.offsetMin(), {words.offsetMax().x, -above - gain});
}

/// Whoever has just bought something for his hero looks at him.
void AutoEquipResultCanvas::StandOverHero() {
    constexpr float kAir = 0.7f;  // of the note's height
    Transform& place = panel->transform();
    // Kept from the first call, so that each note starts from the same place and not from where
    // the last one was moved to.
    if (!_usualPlace) _usualPlace = place.localPosition();
    place.SetLocalPosition(*_usualPlace);
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    if (!Camera::main() || !hero) return;
    // Measured through the transform, because it is added to a position and not to the panel's own
    // units.
    const float height = place.TransformPoint(Vec3(0, panel->height(), 0)).y - place.position().y;
    const float over = FigureOnScreen(*hero).head.y + (0.5f + kAir) * height;
    // The smaller value wins, so the note can come down towards a low head but doesn't rise above
    // its usual place.
    place.SetPosition({place.position().x, std::min(place.position().y, over), 0});
}

void AutoEquipResultCanvas::RunOn() {
    _value.RunTo(After(), kCountSeconds);
}

// The end of the count, in the same figure that ShowInfo starts it from.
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
    // Without a change nothing is written again, and the rest isn't started anew.
    if (!_value.Update()) return;
    ShowSoFar();
    if (_value.value() >= After()) _rest = kRestSeconds;
}

/// It counts up to what the offer has said.
void AutoEquipResultCanvas::ShowSoFar() {
    // A copy in which only the end value is replaced, so the words come out as if the count so far
    // were the whole gain. The promised hits are a fixed text and don't count.
    HeroGrowth soFar = _gain.growth;
    (_gain.IsAttack() ? soFar.after.attack : soFar.after.hp) = _value.value();
    const std::string words = !_gain.IsInPercent() ? _gain.promise.hits
                              : _gain.IsAttack()   ? soFar.TellAttack()
                                                   : soFar.TellHp();
    const bool isThere = _value.value() >= After();
    SetLocalizedText(isThere ? scaleDiffValueText : diffValueText, words);
    // The other text is emptied, so the two never show a number at the same time.
    SetLocalizedText(isThere ? diffValueText : scaleDiffValueText, "");
}

void AutoEquipResultCanvas::OnDisabled() {
    textRootObject->SetActive(false);
    _rest = 0;
}
