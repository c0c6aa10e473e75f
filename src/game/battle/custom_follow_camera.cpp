#include "game/battle/custom_follow_camera.h"

#include <utility>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "game/basics/current_scene.h"
#include "game/basics/option_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

void CustomFollowCamera::Describe(Fields& fields) {
    fields.AddOptional<&CustomFollowCamera::targetTransform>();
    fields.Add<&CustomFollowCamera::_distanceToTarget, &CustomFollowCamera::_followSpeed,
               &CustomFollowCamera::aimOffset, &CustomFollowCamera::mostLookBack, &CustomFollowCamera::smoothTime,
               &CustomFollowCamera::checkPlaneLeftRightQuad>();
}

void CustomFollowCamera::OnCreated() {
    if (targetTransform) transform().SetPosition(cameraRelativePosition());
}

void CustomFollowCamera::OnLoadPlaneObject(float quadUp, float quadDown, float quadLeft, float quadRight) {
    _quadUp = quadUp;
    _quadDown = quadDown;
    _quadLeft = quadLeft;
    _quadRight = quadRight;
    _quadLoaded = true;
}

namespace {

/// Near the edge of the floor it goes on more slowly, or who fights there would be cut off or under the button.
constexpr float kFollowsBeyond = 0.55f;

constexpr float kMostAside = 2.9f, kMostAhead = 8.5f;  // metres from the target to the middle of the picture
constexpr float kWidest = 1.12f;                       // than usual, for common foes

/// Somebody is seen as a whole so far from the middle of the picture: at the sides and above.
struct Room {
    float aside, ahead;
};
constexpr float kBossAside = 1.9f;
constexpr Room kRoomOfOthers{3.4f, 11};
constexpr float kBehind = 7;                            // the same below: there are the thumb's buttons
constexpr float kBossBehind = 4.3f, kBossLookBack = 5;  // he is larger and faster

constexpr float kAboveTheThumb = 6;
constexpr float kMostBelowHero = 2.4f;  // from the middle up to him, or he fights a boss right under his gauge
constexpr float kBesideButton = 1.5f;   // further down the ultimate's button lies on the right

/// A boss and his target have room beside each other, however far apart they are: the picture becomes wider for them.
/// His face stays below his own gauge and what is written there: the taller he is, the nearer to the middle.
struct BossRoom {
    static constexpr float kHalfWidth = 4.7f, kTarget = 2;
    static constexpr float kBody = 2.8f, kWidestBody = 4;  // to his side, with some ground beside him
    static constexpr float kAhead = 8.7f, kLessForEachMetre = 1.4f;
    static constexpr float kLeastHeight = 2, kMostHeight = 6;
    static constexpr float kWidest = 1.45f;

    float reach, height, wider;

    BossRoom(float reach, float height, const Vec3& fromTarget)
        : reach(std::clamp(reach, kBody, kWidestBody)), height(std::clamp(height, kLeastHeight, kMostHeight)) {
        const float aside = (std::fabs(fromTarget.x) + kTarget + this->reach) / (2 * kHalfWidth);
        const float ahead = (fromTarget.z + this->height * kLessForEachMetre) / (kAboveTheThumb + kAhead);
        wider = std::clamp(std::max(aside, ahead), 1.f, kWidest);
    }
    float mostAsideOfTarget() const { return kHalfWidth * wider - kTarget; }
    Room room() const { return {kHalfWidth * wider - reach, kAhead * wider - height * kLessForEachMetre}; }
};

/// Others who are further from the target than this can wait outside.
constexpr float kNearAside = 5.6f, kNearAlong = 10;

/// Whom the hero strikes stands that far from the middle of the picture at most. Some strike further than the picture
/// is wide: then it becomes wider, and he goes nearer to its edge.
struct StruckRoom {
    static constexpr float kAside = 2.4f, kAhead = 8.5f, kBehind = 4.5f;
    static constexpr float kHalfWidth = 4.7f, kHero = 1.9f, kBody = 1.5f;

