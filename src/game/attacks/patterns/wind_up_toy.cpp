/*
 * Runs a toy that stands by itself, shoots at the nearest foe and ends after a set time. Start
 * picks its look and a free place; OnUpdate then ages it, winds it up again if its attacker comes
 * back, and shoots at intervals. RunDown either ends it at once or starts a last run, during which
 * OnUpdate does nothing but RunToFoe. Both ways lead to End, which deals the closing blow, if
 * there is one, and finishes. When its attacker is gone, it finishes without that blow. Toys find
 * each other by the name of their object among the roots of the scene.
 */
#include "game/attacks/patterns/wind_up_toy.h"

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/fire_description.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_pack_cause.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"
#include "game/looks/follow_transform.h"

namespace {

constexpr float kForAddedStrike = 0.2f;  // harder for each skill that adds strikes: a toy makes one at a time
constexpr float kTurnSpeed = 600;        // degrees a second
constexpr float kRewindNear = 1.8f;      // metres
constexpr float kRewindFar = 2.8f;
constexpr float kShotRadius = 0.15f;  // of the way past a wall
constexpr float kStepAside = 50;      // degrees
constexpr float kTiring = 1.5f;       // seconds before it has run down
constexpr float kLastRun = 1.2f;      // seconds at most
constexpr float kTouch = 0.8f;        // metres to the middle of a foe

}  // namespace

void WindUpToy::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&WindUpToy::seconds, &WindUpToy::startDelay, &WindUpToy::interval, &WindUpToy::reach, &WindUpToy::room,
               &WindUpToy::mostStanding, &WindUpToy::shooters, &WindUpToy::looks, &WindUpToy::rewindMark,
               &WindUpToy::burstMark, &WindUpToy::followParentTransform, &WindUpToy::lastRun, &WindUpToy::together>();
    fields.AddOptional<&WindUpToy::rewindEffect, &WindUpToy::endEffect, &WindUpToy::burst, &WindUpToy::timeLeft>();
}

void WindUpToy::Start() {
    // Scaled before the first shot: two skills that add strikes make it 1.4 times as strong. The
    // cast below needs the check for a player.
    if (_origin.normalAttack && _parentActor->IsPlayerActor())
        _origin.strength *= 1 + kForAddedStrike * float(CountAddedStrikes(static_cast<PlayerActor&>(*_parentActor)));
    _age = _lastRunTime = 0;
    // With a delay of 0 it shoots in its first update.
    _untilShot = startDelay;
    _nextShooter = 0;
    _wasLeft = false;
    BattleInstanceManager::instance().OnInitializeSummonObject(object());
    _shown = object();
    if (!looks.empty()) _shown = looks[std::size_t(Random::global().Between(0, int(looks.size()) - 1))];
    for (const Ref<SceneObject>& look : looks) look->SetActive(look == _shown);
    std::vector<Animator*> animators;
    object().GetAllInChildren(animators);
    _animators.assign(animators.begin(), animators.end());
    FindRoom();
    // Only the difference in height is handed on as the offset, not the sideways distance to its
    // attacker.
    if (followParentTransform)
        FollowTransform::Follow(object(), _parentActor->object(),
                                kUp * (transform().position().y - _parentActor->transform().position().y));
}

