/*
 * Spreads hits over places step by step: around a centre, in a row, on foes or at random. Each
 * Fire makes one step and returns how much of the create count it used up; fired() gives the step
 * its number, from which an angle or a distance may follow. Where Start is overridden, it runs the
 * base's Start first and then sets its own state.
 */
#include "game/attacks/patterns/area_generators.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

constexpr int kTries = 51;
constexpr float kFromEdge = 1;
constexpr float kFromPlayer = 1;
constexpr float kHeight = 1;

bool IsOnGround(const Vec3& place) {
    const auto& ground = BattleInstanceManager::instance().currentGround;
    // A battle without a ground sets no bounds.
    return !ground || ground->IsInQuadBound(place);
}

}  // namespace

void TripleAreaGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields.Add<&TripleAreaGenerator::distance>();
}

void TripleAreaGenerator::Start() {
    TimedGenerator::Start();
    _startAngleY = Random::global().Range(0, 360);
}

int TripleAreaGenerator::Fire() {
    // From a random start of 40 degrees the hits go to 40, 160 and 280. Turning comes first, so
    // that MoveLocal goes out along the turned direction.
    if (HitObject* hit = Generate(transform().position(), Turned(float(fired()) * 120 + _startAngleY, false), false))
        hit->transform().MoveLocal({0, 0, distance});
    return 1;
}

void ForwardAreaGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields.Add<&ForwardAreaGenerator::betweenDistance, &ForwardAreaGenerator::startDelay>();
}

void ForwardAreaGenerator::Start() {
    TimedGenerator::Start();
    // Comes after the base Start so that startDelay has the last word on the first wait.
    _remainIntervalTime = startDelay;
}

int ForwardAreaGenerator::Fire() {
    const Vec3 place = transform().position() + transform().forward() * (betweenDistance * float(fired()));
    // A place off the ground makes no hit but still uses up its turn, so the row comes to its end.
    if (IsOnGround(place)) Generate(place, transform().rotation(), true);
    return 1;
}

void RandomForwardAreaGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields.Add<&RandomForwardAreaGenerator::firstGenForward>();
}

int RandomForwardAreaGenerator::Fire() {
    const float yaw = firstGenForward && fired() == 0 ? 0 : Random::global().Range(-180, 180);
    Generate(transform().position(), AngleAxis(yaw, kUp) * transform().rotation(), true);
    return 1;
}

void EachFoeGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields.Add<&EachFoeGenerator::reach>();
}

void EachFoeGenerator::Start() {
    TimedGenerator::Start();
    _struck.clear();
}

int EachFoeGenerator::Fire() {
    MonsterActor* next = _parentActor->targetingProcessor->FindNearestFoe(
        transform().position(), reach,
        [this](const MonsterActor& foe) { return std::find(_struck.begin(), _struck.end(), &foe) == _struck.end(); });
    // Claiming all that remains ends the pattern once no unstruck foe is within reach.
    if (!next) return remainCreateCount();
    _struck.emplace_back(next);
    const Vec3 place = next->transform().position();
    Generate({place.x, transform().position().y, place.z}, transform().rotation(), true);
    return 1;
}

void RandomPositionGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields.Add<&RandomPositionGenerator::useRandomWorldAxisDirection,
               &RandomPositionGenerator::useRandomWorldDiagonalDirection,
               &RandomPositionGenerator::addOppositeSideDirection>();
}

Vec3 RandomPositionGenerator::GetRandomPosition() const {
    const auto& battle = BattleInstanceManager::instance();
    Vec3 place = transform().position();
    for (int i = 0; i < kTries; ++i) {
        if (battle.currentGround) place = battle.currentGround->GetRandomPositionInQuadBound(kFromEdge);
        if (!battle.playerActor ||
            SquaredLength(place - battle.playerActor->transform().position()) > kFromPlayer * kFromPlayer)
            return place;
    }
    // Reached only if none of the 51 tries lay more than 1 m from the player. The last place is
    // used all the same, so the caller gets one in any case.
    Log::Error("RandomPositionGenerator RandomPosition Error. Not found valid random position.");
    return place;
}

int RandomPositionGenerator::Fire() {
    Vec3 place = GetRandomPosition();
    place.y = kHeight;
    Quat rotation = transform().rotation();
    const float quarter = 90 * float(Random::global().Below(0, 4));
    // The diagonal wins if both are set. A `quarter` of 90 gives 90 degrees along the axes and 135
    // on the diagonal.
    if (useRandomWorldDiagonalDirection)
        rotation = AngleAxis(quarter + 45, kUp);
    else if (useRandomWorldAxisDirection)
        rotation = AngleAxis(quarter, kUp);
    Generate(place, rotation, true);
    // Both hits together count as one step, so this doubles the hits without shortening the
    // pattern.
    if (addOppositeSideDirection) Generate(place, AngleAxis(180, kUp) * rotation, true);
    return 1;
}