    static float Wider(float apart) { return std::clamp((apart + kHero + kBody) / (2 * kHalfWidth), 1.f, kWidest); }
    static float MostAsideOfHero(float wider) { return kHalfWidth * wider - kHero; }
};

/// Both who must run and where to are seen between the gauges above, the thumb's buttons and the edges. What is further
/// away is smaller.
struct FreePart {
    static constexpr float kAhead = 9, kBehind = 6.6f, kHalfWidth = 4.9f, kSmaller = 0.023f, kEdge = 1.6f;
    static constexpr float kWidest = 1.5f;

    static float HalfWidth(float ahead) { return kHalfWidth * (1 + kSmaller * ahead); }
};

/// Metres from the middle of a figure to its outermost point at the left or right, and from its lowest to its highest.
struct Extent {
    float aside = 0, high = 0;

    explicit Extent(const SceneObject& figure) {
        std::vector<MeshRenderer*> parts;
        figure.GetAllInChildren(parts);
        const float middle = figure.transform.position().x;
        float low = 1e9f, top = -1e9f;
        for (const MeshRenderer* part : parts) {
            if (!part->mesh() || !part->outline || !part->activeAndEnabled()) continue;
            for (const MeshVertex& vertex : part->mesh()->data().vertices) {
                const Vec3 point = part->transform().TransformPoint(vertex.position);
                aside = std::max(aside, std::fabs(point.x - middle));
                low = std::min(low, point.y);
                top = std::max(top, point.y);
            }
        }
        high = std::max(top - low, 0.f);
    }
};

/// Where the middle of the picture may lie along one axis while everybody is in it.
struct Span {
    float least = -1e9f, most = 1e9f;

    void Hold(float place, float before, float beyond) {
        least = std::max(least, place - beyond);
        most = std::min(most, place + before);
    }
    float Nearest(float middle) const { return least < most ? std::clamp(middle, least, most) : (least + most) / 2; }
    /// So much of them is cut off.
    float Lacks(float middle) const { return std::max({least - middle, middle - most, 0.f}); }
};

}  // namespace

Vec3 CustomFollowCamera::cameraRelativePosition() const {
    const Vec3 target = targetTransform->transform.position();
    return PlaceFor(MiddleWithoutFoes(target) + LookForFoes(target).way);
}

Vec3 CustomFollowCamera::MiddleWithoutFoes(const Vec3& target) const {
    Vec3 aim = target + aimOffset;
    constexpr float kAboveCards = 0.8f;  // and what is written over them
    if (isCoveredBelow) aim.z = target.z - kAboveCards;
    if (_quadLoaded && checkPlaneLeftRightQuad)
        aim.x = std::min(std::max(aim.x, _quadLeft - LEFT_LIMIT), _quadRight - RIGHT_LIMIT);
    if (BattleInstanceManager::Exists()) aim.x = Lerp(aim.x, target.x, kFollowsBeyond);
    return aim;
}

