/*
 * Fires shots in fans and circles, with FanAngle giving each shot its angle about a centre.
 * LineGenerator calls FireWay for each shot of a line, and its subclasses differ in how they find
 * the centre: by a steady shift, a wave over time or the first aim. HoleCircularGenerator fires
 * whole rounds itself and can leave a hole in them.
 */
#include "game/attacks/patterns/fan_generators.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/battle/hitobject/hit_object.h"

void LineGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    // The data calls this `lineInterval`, though it fills the field `interval`.
    fields("lineInterval", &LineGenerator::interval);
    fields.Add<&LineGenerator::wayNum, &LineGenerator::betweenAngle>();
}

int LineGenerator::Fire() {
    // The last line is cut to what remains: with 5 ways and 3 shots left, ways 0 to 2 fire.
    const int shots = std::min(wayNum, remainCreateCount());
    for (int i = 0; i < shots; ++i) FireWay(i);
    return shots;
}

void SpiralNwayGenerator::Describe(Fields& fields) {
    LineGenerator::Describe(fields);
    fields.Add<&SpiralNwayGenerator::useWorldSpaceDirection, &SpiralNwayGenerator::startAngleY,
               &SpiralNwayGenerator::shiftAngleY>();
}

void SpiralNwayGenerator::FireWay(int wayIndex) {
    const float center = startAngleY + shiftAngleY * float(fired());
    Generate(transform().position(), Turned(FanAngle(wayIndex, wayNum, center, betweenAngle), useWorldSpaceDirection),
             false);
}

void WavingNwayGenerator::Describe(Fields& fields) {
    LineGenerator::Describe(fields);
    fields.Add<&WavingNwayGenerator::useWorldSpaceDirection, &WavingNwayGenerator::waveCenterAngleY,
               &WavingNwayGenerator::waveRangeSize, &WavingNwayGenerator::waveSpeed>();
}

void WavingNwayGenerator::Start() {
    LineGenerator::Start();
    _waveTime = Time::now();
}

void WavingNwayGenerator::FireWay(int wayIndex) {
    const float phase = waveSpeed * float(_waveTime - Time::now()) * 0.6f;
    // A waveRangeSize of 60 swings the centre 30 degrees to either side. The phase follows the
    // clock and not the number of shots.
    const float center = waveCenterAngleY + waveRangeSize * 0.5f * std::sin(phase);
    Generate(transform().position(), Turned(FanAngle(wayIndex, wayNum, center, betweenAngle), useWorldSpaceDirection),
             false);
}

void FollowingFirstShotNwayGenerator::FireWay(int wayIndex) {
    // Aims once, with the very first shot; later lines keep that direction even if the target
    // moves.
    if (fired() == 0 && wayIndex == 0) _centerAngleY = YawOf(AimDirection());
    Generate(transform().position(), Turned(FanAngle(wayIndex, wayNum, _centerAngleY, betweenAngle), true), false);
}

void HoleCircularGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields
        .Add<&HoleCircularGenerator::circularSectorCount, &HoleCircularGenerator::betweenAngle,
             &HoleCircularGenerator::useWorldSpaceDirection, &HoleCircularGenerator::worldSpaceCenterAngleY,
             &HoleCircularGenerator::useHole, &HoleCircularGenerator::holeCenterAngle, &HoleCircularGenerator::holeSize,
             &HoleCircularGenerator::useRandomSequenceHole, &HoleCircularGenerator::holeCenterAngleList>();
}

void HoleCircularGenerator::Start() {
    TimedGenerator::Start();
    if (!useRandomSequenceHole) return;
    _sequence = holeCenterAngleList;
    Random::global().Shuffle(std::span(_sequence));
}

int HoleCircularGenerator::Fire() {
    const bool sequence = useRandomSequenceHole && !_sequence.empty();
    const bool hole = useHole || sequence;
    // The modulo starts the shuffled list over when it runs out. An empty list never gets there,
    // which would divide by zero, and leaves the choice to useHole.
    float middle = sequence ? _sequence[std::size_t(fired()) % _sequence.size()] : holeCenterAngle;
    if (!useWorldSpaceDirection) middle += yaw();
    const float center = useWorldSpaceDirection ? worldSpaceCenterAngleY : yaw();
    for (int i = 0; i < circularSectorCount; ++i) {
        const float angle = FanAngle(i, circularSectorCount, center, betweenAngle);
        // A hole of 40 degrees leaves out the shots up to 20 degrees to either side of its middle,
        // the edges included.
        if (!hole || std::fabs(angle - middle) > holeSize * 0.5f)
            Generate(transform().position(), Turned(angle, true), true);
    }
    return 1 + circularSectorCount;
}
