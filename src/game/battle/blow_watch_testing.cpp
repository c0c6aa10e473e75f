/*
 * Measures how much warning a hero who stands still gets before a monster's blows. WatchBlows sets
 * up a fight and lets it run; before each frame the monster's HP is set, the hero's loss is
 * recorded and he is healed. A blow is compared with what was seen up to the frame before: red
 * ground and shots in flight. While nothing threatens, the hero is moved between a near and a far
 * place, and IsFair later judges the recorded blows.
 */
#include "game/battle/blow_watch_testing.h"

#include <algorithm>
#include <optional>

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/renderer.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/collider_util.h"
#include "game/battle/drawn_danger_testing.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"

namespace {

constexpr float kLeastWarning = 0.6f, kReaction = 0.35f;  // seconds
constexpr float kHardlyFelt = 0.08f;                      // of his HP
constexpr float kRoused = 0.45f;

struct Shot {
    double since;
    float distance;  // metres
};

// Starts from the renderers, so a shot without one isn't seen as a warning. Hit objects that don't
// move or that belong to another team are left out.
std::optional<Shot> NearestShot(const Vec3& place) {
    std::optional<Shot> nearest;
    for (const Renderer* renderer : Renderer::All()) {
        const auto* hit = renderer->object().GetInParents<HitObject>();
        if (!hit || !hit->hitObjectMovement() || hit->statusStructForHitObject().teamId != Team::DefaultMonster)
            continue;
        const float distance = Length(Flat(hit->transform().position() - place));
        if (!nearest || distance < nearest->distance) nearest = Shot{hit->createTime(), distance};
    }
    return nearest;
}

/// Red ground that moves is seen before it gets there.
bool IsRedAround(const DrawnDanger& drawn, const Vec3& place) {
    // Probes every 30 degrees on rings up to 2 metres away, besides the place itself.
    constexpr int kDirections = 12;
    for (const float away : {0.f, 0.7f, 1.4f, 2.f})  // metres
        for (int i = 0; i < kDirections; ++i)
            if (drawn.Covers(place + AngleAxis(360.f / kDirections * float(i), kUp) * kForward * away)) return true;
    return false;
}

class Watch {
public:
    explicit Watch(const std::string& monster)
        : _hero(_scene.AddHero("Actor0201", {0, 0, -4})), _foe(_scene.AddMonster(monster, {0, 0, 1})) {
        SceneObject::Create("Camera")->Add<Camera>();
        _scene.Frames(2);
        // Without his AI he stays where he is put, so the warnings belong to a known place.
        _hero.EnableAI(false);
        _speed = _hero.actorStatus->GetValue(eActorStatus::MoveSpeed);
    }

    std::vector<WatchedBlow> Run(float seconds) {
        const bool isBoss = _foe->bossMonster;
        const double start = Time::now();
        _scene.RunUntil(
            [&] {
                if (!_foe || _foe->actorStatus->IsDie()) return true;
                // Set before each frame, so the monster doesn't die of gradual losses. In a run of
                // 60 seconds a boss is held at full HP for the first 30 and at 0.45 after that.
                _foe->actorStatus->SetHpRatio(isBoss && Time::now() > start + seconds / 2 ? kRoused : 1);
                Look();
                return false;
            },
            seconds);
        return std::move(_blows);
    }

private:
    void Look() {
        const Vec3 place = _hero.transform().position();
        const float taken = 1 - _hero.actorStatus->GetHPRatio();
        // He is healed right after this, so whatever is missing was lost since the last look.
        // Several blows within one frame become one entry. It must come before the warnings below
        // are renewed, as a blow may end its own warning.
        if (taken > 0) Note(taken, place);
        _hero.actorStatus->SetHpRatio(1);
        const DrawnDanger drawn;
        if (!IsRedAround(drawn, place))
            _nearSince.reset();
        else if (!_nearSince)
            _nearSince = Time::now();
        if (drawn.Covers(place)) {
            if (!_redSince) {
                _redSince = Time::now();
                // Measured once, when the red begins, because that is when he would have to start
                // walking.
                _wayOut = drawn.WayOut(place);
            }
            _redUntil = Time::now();
        } else if (Time::now() > _redUntil + kJustNow && !_shot) {  // what it announced may still be flying
            // The beginning is forgotten only when the ground has been clear for more than 0.3
            // seconds and the last look found no shot. A blow that lands just after its red has
            // gone still gets credit for it.
            _redSince.reset();
        }
        _shot = NearestShot(place);
        MoveOn();
    }