CustomFollowCamera::Sight CustomFollowCamera::LookForFoes(const Vec3& target) const {
    if (!BattleInstanceManager::Exists() || isCoveredBelow) return {};
    const Vec3 aim = MiddleWithoutFoes(target);
    Span aside, along;
    bool anybody = false, isWithBoss = false;
    float widest = 1, mostAside = kMostAside;
    std::vector<Body> bosses;
    const auto holdBoss = [&](const MonsterActor& monster) {
        constexpr float kSoon = 0.3f;  // seconds: he charges faster than it follows
        const Vec3 place = monster.transform().position() + Flat(monster.GetRigidbody()->velocity()) * kSoon;
        const Vec3 way = place - target;
        const auto seen = std::ranges::find(_bosses, &monster, [](const SeenBoss& one) { return one.actor.Get(); });
        const BossRoom boss = seen != _bosses.end() && seen->height > 0
                                  ? BossRoom(seen->reach, seen->height, way)
                                  : BossRoom(0, ColliderUtil::GetHeight(monster.GetCollider()), way);
        bosses.push_back({place, boss.reach});
        anybody = isWithBoss = true;
        widest = std::max(widest, boss.wider);
        mostAside = std::max(mostAside, boss.mostAsideOfTarget());
        aside.Hold(place.x, boss.room().aside, boss.room().aside);
        along.Hold(place.z, kBossBehind, boss.room().ahead);
    };
    const auto holdSmall = [&](const Vec3& place) {
        const Vec3 way = place - target;
        const float farAside = kRoomOfOthers.aside + std::max(std::fabs(way.x) - kNearAside, 0.f) * 2;
        const float farAlong = std::max(std::fabs(way.z) - kNearAlong, 0.f) * 2;
        aside.Hold(place.x, farAside, farAside);
        along.Hold(place.z, kBehind + farAlong, kRoomOfOthers.ahead + farAlong);
    };
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster) continue;
        anybody = true;
        monster->bossMonster ? holdBoss(*monster) : holdSmall(monster->transform().position());
    }
    for (const SeenBoss& boss : _bosses)
        if (boss.actor && boss.actor->actorStatus->IsDie()) holdBoss(*boss.actor);
    for (const Ref<SceneObject>& thing : _thingsToTake) {
        if (!thing) continue;
        anybody = true;
        holdSmall(thing->transform.position());
    }
    if (!anybody) {
        const Ref<Collider>& post = BattleInstanceManager::instance().post;
        if (CurrentScene::IsInLobby() || !post || !post->activeAndEnabled()) return {};
        const Vec3 place = post->transform().position();
        holdSmall(place);
        aside.Hold(place.x, StruckRoom::kAside, StruckRoom::kAside);
        widest = StruckRoom::Wider(std::fabs(place.x - target.x));
    }
    // Nobody comes from beyond the far edge of the floor.
    constexpr float kEdgeAhead = 8;
    float ahead = anybody && _quadLoaded && checkPlaneLeftRightQuad ? std::min(aim.z, _quadUp - kEdgeAhead) : aim.z;
    if (isWithBoss) ahead = std::max(ahead, target.z - kMostBelowHero);
    const Vec3 all(aside.Nearest(aim.x), aim.y, along.Nearest(ahead));
    const Vec3 seen = isWithBoss ? all : LeanToStruck(all);
    if (_struck && !isWithBoss) {
        widest = StruckRoom::Wider(std::fabs(_struck->transform().position().x - target.x));
        mostAside = std::max(mostAside, StruckRoom::MostAsideOfHero(widest));
    }
    const float lookBack = isWithBoss ? std::max(mostLookBack, aim.z - target.z + kBossLookBack) : mostLookBack;
    const Vec3 least(std::min(aim.x, target.x - mostAside), aim.y, aim.z - lookBack);
    const Vec3 most(std::max(aim.x, target.x + mostAside), aim.y, std::max(aim.z, target.z + kAboveTheThumb * widest));
    const Vec3 middle = glm::clamp(seen, least, most);
    const float wider = 1 + std::max(aside.Lacks(middle.x) / kRoomOfOthers.aside, along.Lacks(middle.z) / kBehind);
    const Sight sight{middle, std::max(std::min(wider, kWidest), widest), isWithBoss};
    const Sight safe = _refuge ? WithRefuge(sight, target, bosses) : OverFloor(sight, target, bosses);
    return {safe.way - aim, safe.wider, isWithBoss};
}

Vec3 CustomFollowCamera::LeanToStruck(Vec3 middle) const {
    if (!_struck) return middle;
    const Vec3 place = _struck->transform().position();
    Span aside, along;
    aside.Hold(place.x, StruckRoom::kAside, StruckRoom::kAside);
    along.Hold(place.z, StruckRoom::kBehind, StruckRoom::kAhead);
    return {aside.Nearest(middle.x), middle.y, along.Nearest(middle.z)};
}

/// On the way he aims at one after the other: the picture waits until he means it. Who stands means it at once, and
/// nobody waits for the fallen.
void CustomFollowCamera::LookWhoIsStruck(float seconds) {
    constexpr float kMeansIt = 0.5f;
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    const bool aims = hero && hero->playerAI && hero->playerAI->activeAndEnabled();
    const Ref<Collider> aimedAt = aims ? hero->playerAI->targetCollider : nullptr;
    _aimsElsewhere = aimedAt == _struck ? 0 : _aimsElsewhere + seconds;
    const MonsterActor* before = _struck ? _struck->Get<MonsterActor>() : nullptr;
    const bool hasFallen = before && before->actorStatus->IsDie();
    const bool walks = hero && hero->actionController->mecanimState->IsState(eMecanimState::Move);
    if (_struck && _aimsElsewhere < kMeansIt && (!aimedAt || (walks && !hasFallen))) return;
    _struck = aimedAt;
    _aimsElsewhere = 0;
}

