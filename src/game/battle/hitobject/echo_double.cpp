/*
 * Keeps a double at its place, turns it towards its owner's target and draws a thread of light
 * along the ground between the two. StayFor comes first: KeepWithin and Strike use the owner
 * without asking whether there is one. Once the owner is gone or inactive, the next update
 * switches the double off.
 */
#include "game/battle/hitobject/echo_double.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/render/effects/line_renderer.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/hitobject/figure_of_light.h"
#include "game/battle/targeting_processor.h"

void EchoDouble::Describe(Fields& fields) {
    fields.Add<&EchoDouble::thread, &EchoDouble::brightness, &EchoDouble::flare, &EchoDouble::color>();
    fields.AddOptional<&EchoDouble::figure>();
}

void EchoDouble::StayFor(Actor& owner) {
    _owner = owner;
    _flare = 1;
    // The figure is built anew only when the id differs from the last one. Without a figure the
    // exchange is not reached, so no id is noted.
    if (figure && std::exchange(_lookedLike, owner.actorId) != owner.actorId) LookLike(owner.actorId);
}

void EchoDouble::LookLike(const std::string& actorId) {
    for (SceneObject* child : figure->children()) Destroy(child);
    MakeFigureOfLight(actorId, color, figure.Get());
}

void EchoDouble::KeepWithin(float metres) {
    const Vec3 way = Flat(_owner->transform().position() - transform().position());
    // Goes only the surplus: 10 metres away with 4 allowed, it covers 0.6 of the way and stops at
    // 4.
    if (Length(way) > metres) transform().SetPosition(transform().position() + way * (1 - metres / Length(way)));
}

void EchoDouble::Strike() {
    const Ref<Animator> figures = object().GetInChildren<Animator>();
    if (!figures) return;
    Animator& animator = *figures;
    animator.speed = _owner->actionController->attackAniSpeedRatio;
    animator.CrossFade(Animator::Hash("Attack"), 0.02f, 0);
}

void EchoDouble::OnUpdate() {
    if (!_owner || !_owner->object().activeInHierarchy()) return object().SetActive(false);
    // A full flare fades in 0.4 seconds.
    _flare = std::max(_flare - Time::delta() * 2.5f, 0.f);
    const Transform* target = _owner->targetingProcessor->GetTargetTransform();
    const Vec3 way = target ? Flat(target->position() - transform().position()) : Vec3(0);
    // Nearer than this there is hardly a direction to face, so the last rotation stays.
    if (Length(way) > 0.1f) transform().SetRotation(LookRotation(way));
}

void EchoDouble::OnLateUpdate() {
    if (!_owner) return;
    constexpr float kAboveGround = 0.07f;
    thread->brightness = brightness * (1 + flare * _flare);
    thread->SetPoint(0, Flat(transform().position()) + kUp * kAboveGround);
    thread->SetPoint(1, Flat(_owner->transform().position()) + kUp * kAboveGround);
}