/// Beside those that stand already, round its attacker.
void WindUpToy::FindRoom() {
    std::vector<WindUpToy*> others = Others();
    // This toy is not among the others, so with a limit of 3 and three others standing it would be
    // the fourth. The one with the highest age has to go; winding up sets the age to 0, so a toy
    // just wound up counts as young.
    if (mostStanding > 0 && int(others.size()) >= mostStanding) {
        const auto oldest = std::max_element(others.begin(), others.end(),
                                             [](const WindUpToy* a, const WindUpToy* b) { return a->_age < b->_age; });
        (*oldest)->RunDown();
        // It no longer stands in the way when a place is looked for below.
        others.erase(oldest);
    }
    const Vec3 center = _parentActor->transform().position(), offset = transform().position() - center;
    const auto& ground = BattleInstanceManager::instance().currentGround;
    const bool isInFight = ground && ground->IsInQuadBound(center);  // and not on a stage that shows him
    // Tries up to seven places on a circle round its attacker, at the distance and height at which
    // it was put down, and takes the first that fits. If none does, it stays where it is. Without
    // room nothing is tried.
    for (int i = 0; room > 0 && i < 7; ++i) {
        const Vec3 place = center + AngleAxis(GetShiftedAngle(i, 0, kStepAside), kUp) * offset;
        const bool isFree = std::none_of(others.begin(), others.end(), [&](const WindUpToy* other) {
            return Length(other->transform().position() - place) < room;
        });
        // A place is refused if it is taken, outside the ground during a fight, or behind a wall
        // as seen from its attacker.
        if (!isFree || (isInFight && !ground->IsInQuadBound(place)) ||
            TargetingProcessor::CheckWall(center, place, kShotRadius))
            continue;
        transform().SetPosition(place);
        return;
    }
}

std::vector<WindUpToy*> WindUpToy::Others() const {
    std::vector<WindUpToy*> others;
    for (const SceneObject* root : Scene::roots()) {
        // Only active roots of the same name count. One on its last run is left out, so it neither
        // takes up room nor counts towards the limit.
        WindUpToy* toy = root->activeSelf() && root->name == object().name ? root->Get<WindUpToy>() : nullptr;
        if (toy && toy != this && toy->_lastRunTime <= 0) others.push_back(toy);
    }
    return others;
}

bool WindUpToy::HasMark(const std::string& mark) const {
    return !mark.empty() && DefaultContainerAffector::ContainsValue(*_parentActor->affectorProcessor, mark);
}

/// Nobody is there any more whose toy it is.
bool WindUpToy::IsLeft() const {
    // The order matters: the pointer is tested before it is used. OnUpdate asks this first, as the
    // steps after it use the attacker without a test.
    return !_parentActor || !_parentActor->object().activeInHierarchy() || IsParentDead();
}

void WindUpToy::OnUpdate() {
    if (IsLeft()) return Finish();
    if (_lastRunTime > 0) return RunToFoe();
    _age += Time::delta();
    // Before the test of age, so that a toy wound up in its last moment goes on.
    if (HasMark(rewindMark)) Rewind();
    if (_age >= seconds) return RunDown();
    // Slows down over the last 1.5 seconds: half speed with 0.75 left, never below a quarter.
    // Winding it up brings back full speed here.
    for (const Ref<Animator>& animator : _animators)
        animator->speed = std::clamp((seconds - _age) / kTiring, 0.25f, 1.f);
    // Age is below seconds here, so there is no division by zero. After 2 of 5 seconds the scale
    // is 0.6.
    if (timeLeft) timeLeft->transform.SetLocalScale(Vec3(1 - _age / seconds));
    if (shooters.empty()) Turn(WayToFoe(transform().position()));
    _untilShot -= Time::delta();
    if (_untilShot > 0) return;
    // Added and not set, to keep the rhythm even when an update comes late. The interval is spent
    // even if Shoot finds no foe.
    _untilShot += interval;
    Shoot();
}

void WindUpToy::ShowHere(const Ref<SceneObject>& effect) const {
    if (!effect) return;
    const Vec3 place = Flat(transform().position());
    Team::SetOwner(*BattleInstanceManager::instance().GetCachedObject(effect, place, kNoRotation),
                   _parentActor->team->teamId());
}

void WindUpToy::Rewind() {
    const float distance = Length(Flat(_parentActor->transform().position() - transform().position()));
    // Two distances keep it from being wound up over and over by someone at the edge. He must
    // first go beyond 2.8 metres and then come within 1.8; from 2.5 back to 1.5 does nothing. His
    // leaving is noticed only while he has the mark.
    _wasLeft |= distance > kRewindFar;
    if (!_wasLeft || distance > kRewindNear) return;
    _wasLeft = false;
    _age = 0;
    if (Figure* figure = _shown->GetInChildren<Figure>()) figure->Squash(2);
    ShowHere(rewindEffect);
}