/// The last blow is worth seeing. Whatever he has once held out he holds out again, and the picture doesn't breathe
/// with it.
void CustomFollowCamera::RememberBosses(float seconds) {
    constexpr float kEvery = 0.25f, kBeside = 0.2f;
    std::erase_if(_bosses,
                  [](const SeenBoss& boss) { return !boss.actor || !boss.actor->object().activeInHierarchy(); });
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster && monster->bossMonster && std::ranges::find(_bosses, monster, &SeenBoss::actor) == _bosses.end())
            _bosses.push_back({monster});
    if ((_untilMeasured -= seconds) > 0) return;
    _untilMeasured = kEvery;
    for (SeenBoss& boss : _bosses) {
        const Extent extent(boss.actor->object());
        boss.reach = std::max(boss.reach, extent.aside + kBeside);
        boss.height = std::max(boss.height, extent.high);
    }
}

/// Moves the picture no further than that takes, and widens it rather than lose whoever strikes.
CustomFollowCamera::Sight CustomFollowCamera::WithRefuge(Sight sight, const Vec3& target,
                                                         const std::vector<Body>& bosses) const {
    Vec3& middle = sight.way;
    const float widest = std::max(FreePart::kWidest, sight.wider);
    const auto widenFor = [&](float share) { sight.wider = std::clamp(share, sight.wider, widest); };
    const auto widenAlong = [&](const Vec3& place) {
        widenFor(std::fabs(place.z - _refuge->z) / (FreePart::kAhead + FreePart::kBehind));
    };
    widenAlong(target);
    for (const Body& boss : bosses) widenAlong(boss.place);
    Span along;
    for (const Vec3& place : {target, *_refuge})
        along.Hold(place.z, FreePart::kBehind * sight.wider, FreePart::kAhead * sight.wider);
    middle.z = along.Nearest(middle.z);
    const auto halfWidth = [&](const Vec3& place) { return FreePart::HalfWidth(place.z - middle.z); };
    const auto widenAside = [&](const Vec3& place, float edge) {
        const float room = std::fabs(place.x - _refuge->x) + edge + FreePart::kEdge;
        widenFor(room / (halfWidth(place) + halfWidth(*_refuge)));
    };
    widenAside(target, FreePart::kEdge);
    for (const Body& boss : bosses) widenAside(boss.place, boss.reach);
    Span across;
    for (const Vec3& place : {target, *_refuge}) {
        const float room = halfWidth(place) * sight.wider - FreePart::kEdge;
        across.Hold(place.x, room, room);
    }
    middle.x = across.Nearest(middle.x);
    return sight;
}

/// A wider picture shows more of the floor, not of the water beside it, as far as nobody is lost.
CustomFollowCamera::Sight CustomFollowCamera::OverFloor(Sight sight, const Vec3& target,
                                                        const std::vector<Body>& bosses) const {
    const float wider = std::max(sight.wider, _wide);
    if (!_quadLoaded || !checkPlaneLeftRightQuad || wider <= 1) return sight;
    const float halfWidth = BossRoom::kHalfWidth * wider, more = 2 * (halfWidth - BossRoom::kHalfWidth);
    Span floor, seen;
    floor.least = _quadLeft - LEFT_LIMIT * wider;
    floor.most = _quadRight - RIGHT_LIMIT * wider;
    const auto hold = [&](const Vec3& place, float reach) { seen.Hold(place.x, halfWidth - reach, halfWidth - reach); };
    hold(target, BossRoom::kTarget);
    for (const Body& boss : bosses) hold(boss.place, boss.reach);
    float& middle = sight.way.x;
    if (seen.least < seen.most) middle = seen.Nearest(MoveTowards(middle, floor.Nearest(middle), more));
    return sight;
}

