/*
 * Keeps its owner untouchable by switching off its collider until light falls on it. Hide and Undo
 * are a pair bound by _hidden: OnLight undoes the hiding and sets a time, Update counts that down
 * and hides the owner again. Undo may be called when nothing is hidden, and then does nothing.
 */
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/collider_util.h"
#include "game/battle/field/on_off_collider_area.h"
#include "game/looks/change_main_color.h"

namespace {

/// By night one still sees a shape, and two eyes.
constexpr Color kUnlit{0.3f, 0.45f, 0.85f, 1};

}  // namespace

void OnOffColliderAffector::Start(const HitParameter& /*hitParameter*/) {
    if (OnOffColliderArea::IsShown()) _lightAppliedRemainTime = OnOffColliderArea::instance().activeRemainTime;
    if (_lightAppliedRemainTime <= 0) Hide();
}

/// The light on it goes out at once.
void OnOffColliderAffector::Renew(const Row& row, const HitParameter& /*hitParameter*/) {
    // The old row stays while hidden, since Undo must take back the colour that this row made Hide
    // set.
    if (_hidden) return;
    _row = row;
    Hide();
}

void OnOffColliderAffector::Hide() {
    StartLoopEffect(_row.sValue3);
    if (_row.iValue1 == 1) ChangeMainColor::ChangeColor(_actor->object(), kUnlit);
    // Set before the returns below, so that an owner without a collider is undone too.
    _hidden = true;
    Collider* collider = _actor->GetCollider();
    if (!collider) return;
    collider->SetEnabled(false);
    const float radius = ColliderUtil::GetRadius(collider);
    if (radius <= 0) return;
    _feet = SceneObject::Create("Feet", &_actor->object());
    // With its own collider off, the owner needs another one to be stopped by walls. The ball
    // stands on the owner's origin: a radius of 0.5 reaches from 0 to 1 m in height.
    _feet->layer = Layers::Number("OnlyWalls");
    const Ref<SphereCollider> ball = _feet->Add<SphereCollider>();
    ball->SetRadius(radius);
    ball->SetCenter(kUp * radius);
}

void OnOffColliderAffector::Undo() {
    if (!std::exchange(_hidden, false)) return;
    StopLoopEffect();
    Destroy(_feet);
    // The dead cannot be touched anyway.
    if (!IsOwnerAlive()) return;
    if (Collider* collider = _actor->GetCollider()) collider->SetEnabled(true);
    if (_row.iValue1 == 1) ChangeMainColor::ResetColor(_actor->object());
}

void OnOffColliderAffector::Update() {
    if (_hidden) return;
    _lightAppliedRemainTime -= Time::delta();
    if (_lightAppliedRemainTime <= 0) Hide();
}

bool OnOffColliderAffector::OnLight(AffectorProcessor& affectorProcessor, float duration) {
    auto* own = affectorProcessor.First<OnOffColliderAffector>();
    if (!own) return false;
    if (own->_hidden) {
        own->Undo();
        own->ShowFollowingEffect(own->sValue4(), kUp);
    }
    // The new time replaces the rest: 3 s left and a light of 2 s make 2 s.
    own->_lightAppliedRemainTime = duration;
    return true;
}

void OnOffColliderAffector::CheckDie(AffectorProcessor& affectorProcessor) {
    if (auto* own = affectorProcessor.First<OnOffColliderAffector>()) own->SetFinalized();
}

bool OnOffColliderAffector::IsActive(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<OnOffColliderAffector>();
    const Collider* collider = own && own->_actor ? own->_actor->GetCollider() : nullptr;
    return collider && !collider->enabled();
}
