#include "game/attacks/patterns/announced_generators.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/battle/hitobject/hit_object.h"

namespace {

/// Seconds from the warning to the hit; 0 without a warning.
float NoticeOf(const Asset<MeAttackIndicator>& indicator, float adjust) {
    return indicator && indicator->overrideLifeTime > 0 ? indicator->overrideLifeTime + adjust : 0;
}

}  // namespace

void RandomAreaGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields.Add<&RandomAreaGenerator::randomDistance, &RandomAreaGenerator::firstGenNoRandom>();
    fields.AddOptional<&RandomAreaGenerator::meAttackIndicatorReference>();
    fields.Add<&RandomAreaGenerator::showIndicatorTimeAdjust>();
}

void RandomAreaGenerator::Start() {
    _announced.clear();
    TimedGenerator::Start();
}

int RandomAreaGenerator::Fire() {
    const Vec2 stray = firstGenNoRandom && fired() == 0 ? Vec2(0) : Random::global().InsideCircle() * randomDistance;
    const Vec3 place = transform().position() + Vec3(stray.x, 0, stray.y);
    const float notice = NoticeOf(meAttackIndicatorReference, showIndicatorTimeAdjust);
    if (notice > 0) meAttackIndicatorReference->InitializeForGenerator(place, transform().rotation(), transform());
    _announced.push_back({Time::now() + notice, place});
    return 1;
}

bool RandomAreaGenerator::FinishFired() {
    std::erase_if(_announced, [this](const Announced& hit) {
        if (Time::now() < hit.time) return false;
        Generate(hit.position, transform().rotation(), true);
        return true;
    });
    return _announced.empty();
}

void AreaLineGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&AreaLineGenerator::betweenDistance>();
    fields.AddOptional<&AreaLineGenerator::meAttackIndicatorReference>();
    fields.Add<&AreaLineGenerator::showIndicatorTimeAdjust>();
}

void AreaLineGenerator::Start() {
    transform().SetRotation(AngleAxis(Random::global().Range(0, 360), kUp));
    const float notice = NoticeOf(meAttackIndicatorReference, showIndicatorTimeAdjust);
    _time = Time::now() + notice;
    if (notice > 0)
        for (int i = 0; i < _initializedCreateCount; ++i)
            meAttackIndicatorReference->InitializeForGenerator(PlaceOf(i), transform().rotation(), transform());
    if (_initializedCreateCount == 0) Finish();
}

Vec3 AreaLineGenerator::PlaceOf(int index) const {
    const float along = betweenDistance * (float(index) - float(_initializedCreateCount - 1) * 0.5f);
    return transform().TransformPointUnscaled({0, 0, along});
}

void AreaLineGenerator::OnUpdate() {
    if (Time::now() < _time) return;
    for (int i = 0; i < _initializedCreateCount; ++i) Generate(PlaceOf(i), transform().rotation(), false);
    Finish();
}
