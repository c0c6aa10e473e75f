/*
 * Sends an actor's landing node, and a double of light that copies his pose, out to places while
 * his own transform stays where it is. LeapTo sets the goal, Go moves towards it, and OnLateUpdate
 * brings the offset back once nobody leads it. He is invincible from the first leap until
 * ArriveHome.
 */
#include "game/battle/leaper.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/continuous_affector.h"
#include "game/battle/hitobject/figure_of_light.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"

void Leaper::OnCreated() {
    _actor = object().GetInParents<Actor>();
    _landing = object().Find("landing");
    _leap = object().Find("landing/leap");
    if (_actor && _leap) MakeDouble();
}

// Beside him in the scene: what lights, tints or outlines him leaves it alone.
void Leaper::MakeDouble() {
    constexpr Color kLight{0.77f, 0.83f, 1, 1};
    _double = MakeFigureOfLight(_actor->actorId, kLight);
    if (!_double) return;
    // MoveDouble copies the pose part by part; an animator of its own would write over it.
    if (auto* animator = _double->GetInChildren<Animator>()) animator->SetEnabled(false);
    if (auto* figure = _double->GetInChildren<Figure>()) figure->SetEnabled(false);
    PairParts(*_double, object());
    _double->SetActive(false);
}

// Pairs parts by name, level by level. One without a namesake is left out with everything below
// it.
void Leaper::PairParts(SceneObject& copy, SceneObject& own) {
    for (SceneObject* part : copy.children()) {
        SceneObject* same = own.Find(part->name);
        if (!same) continue;
        _parts.emplace_back(part, same);
        PairParts(*part, *same);
    }
}

void Leaper::LeapTo(const Vec3& place) {
    if (!_actor) return;
    // Only the first leap of a series adds the invincibility; later ones go on under it.
    if (!std::exchange(_isAway, true)) {
        AffectorBase::Row row = ContinuousAffector::Lasting(-1);
        row.iValue3 = 1;
        _safety = _actor->affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::Invincible, row,
                                                                              _actor.Get(), true);
    }
    // Starts from where he is now, so he can go from one foe to the next without coming home.
    _from = _offset;
    _to = Flat(place - _actor->transform().position());
    _isLed = true;
}

void Leaper::Go(float share) {
    if (!_isAway) return;
    _isLed = true;
    _offset = Lerp(_from, _to, Clamp01(share));
    Place();
}

int Leaper::CountLandings(const MonsterActor& foe) const {
    return int(std::count(_landedOn.begin(), _landedOn.end(), &foe));
}

// Searches around the place he has leapt to, not around his own transform, and leaves out foes
// already landed on.
MonsterActor* Leaper::FindNextFoe(float reach) const {
    if (!_actor) return nullptr;
    return _actor->targetingProcessor->FindNearestFoe(
        _actor->transform().position() + _offset, reach,
        [this](const MonsterActor& foe) { return CountLandings(foe) == 0; });
}

// When he does something else, or is led on, it is back in an instant.
void Leaper::OnLateUpdate() {
    constexpr float kHurry = 45;  // metres a second
    if (!_isAway) return;
    const MecanimState& state = *_actor->actionController->mecanimState;
    // The flag is taken back in each frame, whatever the state, so it has to stand first in this
    // condition.
    if (!std::exchange(_isLed, false) && !state.IsState(eMecanimState::Attack) &&
        !state.IsState(eMecanimState::Ultimate)) {
        const float left = Length(_offset);
        // With 9 m left and a frame of 0.1 seconds, 1 - 4.5 / 9 halves the offset. The floor of 0
        // makes it exactly zero at the end, which the next line relies on.
        _offset *= left > 0 ? std::max(1 - kHurry * Time::delta() / left, 0.f) : 0;
        if (_offset == Vec3(0)) ArriveHome();
    }
    Place();
    // Runs after ArriveHome too, and so hides the double in that same frame.
    MoveDouble();
}

void Leaper::Place() {
    if (_landing) _landing->transform.SetPosition(transform().position() + _offset);
}

void Leaper::MoveDouble() {
    if (!_double) return;
    _double->SetActive(_isAway);
    if (!_isAway) return;
    const Transform& leap = _leap->transform;
    _double->transform.SetPosition(leap.position());
    _double->transform.SetRotation(leap.rotation());
    _double->transform.SetLocalScale(transform().localScale());
    for (const auto& [copy, own] : _parts) {
        copy->transform.SetLocalPosition(own->transform.localPosition());
        copy->transform.SetLocalRotation(own->transform.localRotation());
        copy->transform.SetLocalScale(own->transform.localScale());
    }
}

// Leaves the offset alone: both callers have it at zero by then.
void Leaper::ArriveHome() {
    _isAway = false;
    _landedOn.clear();
    if (const auto safety = _safety.lock()) safety->SetFinalized();
}

// No late update follows once he is disabled, so the whole way home is done here at once.
void Leaper::OnDisabled() {
    if (!_isAway) return;
    _offset = Vec3(0);
    ArriveHome();
    Place();
    MoveDouble();
}

void Leaper::OnDestroyed() {
    // It isn't part of his own tree and wouldn't go with him.
    if (_double) Destroy(_double.Get());
}
