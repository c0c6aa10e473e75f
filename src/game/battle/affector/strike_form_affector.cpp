/*
 * Changes the shape of an actor's strikes when a condition of walking, standing, counting or
 * closeness is met. Update follows the owner's way between strikes and shows an effect when the
 * next one qualifies. OnFire settles the condition at a strike's first hit, and each form that is
 * on then alters the hit's origin and a copy of its description.
 */
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/targeting_processor.h"

namespace {

constexpr float kFan = 15;     // degrees between two
constexpr float kCarried = 1;  // metres: nobody walks so far in a frame
constexpr float kHeld = 5;     // seconds until what comes back is home

}  // namespace

Asset<MeHitObject> StrikeFormAffector::OnFire(AffectorProcessor& affectorProcessor, const MeHitObject& meHit,
                                              HitOrigin& origin) {
    std::shared_ptr<MeHitObject> shaped;
    // A strike may fire several hits. Only the first counts and decides; the rest keep its _isOn.
    const bool isFirst = origin.hitSignalIndexInAction == 0 && origin.repeatIndex == 0;
    affectorProcessor.ForEach<StrikeFormAffector>([&](StrikeFormAffector& own) {
        if (isFirst) own.CountStrike();
        if (!own._isOn) return;
        // One copy shared by all forms, so they add to each other and the original description
        // stays as it was.
        if (!shaped) shaped = std::make_shared<MeHitObject>(meHit);
        own.Shape(*shaped, origin);
    });
    return shaped ? shaped : meHit.shared_from_this();
}

void StrikeFormAffector::Start(const HitParameter& /*hitParameter*/) {
    _lastPosition = _actor->transform().position();
}

void StrikeFormAffector::Update() {
    const Vec3 position = _actor->transform().position();
    const float way = Length(Flat(position - std::exchange(_lastPosition, position)));
    // A step of kCarried or more in one frame is no walking, so it earns no metres.
    if (IsOwnerMoving() && way < kCarried) _metres += way;
    if (_row.iValue1 == FromOneSpot && IsOwnerMoving()) _strikes = 0;
    Show(_row.iValue1 == Close || IsNext());
}

bool StrikeFormAffector::IsNext() const {
    switch (_row.iValue1) {
        case AfterMetres:
            return _metres >= _row.fValue2;
        case FromOneSpot:
            return _strikes > 0;
        case EachNth:
            // With 3, two strikes made before this one are enough: 2 + 1 >= 3.
            return _strikes + 1 >= int(_row.fValue2);
        case Close: {
            const Collider* target = _actor->targetingProcessor->GetTarget();
            return target && Length(Flat(target->transform().position() - _lastPosition)) <= _row.fValue2;
        }
        default:
            return true;
    }
}

void StrikeFormAffector::CountStrike() {
    // Must be asked before the counters below change, as it reads both.
    _isOn = IsNext();
    _metres = 0;
    _strikes = _isOn && _row.iValue1 == EachNth ? 0 : _strikes + 1;
}

void StrikeFormAffector::Show(bool isNext) {
    // Acts only on a change, so the loop isn't started again each frame.
    if (sValue4().empty() || std::exchange(_isShown, isNext) == isNext) return;
    isNext ? StartLoopEffect(sValue4()) : StopLoopEffect();
}

void StrikeFormAffector::Shape(MeHitObject& meHit, HitOrigin& origin) const {
    if (_row.fValue1 > 0) origin.strength *= _row.fValue1;
    if (_row.fValue3 > 0) origin.size *= _row.fValue3;
    origin.growth += _row.fValue4;
    // Strength, size and growth apply to every hit; what follows only to those that fly and strike
    // colliders.
    if (!meHit.movable || meHit.targetDetectType != eTargetDetectType::Collider) return;
    if (_row.iValue3 > 0) {
        meHit.monsterThroughCount = -1;
        meHit.wallThrough = true;
    }
    if (_row.iValue3 == 1 && meHit.movementType == eMovementType::Direct) {
        meHit.movementType = eMovementType::ThereAndBack;
        meHit.oneHitPerTarget = true;
        meHit.lifeTime = kHeld;
    }
    // CountStrike has already counted this strike: the second has _strikes 2 and gets 2 more, the
    // third 4, up to iValue2.
    const int more = _row.iValue1 == FromOneSpot ? std::min(2 * (_strikes - 1), _row.iValue2) : _row.iValue2;
    // A description with a fan of its own keeps it.
    if (more <= 0 || meHit.circularSectorCount > 0) return;
    meHit.circularSectorCount = more + 1;
    meHit.circularSectorBetweenAngle = more < kAllAround ? kFan : 360 / float(more + 1);
    // The fan's count includes the main shot, so that one is dropped or it would fly twice.
    meHit.ignoreMainHitObjectByCircularSector = true;
}
