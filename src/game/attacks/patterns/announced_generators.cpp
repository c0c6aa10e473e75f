/*
 * Announces hits ahead of time and strikes when their time is up. In the timed patterns Fire asks
 * NextPlace for a place and queues it, while FinishFired strikes what is due and reports when the
 * queue is empty, so a pattern outlives its last announcement. AreaLineGenerator stands apart: it
 * shows its warnings in Start and strikes once from OnUpdate.
 */
#include "game/attacks/patterns/announced_generators.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/targeting_processor.h"

namespace {

constexpr float kMostAside = 35;  // degrees from the shortest way inwards

/// Seconds from the warning to the hit; 0 without a warning.
float NoticeOf(const Asset<MeAttackIndicator>& indicator, float adjust) {
    // A life of 1 s and an adjustment of 0.05 give 1.05 s. An indicator whose life isn't set above
    // 0 counts as no warning.
    return indicator && indicator->overrideLifeTime > 0 ? indicator->overrideLifeTime + adjust : 0;
}

}  // namespace

void AnnouncedGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields.AddOptional<&AnnouncedGenerator::meAttackIndicatorReference>();
    fields.Add<&AnnouncedGenerator::showIndicatorTimeAdjust>();
}

void AnnouncedGenerator::Start() {
    // Hits still queued from an earlier run must not strike in this one.
    _announced.clear();
    TimedGenerator::Start();
}

int AnnouncedGenerator::Fire() {
    const Vec3 place = NextPlace();
    const float notice = NoticeOf(meAttackIndicatorReference, showIndicatorTimeAdjust);
    if (notice > 0) {
        AttackIndicator* warning = meAttackIndicatorReference->InitializeForGenerator(place, transform().rotation(),
                                                                                      transform(), _parentActor.Get());
        // A hit that waits longer keeps its warning as much longer. With three hits 0.5 s apart
        // SowingGenerator waits 1, 0.5 and 0 s, which brings them all to the same moment.
        if (warning) warning->SetLifeTime(meAttackIndicatorReference->overrideLifeTime + Wait());
    }
    _announced.push_back({Time::now() + notice + Wait(), place});
    return 1;
}

bool AnnouncedGenerator::FinishFired() {
    std::erase_if(_announced, [this](const Announced& hit) {
        if (Time::now() < hit.time) return false;
        // The place is the one announced, even if the target has left it since; only the rotation
        // is read now.
        Generate(hit.position, transform().rotation(), true);
        return true;
    });
    return _announced.empty();
}

void RandomAreaGenerator::Describe(Fields& fields) {
    AnnouncedGenerator::Describe(fields);
    fields.Add<&RandomAreaGenerator::randomDistance, &RandomAreaGenerator::firstGenNoRandom,
               &RandomAreaGenerator::clearOfAttacker>();
}

Vec3 RandomAreaGenerator::NextPlace() {
    const Vec2 stray = firstGenNoRandom && fired() == 0 ? Vec2(0) : Random::global().InsideCircle() * randomDistance;
    const Vec3 place = transform().position() + Vec3(stray.x, 0, stray.y);
    const Vec3 way = Flat(place - _parentActor->transform().position());
    const float distance = Length(way);
    // Pushes a place that is too near straight away from the attacker: at 1 m with clearOfAttacker
    // 3 it moves 2 m on. At distance 0 there is no direction, and the division must not happen.
    return distance > 0 ? place + way / distance * std::max(clearOfAttacker - distance, 0.f) : place;
}

Vec3 SowingGenerator::NextPlace() {
    const TargetingProcessor& targeting = *_parentActor->targetingProcessor;
    const Vec3 place = transform().position();
    if (targeting.GetTargetCount() == 0) return place;
    const Vec3 target = targeting.GetTargetPosition(0);
    return {target.x, place.y, target.z};
}

void TilesGenerator::Describe(Fields& fields) {
    AnnouncedGenerator::Describe(fields);
    fields.Add<&TilesGenerator::reach, &TilesGenerator::tileSize>();
}

Vec3 TilesGenerator::NextPlace() {
    return _places[std::size_t(fired())];
}

void TilesGenerator::Start() {
    transform().SetRotation(kNoRotation);
    const Vec3 middle = transform().position();
    const Ref<Ground>& ground = BattleInstanceManager::instance().currentGround;
    _places.clear();
    for (int column = -reach; column <= reach; ++column)
        for (int row = -reach; row <= reach; ++row) {
            const Vec3 place = middle + Vec3(float(column) * tileSize.x, 0, float(row) * tileSize.y);
            const Vec3 outside = ground ? Flat(ground->SamplePositionInQuadBound(place) - place) : Vec3(0);
            // Keeps a tile while its centre is less than half a tile off the ground on both axes:
            // with tiles 2 wide, 0.8 outside stays and 1 outside goes.
            if (std::fabs(outside.x) < tileSize.x / 2 && std::fabs(outside.z) < tileSize.y / 2)
                _places.push_back(place);
        }
    Random::global().Shuffle(std::span(_places));
    const auto byWay = [&](const Vec3& a, const Vec3& b) {
        return SquaredLength(a - middle) < SquaredLength(b - middle);
    };
    // Has to follow the shuffle, which would undo it. The nearest tile goes last, then the nearest
    // of the rest first; the shuffle decides between neighbours equally near.
    std::iter_swap(std::ranges::min_element(_places, byWay), _places.end() - 1);
    if (_places.size() > 2)
        std::iter_swap(std::min_element(_places.begin(), _places.end() - 1, byWay), _places.begin());
    // NextPlace indexes _places by fired(), so the count must match the tiles that were kept.
    _initializedCreateCount = int(_places.size());
    AnnouncedGenerator::Start();
}

void AreaLineGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&AreaLineGenerator::betweenDistance, &AreaLineGenerator::betweenAngle>();
    fields.AddOptional<&AreaLineGenerator::meAttackIndicatorReference>();
    fields.Add<&AreaLineGenerator::showIndicatorTimeAdjust>();
}

void AreaLineGenerator::Start() {
    const float inwards = YawOf(-transform().position()) + Random::global().Range(-kMostAside, kMostAside);
    // Half a step aside puts a gap, not a part, on the way inwards: four parts with betweenAngle
    // 90 lie 45, 135, 225 and 315 degrees from it.
    transform().SetRotation(
        AngleAxis(betweenAngle > 0 ? inwards + betweenAngle / 2 : Random::global().Range(0, 360), kUp));
    const float notice = NoticeOf(meAttackIndicatorReference, showIndicatorTimeAdjust);
    _time = Time::now() + notice;
    if (notice > 0)
        for (int i = 0; i < _initializedCreateCount; ++i)
            meAttackIndicatorReference->InitializeForGenerator(PlaceOf(i), RotationOf(i), transform(),
                                                               _parentActor.Get());
    if (_initializedCreateCount == 0) Finish();
}

Vec3 AreaLineGenerator::PlaceOf(int index) const {
    // Centres the line on this object: three places 2 m apart lie at -2, 0 and 2.
    const float along = betweenDistance * (float(index) - float(_initializedCreateCount - 1) * 0.5f);
    return transform().TransformPointUnscaled({0, 0, along});
}

void AreaLineGenerator::OnUpdate() {
    if (Time::now() < _time) return;
    for (int i = 0; i < _initializedCreateCount; ++i) Generate(PlaceOf(i), RotationOf(i), false);
    Finish();
}