/// Common foes threaten a few steps of ground: for them the picture stays as it is. It never turns from one refuge to
/// another that is hardly nearer.
void CustomFollowCamera::LookForRefuge(float seconds) {
    constexpr float kEvery = 0.1f, kFarFromBoss = 1, kFar = 4, kNearer = 1.5f;
    if ((_untilNextLook -= seconds) > 0) return;
    _untilNextLook = kEvery;
    if (!WarnedGround::Exists() || !BattleInstanceManager::Exists()) return _refuge.reset();
    const WarnedGround& ground = WarnedGround::instance();
    const Vec3 target = targetTransform->transform.position();
    const auto found = ground.FindRefuge(target);
    const bool againstBoss = std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(),
                                                 [](const auto& monster) { return monster && monster->bossMonster; });
    if (!found || found->away < (againstBoss ? kFarFromBoss : kFar)) return _refuge.reset();
    const auto away = [&](const Vec3& place) { return Length(Flat(place - target)); };
    if (!_refuge || ground.Covers(*_refuge) || away(*_refuge) > away(found->middle) + kNearer) _refuge = found->middle;
}

void CustomFollowCamera::ShowToTake(const Ref<SceneObject>& thing, bool isThere) {
    std::erase(_thingsToTake, thing);
    if (isThere) _thingsToTake.push_back(thing);
}

bool CustomFollowCamera::HasToTakeNear(const Vec3& place, float distance) const {
    return std::ranges::any_of(_thingsToTake, [&](const Ref<SceneObject>& thing) {
        return thing && Length(Flat(thing->transform.position() - place)) < distance;
    });
}

Vec3 CustomFollowCamera::PlaceFor(Vec3 aim) const {
    float seen = 1 - closer;
    if (asideShare > 0) {
        const Vec3 target = targetTransform->transform.position();
        // It comes less close where the picture would lose one of them, and rather keeps the moment than the target.
        const float apart = std::fabs(asidePlace.x - target.x);
        const bool isAtButton = asidePlace.x < target.x && asidePlace.z - target.z > kAboveTheThumb * seen;
        const float mostAside = isAtButton ? kBesideButton : kMostAside;
        const float both = (apart + BossRoom::kTarget + BossRoom::kBody) / (2 * BossRoom::kHalfWidth);
        seen = std::max(seen, std::min(std::max(apart / (mostAside + kBossAside), both), 1.f));
        aim = Lerp(aim, Vec3(asidePlace.x, aim.y, asidePlace.z), asideShare);
        aim.x = std::min(std::max(aim.x, target.x - mostAside * seen), target.x + mostAside * seen);
        const float least = std::min(target.z - kMostBelowHero * seen, asidePlace.z + kBossBehind * seen);
        aim.z = std::clamp(aim.z, least, target.z + kMostAhead * seen);
        const float room = kBossAside * seen;
        aim.x = Lerp(aim.x, std::clamp(aim.x, asidePlace.x - room, asidePlace.x + room), asideShare);
    }
    return aim - transform().forward() * (_distanceToTarget * seen);
}

void CustomFollowCamera::OnUpdate() {
    if (!targetTransform || targetTransform == _prevTargetTransform) return;
    immediatelyUpdate = true;
    _prevTargetTransform = targetTransform;
}

