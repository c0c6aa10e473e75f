/*
 * Holds off a set number of hits with a glowing barrier that hangs on a bone of the owner. Each
 * held hit goes through CheckBarrier to OnBarrier, which spends one charge and only sets timers
 * and a target colour. Update then moves the shown colour towards that target, frame by frame, and
 * Undo takes the barrier away.
 */
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/shader_property.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/dummy_finder.h"

namespace {

constexpr const char* BONE_NAME = "Bone_CountBarrier_";
constexpr float BarrierBlinkTime = 0.08f;
constexpr float LastBarrierPingpongTime = 0.2f;
constexpr Color kDefaultColor{0.39215687f, 0.39215687f, 0.39215687f, 1};
constexpr Color kHitColor{2.745098f, 0.5882353f, 0.5882353f, 1};
constexpr Color kBlack{0, 0, 0, 1};

}  // namespace

void CountBarrierAffector::Start(const HitParameter& /*hitParameter*/) {
    _remainCount = _row.iValue2;
    // The bone is kept because OnBarrier hangs the effect of each held hit on it too.
    _bone = _actor->actionController->dummyFinder().FindTransform(BONE_NAME).object();
    _barrier = ShowEffect(_row.sValue3, _bone->transform.position(), _bone->transform.rotation(), _bone.Get());
    SetTint(_targetTint = kDefaultColor);
}

void CountBarrierAffector::Renew(const Row& row, const HitParameter& hitParameter) {
    _remainCount = row.iValue2;
    if (!row.sValue1.empty()) _affectorProcessor->AddActorState(row.sValue1, hitParameter);
    SetTint(_targetTint = kDefaultColor);
    // The flicker of the last charge restarts its own timer, so without this it would go on after
    // the count is filled up again.
    _flickerRemainTime = 0;
    _flickerDark = false;
}

bool CountBarrierAffector::CheckBarrier(const AffectorProcessor& affectorProcessor, const HitParameter& hitParameter) {
    auto* own = affectorProcessor.First<CountBarrierAffector>();
    if (own) own->OnBarrier(hitParameter);
    // True also for the hit that spends the last charge: that one is still held.
    return own;
}

void CountBarrierAffector::OnBarrier(const HitParameter& hitParameter) {
    _blinkRemainTime = BarrierBlinkTime;
    _targetTint = kHitColor;
    const Ref<SceneObject> effect =
        ShowEffect(sValue4(), hitParameter.contactPoint, LookRotation(hitParameter.contactNormal));
    if (effect) effect->SetParent(_bone.Get());
    if (--_remainCount == 0) SetFinalized();
}

void CountBarrierAffector::Update() {
    if (!_barrier) return;
    float rate = 5;
    // For 0.08 s the colour rushes to kHitColor, then turns back slowly. With one charge left it
    // turns to black instead and starts the flicker, which the next block takes up in the same
    // frame.
    if (_blinkRemainTime > 0) {
        _blinkRemainTime -= Time::delta();
        rate = 30;
        if (_blinkRemainTime <= 0) {
            rate = 5;
            _targetTint = _remainCount == 1 ? kBlack : kDefaultColor;
            if (_remainCount == 1) _flickerRemainTime = LastBarrierPingpongTime;
            _flickerDark = _remainCount == 1;
        }
    }
    if (_flickerRemainTime > 0) {
        _flickerRemainTime -= Time::delta();
        rate = 10;
        if (_flickerRemainTime <= 0) {
            // Adding keeps the overshoot, so the rhythm does not drift: at -0.01 the next phase
            // lasts 0.19 s.
            _flickerRemainTime += LastBarrierPingpongTime;
            _flickerDark = !_flickerDark;
            _targetTint = _flickerDark ? kBlack : kDefaultColor;
        }
    }
    // At 60 frames a second, rate 30 covers half of the remaining way in a frame, rate 5 a
    // twelfth.
    SetTint(Lerp(_tint, _targetTint, rate * Time::delta()));
}

void CountBarrierAffector::SetTint(const Color& color) {
    static const int s_tintColor = ShaderPropertyId("_TintColor");
    _tint = color;
    Renderer* look = _barrier ? _barrier->GetInChildren<Renderer>() : nullptr;
    if (look && !look->materials().empty()) look->materials()[0]->SetColor(s_tintColor, color);
}

void CountBarrierAffector::Undo() {
    if (_barrier) _barrier->SetActive(false);
    // Without a barrier Update returns at once.
    _barrier = nullptr;
}
