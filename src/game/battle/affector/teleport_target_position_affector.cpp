/*
 * Lifts a monster to kAwayHeight for the length of the effect and then sets it down at a place
 * that iValue1 selects. Start remembers the old position, Undo returns the monster there, and
 * Finish moves it on, so Undo has to run before Finish. Where no new place or target is found, the
 * old position therefore stands. _away tells both whether Start got as far as lifting it.
 */
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/body.h"
#include "game/battle/actor.h"
#include "game/battle/affector/random_places.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hitobject/nav_position.h"
#include "game/battle/targeting_processor.h"

namespace {

// The order is that of the numbers in iValue1, so a new kind of place belongs at the end.
enum ePlace { BesideTarget, FixedPoint, NearestPoint, FarthestPoint, Anywhere };

}  // namespace

// An actor without a body is passed over. With gravity left on, a lifted one would start to fall
// from its height.
void SetFloating(const Actor& actor, bool floating) {
    if (Body* body = actor.GetRigidbody()) body->SetUseGravity(!floating);
}

void TeleportTargetPositionAffector::Start(const HitParameter& /*hitParameter*/) {
    if (_row.iValue1 == NearestPoint || _row.iValue1 == FarthestPoint) {
        // "1,2,6,7,3,3" becomes (1, 0, 2), (6, 0, 7) and (3, 0, 3); a last number without a
        // partner is dropped.
        const std::vector<float>& numbers =
            BattleInstanceManager::instance().GetCachedMultiHitDamageRatioList(_row.sValue2);
        for (std::size_t i = 0; i + 1 < numbers.size(); i += 2)
            _listCandidatePosition.emplace_back(numbers[i], 0, numbers[i + 1]);
        // _away is still false here, so Undo and Finish leave the monster alone.
        if (_listCandidatePosition.empty()) return SetFinalized();
    }
    const Transform& place = _actor->transform();
    ShowEffect(sValue4(), place.position(), place.rotation());
    // Must be read before SetPosition below, as place refers to the very transform that is moved.
    _origPosition = place.position();
    _away = true;
    SetFloating(*_actor, true);
    _actor->transform().SetPosition({_origPosition.x, kAwayHeight, _origPosition.z});
}

void TeleportTargetPositionAffector::Undo() {
    if (!_away) return;
    SetFloating(*_actor, false);
    _actor->transform().SetPosition(_origPosition);
}

void TeleportTargetPositionAffector::Finish() {
    if (!_away) return;
    Transform& place = _actor->transform();
    const TargetingProcessor& targeting = *_actor->targetingProcessor;
    const Transform* target = targeting.GetTargetTransform();
    // Candidates exist just for NearestPoint and FarthestPoint, so this covers the three kinds
    // that need a target.
    const bool byTarget = _row.iValue1 == BesideTarget || !_listCandidatePosition.empty();
    if (_row.iValue1 == FixedPoint) place.SetPosition({_row.fValue3, 0, _row.fValue4});
    if (_row.iValue1 == Anywhere) place.SetPosition(GetRandomWorldPosition());
    if (byTarget && target) {
        place.SetPosition(_row.iValue1 == BesideTarget
                              ? GetTeleportPosition(target->position())
                              : GetNearestTeleportPosition(target->position(), _row.iValue1 == NearestPoint));
        // Comes after the move, because the direction depends on where it now stands.
        place.LookAt(target->position());
    }
    ShowEffect(sValue4(), place.position(), place.rotation());
    CrossFade(_row.sValue1);
}

Vec3 TeleportTargetPositionAffector::GetTeleportPosition(const Vec3& targetPosition) const {
    const int agentTypeID = GetAgentTypeID(*_actor);
    // Draws points fValue2 metres around the target and takes the first that has walkable ground
    // within 0.1 m. After 201 misses it gives up, so a target in a tight spot can't hold up the
    // frame for good.
    for (int i = 0; i < 201; ++i) {
        const Vec2 way = Random::global().OnCircle() * _row.fValue2;
        const Vec3 place = targetPosition + Vec3(way.x, 0, way.y);
        Vec3 found;
        if (Navigation::SamplePosition(place, 0.1f, agentTypeID, found)) return place;
    }
    return ReportNoPlace();
}

Vec3 TeleportTargetPositionAffector::GetNearestTeleportPosition(const Vec3& targetPosition, bool nearest) const {
    const auto isNearer = [&](const Vec3& a, const Vec3& b) {
        return SquaredLength(a - targetPosition) < SquaredLength(b - targetPosition);
    };
    // One pass yields both ends. Seen from (0, 0, 0), the squared distances of the example are 5,
    // 85 and 18, so (1, 0, 2) is nearest and (6, 0, 7) farthest. The list must not be empty, which
    // Start sees to.
    const auto [near, far] =
        std::minmax_element(_listCandidatePosition.begin(), _listCandidatePosition.end(), isNearer);
    const Vec2 offset = Random::global().InsideCircle() * _row.fValue2;
    return (nearest ? *near : *far) + Vec3(offset.x, 0, offset.y);
}

Vec3 TeleportTargetPositionAffector::GetRandomWorldPosition() const {
    Vec3 place(0);
    return DrawPlaceOnGround(GetAgentTypeID(*_actor), _row.fValue2, place) ? place : ReportNoPlace();
}

/// It comes back where it was.
Vec3 TeleportTargetPositionAffector::ReportNoPlace() const {
    Log::Error("Teleport Position Error. {}. Not found valid random position.",
               StageManager::Exists() ? StageManager::instance().GetCurrentSpawnFlagName() : "");
    return _origPosition;
}