    void Note(float taken, const Vec3& place) {
        const double now = Time::now();
        constexpr float kAtHim = 2;  // metres
        const HurtCauses& causes = HurtCauses::instance();
        // Lasting harm may come from ground that moved up to him, so red nearby counts as its
        // warning. For other blows the red must have been under him.
        const std::optional<double>& redSince = causes.last() == eHurtBy::Lasting ? _nearSince : _redSince;
        const float red = redSince ? float(now - *redSince) : 0;
        // A shot farther away than 2 metres is hardly the one that struck, so it gives no warning.
        const float shot = _shot && _shot->distance < kAtHim ? float(now - _shot->since) : 0;
        const AnimatorState* state = ControllerOf(_foe->object()).Find(causes.lastAttack());
        // The longer warning counts, and it decides what was needed. With red for 1.2 seconds, a
        // shot for 0.4, a way out of 2 metres and a speed of 4, he was warned for 1.2 and needed
        // 0.35 + 0.5 = 0.85. Had the shot been seen longer, the fixed 0.6 would apply.
        _blows.push_back({_foe->actorId, state ? state->name : "touch", taken, std::max(red, shot),
                          red >= shot ? kReaction + _wayOut / _speed : kLeastWarning,
                          Length(Flat(_foe->transform().position() - place))});
    }

    /// Only while nothing threatens, here or there, so that each warning is seen from its beginning.
    void MoveOn() {
        constexpr double kStays = 4;
        constexpr float kFar = 4.5f, kNear = 0.5f;
        if (Time::now() < _movesAt || _redSince || _shot ||
            !_foe->actionController->mecanimState->IsState(eMecanimState::Idle))
            return;
        const float touch = ColliderUtil::GetRadius(_foe->GetCollider()) + ColliderUtil::GetRadius(_hero.GetCollider());
        const Vec3 there = Flat(_foe->transform().position());
        // He is put on the side towards the middle of the arena, away from the walls. Within a
        // metre of the middle that direction means little, so a fixed one is used.
        const Vec3 towardsMiddle = Length(there) > 1 ? -Normalize(there) : -kForward;
        // Measured from edge to edge: both radii plus 0.5 metres when near or 4.5 when far. The
        // first move is to the near place.
        const Vec3 place = there + towardsMiddle * (touch + (_isNear ? kFar : kNear));
        // Returns before the time and the side are changed, so the same move is tried again at the
        // next look.
        if (IsRedAround(DrawnDanger(), place)) return;
        _movesAt = Time::now() + kStays;
        _isNear = !_isNear;
        _hero.transform().SetPosition(place);
    }

    static constexpr double kJustNow = 0.3;
    // Must stay before _hero and _foe: members are initialized in the order of their declaration,
    // and both are made by the scene.
    BattleScene _scene;
    PlayerActor& _hero;
    Ref<MonsterActor> _foe;
    float _speed = 0, _wayOut = 0;
    std::optional<double> _redSince, _nearSince;
    std::optional<Shot> _shot;
    double _redUntil = 0, _movesAt = 0;
    bool _isNear = false;
    std::vector<WatchedBlow> _blows;
};

}  // namespace

bool WatchedBlow::IsFair() const {
    // A blow that takes 0.1 of his HP with 0.85 seconds needed is unfair after a warning of 0.7.
    // If 0.4 were needed, the least warning of 0.6 would still be required.
    return taken < kHardlyFelt || warned >= std::max(kLeastWarning, needed);
}

std::vector<WatchedBlow> WatchBlows(const std::string& monster, float seconds, std::uint64_t luck) {
    Watch watch(monster);
    // Seeded after the scene is built, so random numbers drawn during the setup don't shift those
    // of the fight.
    Random::global().SetSeed(luck);
    return watch.Run(seconds);
}