void WindUpToy::RunDown() {
    // A last run makes sense only with a blow at its end, so without one it ends on the spot.
    // Another toy's FindRoom may call this as well.
    if (lastRun <= 0 || !Bursts()) return End();
    // From now on OnUpdate only runs, and Others passes over this toy.
    _lastRunTime = kLastRun;
    for (const Ref<Animator>& animator : _animators) animator->speed = 2;
}

void WindUpToy::RunToFoe() {
    const Vec3 way = WayToFoe(transform().position());
    _lastRunTime -= Time::delta();
    // Ends where it is when no foe is left, when it has reached one, or when time is up. At 4
    // metres a second it gets 4.8 metres at most. The foe is looked up anew in each update, so the
    // target may change on the way.
    if (way == Vec3(0) || Length(way) < kTouch || _lastRunTime <= 0) return End();
    Turn(way);
    transform().SetPosition(transform().position() + Normalize(way) * lastRun * Time::delta());
}

void WindUpToy::End() {
    // The mark is asked for again, so one lost during the last run cancels the blow. The effect
    // below is shown either way.
    if (const Asset<MeHitObject> last = Bursts() ? DescriptionOf(burst, *_parentActor) : nullptr)
        HitObject::InitializeHit(transform(), *last, *_parentActor, transform());
    ShowHere(endEffect);
    Finish();
}

void WindUpToy::Turn(const Vec3& way) {
    if (way == Vec3(0)) return;
    // At 60 updates a second it turns 10 degrees in each; a half turn takes 0.3 seconds.
    transform().SetRotation(RotateTowards(transform().rotation(), LookRotation(way), kTurnSpeed * Time::delta()));
}

void WindUpToy::Shoot() {
    if (together) {
        // One foe for all, nearest to the toy itself, but each part aims from where it stands.
        const MonsterActor* foe = FoeNear(transform().position());
        for (const Ref<SceneObject>& shooter : shooters)
            if (foe) ShootFrom(*shooter, Flat(foe->transform().position() - shooter->transform.position()));
        return;
    }
    // Three parts shoot as 0, 1, 2, 0. The turn passes on even if this part finds no foe, as reach
    // and walls are measured from the part itself.
    SceneObject& shooter = shooters.empty() ? *_shown : *shooters[_nextShooter++ % shooters.size()];
    if (const Vec3 way = WayToFoe(shooter.transform.position()); way != Vec3(0)) ShootFrom(shooter, way);
}

void WindUpToy::ShootFrom(SceneObject& shooter, const Vec3& way) {
    // The part gives the place and the toy the height, so all shots leave at one level however the
    // parts move.
    const Vec3 from = Flat(shooter.transform.position()) + kUp * transform().position().y;
    if (HitObject* shot = Generate(from, LookRotation(way), false)) shot->CountAlone();
    if (Figure* figure = shooter.GetInChildren<Figure>()) figure->Recoil();
}

const MonsterActor* WindUpToy::FoeNear(const Vec3& place) const {
    const Vec3 from = Flat(place) + kUp * transform().position().y;
    // The filter works on each candidate, so a foe behind a wall does not hide one farther off
    // that can be hit.
    return _parentActor->targetingProcessor->FindNearestFoe(from, reach, [&from](const MonsterActor& monster) {
        // Its attacker could not stop it from hurting him.
        const bool throwsBack = monster.affectorProcessor->IsContinuousAffectorType(eAffectorType::ReflectDamage);
        return !throwsBack && !TargetingProcessor::CheckWall(from, monster.transform().position(), kShotRadius);
    });
}

Vec3 WindUpToy::WayToFoe(const Vec3& from) const {
    const MonsterActor* foe = FoeNear(from);
    // Callers take zero to mean that there is nobody to aim at.
    return foe ? Flat(foe->transform().position() - from) : Vec3(0);
}
