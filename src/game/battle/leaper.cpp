#include "game/battle/leaper.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/continuous_affector.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"

void Leaper::OnCreated() {
    _actor = object().GetInParents<Actor>();
}

void Leaper::LeapTo(const Vec3& place) {
    if (!_actor) return;
    if (!std::exchange(_isAway, true)) {
        AffectorBase::Row row = ContinuousAffector::Lasting(-1);
        row.iValue3 = 1;
        _safety = _actor->affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::Invincible, row,
                                                                              _actor.Get(), true);
    }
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

MonsterActor* Leaper::FindNextFoe(float reach) const {
    if (!_actor) return nullptr;
    return _actor->targetingProcessor->FindNearestFoe(
        _actor->transform().position() + _offset, reach,
        [this](const MonsterActor& foe) { return CountLandings(foe) == 0; });
}

// Whoever does something else, or is led on, is home in an instant.
void Leaper::OnLateUpdate() {
    constexpr float kHurry = 45;  // metres a second
    if (!_isAway) return;
    const MecanimState& state = *_actor->actionController->mecanimState;
    if (!std::exchange(_isLed, false) && !state.IsState(eMecanimState::Attack) &&
        !state.IsState(eMecanimState::Ultimate)) {
        const float left = Length(_offset);
        _offset *= left > 0 ? std::max(1 - kHurry * Time::delta() / left, 0.f) : 0;
        if (_offset == Vec3(0)) ArriveHome();
    }
    Place();
}

void Leaper::Place() {
    transform().SetLocalPosition(_actor->transform().InverseTransformDirection(_offset));
}

void Leaper::ArriveHome() {
    _isAway = false;
    _landedOn.clear();
    if (const auto safety = _safety.lock()) safety->SetFinalized();
}

void Leaper::OnDisabled() {
    if (!_isAway) return;
    _offset = Vec3(0);
    ArriveHome();
    Place();
}