void CustomFollowCamera::OnLateUpdate() {
    if (!targetTransform) return;
    if (immediatelyUpdate) {
        immediatelyUpdate = false;
        _velocity = _foesVelocity = Vec3(0);
        _widerVelocity = 0;
        _untilNextLook = _staysWide = 0;
        LookForRefuge(0);
        _lastPlace = targetTransform->transform.position();
        _foes = LookForFoes(_lastPlace);
        Widen();
        transform().SetPosition(cameraRelativePosition());
        return;
    }
    // In a slow world its target may walk as fast as ever. A pause holds it.
    constexpr float kAlmostPaused = 0.1f;
    const float seconds = Time::smoothDelta() * std::min(Time::scale() * Time::pace() / kAlmostPaused, 1.f);
    constexpr float kCalmTime = 0.45f, kWideningTime = 1;  // foes come and fall at once, the picture doesn't jerk
    constexpr float kHurried = 0.15f, kHurriedWidening = 0.25f, kHurriedFollowing = 0.2f;  // a blow falls in a second
    constexpr float kBossTime = 0.3f, kBossWideningTime = 0.5f;                            // he leaps and rolls past
    LookForRefuge(seconds);
    if (BattleInstanceManager::Exists()) {
        LookWhoIsStruck(seconds);
        RememberBosses(seconds);
    }
    const Vec3 target = targetTransform->transform.position();
    Sight sight = LookForFoes(target);
    // His own steps count at once, or the picture would run along with him first and lose the boss whom he leaves.
    const Vec3 before = std::exchange(_lastPlace, target);
    if (before != target) _foes.way += sight.way - LookForFoes(before).way;
    StayWide(sight, seconds);
    const float middle = MiddleWithoutFoes(target).x + _foes.way.x;
    const bool losesStruck = _struck && std::fabs(_struck->transform().position().x - middle) > kRoomOfOthers.aside;
    const float turning = _refuge ? kHurried : sight.boss || losesStruck ? kBossTime : kCalmTime;
    const float widening = _refuge ? kHurriedWidening : sight.boss ? kBossWideningTime : kWideningTime;
    _foes.way = SmoothDamp(_foes.way, sight.way, _foesVelocity, turning, seconds);
    _foes.wider = SmoothDamp(_foes.wider, sight.wider, _widerVelocity, widening, seconds);
    Widen();
    const Vec3 aimed = PlaceFor(MiddleWithoutFoes(target) + _foes.way);
    const Vec3 position = SmoothDamp(transform().position(), aimed, _velocity,
                                     _refuge ? std::min(kHurriedFollowing, smoothTime) : smoothTime, seconds);
    transform().SetPosition(WithTargetInPicture(position));
    AdjustFrameRate(std::fabs(position.z - aimed.z));
}

/// Great blows come one after the other, and a boss runs to and fro: the picture doesn't breathe with them, and has
/// room before he is at the other side.
void CustomFollowCamera::StayWide(Sight& sight, float seconds) {
    constexpr float kStays = 6, kForBoss = 1.2f;
    const float needed = _refuge ? sight.wider : sight.boss ? std::min(sight.wider, kForBoss) : 1;
    _staysWide = _refuge || (needed > 1 && needed >= _wide) ? kStays : _staysWide - seconds;
    if (_staysWide <= 0) _wide = 1;
    _wide = std::max(_wide, needed);
    sight.wider = std::max(sight.wider, _wide);
}

/// He runs faster than it follows, and it gives a boss room before the picture is wide enough for both.
Vec3 CustomFollowCamera::WithTargetInPicture(Vec3 place) const {
    constexpr float kHalfOfHim = 2.15f;  // with the gauge above him and the weapon that he swings aside
    const Camera* camera = Get<Camera>();
    if (!camera) return place;
    const Vec3 target = targetTransform->transform.position();
    const float away = glm::dot(target - place, transform().forward());
    const float halfWidth = away * std::tan(camera->fieldOfView / 2 * kDegrees) * Screen::aspect();
    const float most = std::max(halfWidth - kHalfOfHim, 0.f);
    place.x = std::clamp(place.x, target.x - most, target.x + most);
    return place;
}

void CustomFollowCamera::Widen() {
    if (CameraFovController* fov = Get<CameraFovController>()) fov->wider = _foes.wider;
}

void CustomFollowCamera::AdjustFrameRate(float lag) {
    constexpr int kSlowestOptions = 3;  // up to 45 frames a second
    OptionManager& options = OptionManager::instance();
    if (options.frame() > kSlowestOptions) return;
    if (lag > 0.1f) {
        if (!_appliedAdjust) Time::SetTargetFrameRate(AdjustTargetFrameRate);
        _appliedAdjust = true;
    } else if (_appliedAdjust) {
        _appliedAdjust = false;
        options.SetFrame(options.frame());
    }
}
