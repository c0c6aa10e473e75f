/*
 * Shows arrivals by moving just the model under an actor, while the actor's own transform stays
 * where it is. Each function notes the model's local rest position, sets the model off from it and
 * lets a tween bring it back. An actor without a Figure is left as it is.
 */
#include "game/battle/drop_in.h"

#include "engine/animation/figure.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "game/battle/actor.h"
#include "game/battle/battle_instance_manager.h"

namespace {

// Runs when the tween ends, by which time the actor may be gone or switched off, so both are
// checked again.
std::function<void()> Landing(Figure& figure, Actor& actor, const Ref<SceneObject>& effect) {
    return [landed = Ref<Figure>(&figure), who = Ref<Actor>(&actor), effect] {
        if (!landed || !who || !who->activeAndEnabled()) return;
        landed->Squash(1.4f);
        if (effect) BattleInstanceManager::instance().GetCachedObject(effect, who->transform().position(), kNoRotation);
    };
}

}  // namespace

void DropIn(Actor& actor, float height, float wait, const Ref<SceneObject>& effect) {
    Figure* figure = actor.object().GetInChildren<Figure>();
    if (!figure) return;
    const Ref<SceneObject> model = figure->object();
    // Read before the model is moved, or the tween would end where it began.
    const Vec3 rest = model->transform.localPosition();
    model->transform.SetLocalPosition(rest + kUp * height);
    // As in a free fall the time grows with the root of the height: 4 m take 0.2 seconds, 9 m take
    // 0.3. During the wait the model already hangs up there.
    Tween::MoveLocal(model, rest, 0.1f * std::sqrt(height))
        .SetEase(eEase::InQuad)
        .Delay(wait)
        .OnDone(Landing(*figure, actor, effect));
}

void RunIn(Actor& actor) {
    constexpr float kWay = 1.6f, kSeconds = 0.4f;
    const Figure* figure = actor.object().GetInChildren<Figure>();
    if (!figure) return;
    const Ref<SceneObject> model = figure->object();
    const Vec3 rest = model->transform.localPosition();
    model->transform.SetLocalPosition(rest - kForward * kWay);
    Tween::MoveLocal(model, rest, kSeconds).SetEase(eEase::OutQuad);
}

void LeapIn(Actor& actor, const Vec3& from, const Ref<SceneObject>& splash) {
    constexpr float kHeight = 1.6f, kSeconds = 0.3f, kSecondsOfMetre = 0.06f;
    Figure* figure = actor.object().GetInChildren<Figure>();
    if (!figure) return;
    const Ref<SceneObject> model = figure->object();
    // The whole way is added to the model's world position, so it keeps its own offset from the
    // body.
    const Vec3 rest = model->transform.localPosition(), way = from - actor.transform().position();
    model->transform.SetPosition(model->transform.position() + way);
    BattleInstanceManager::instance().GetCachedObject(splash, from, kNoRotation);
    // A leap of 5 m takes 0.3 + 0.06 * 5 = 0.6 seconds.
    Tween::JumpLocal(model, rest, kHeight, kSeconds + kSecondsOfMetre * Length(way))
        .OnDone(Landing(*figure, actor, splash));
}
