/*
 * Registers the concrete attack patterns with the component registry that the caller hands in.
 */
#include "game/attacks/components.h"

#include "engine/core/registration.h"
#include "game/attacks/patterns/announced_generators.h"
#include "game/attacks/patterns/arc_form_generator.h"
#include "game/attacks/patterns/area_generators.h"
#include "game/attacks/patterns/fan_generators.h"
#include "game/attacks/patterns/paint_generator.h"
#include "game/attacks/patterns/placing_generators.h"
#include "game/attacks/patterns/side_fan_generators.h"
#include "game/attacks/patterns/stream_generators.h"
#include "game/attacks/patterns/wind_up_toy.h"

// A new pattern needs its header above and a line here, in alphabetical order. Bases such as
// AnnouncedGenerator and BurstGenerator are absent because their pure virtual methods make them
// impossible to create.
void AddPatternComponents(ComponentRegistry& registry) {
    registry.Add<ArcFormGenerator>();
    registry.Add<AreaLineGenerator>();
    registry.Add<BackNwayGenerator>();
    registry.Add<ChildTransformGenerator>();
    registry.Add<DiagonalNwayGenerator>();
    registry.Add<DuplicatingGenerator>();
    registry.Add<EachFoeGenerator>();
    registry.Add<FollowingFirstShotGenerator>();
    registry.Add<FollowingFirstShotNwayGenerator>();
    registry.Add<FollowingHowitzerGenerator>();
    registry.Add<ForwardAreaGenerator>();
    registry.Add<HoleCircularGenerator>();
    registry.Add<LeftRightGenerator>();
    registry.Add<LeftRightNwayGenerator>();
    registry.Add<MultiTargetAreaGenerator>();
    registry.Add<OtherFoesGenerator>();
    registry.Add<PaintGenerator>();
    registry.Add<RandomAreaGenerator>();
    registry.Add<RandomForwardAreaGenerator>();
    registry.Add<RandomPositionGenerator>();
    // Declares no Describe of its own, so SowingGenerator::Describe is the one inherited from
    // AnnouncedGenerator: it has the fields of the warning and its time adjustment, and none
    // besides those of its bases.
    registry.Add<SowingGenerator>();
    registry.Add<SpiralGenerator>();
    registry.Add<SpiralNwayGenerator>();
    registry.Add<TilesGenerator>();
    registry.Add<TransformForwardGenerator>();
    registry.Add<TripleAreaGenerator>();
    registry.Add<WavingNwayGenerator>();
    registry.Add<WindUpToy>();
    registry.Add<WorldAxisParallelGenerator>();
}
