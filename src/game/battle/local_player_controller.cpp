/*
 * Turns the stick and the taps into walking and striking for the local character. `HandleInput`
 * sets the move direction, `CalcDesiredVelocity` makes a velocity of it, and `Animate` keeps the
 * animation in step, hands on taps and then looks after what they began. A tap ends as a strike at
 * once, a walk to a place, or a walk to the post with a strike at its end. The walk lives in
 * `_place`, `_cornersToPost` and `_walkToPostUntil`; once that time is over there is no walk.
 */
#include "game/battle/local_player_controller.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/input/virtual_axes.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/scene/camera.h"
#include "game/basics/current_scene.h"
#include "game/basics/holds_player.h"
#include "game/basics/option_manager.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/field/callout_canvas.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/object_indicator_canvas.h"
#include "game/battle/field/power_source.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/hitobject/range_indicator.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/screen_joystick.h"
#include "game/battle/targeting_processor.h"

namespace {

/// Null where none stands.
const Collider* FindPost() {
    // Asked anew at each use, because a post that is switched off counts as none. Callers that use
    // the result unchecked rely on `IsPostOrItsSign` or `IsWalkingToPost` having found one just
    // before.
    const Ref<Collider>& post = BattleInstanceManager::instance().post;
    return post && post->object().activeInHierarchy() ? post.Get() : nullptr;
}

/// What opens or helps when somebody comes to it. A well that has been drunk from has let a post rise.
bool IsPlace(const Collider& collider) {
    return CurrentScene::IsInLobby() ? collider.isTrigger() : !FindPost() && collider.Get<PowerSource>();
}

/// Its sign, or what stands in the middle of the round area that notices who comes near.
bool IsAimedAt(const Collider& place, const Ray& ray) {
    constexpr float kMiddle = 0.75f, kHeight = 0.9f;
    if (place.kind() == eColliderKind::Box) return true;
    // What is left of the way after its part along the ray is taken off is the distance at which
    // the ray passes the middle. With a radius of 2 it has to pass within 1.5.
    const Vec3 way = place.transform().position() + kUp * kHeight - ray.origin, forward = Normalize(ray.direction);
    return Length(way - forward * glm::dot(way, forward)) < ColliderUtil::GetRadius(&place) * kMiddle;
}

/// Who reads what to touch may touch the words.
bool IsPostOrItsSign(const Collider& collider) {
    constexpr float kAside = 0.3f, kOverIt = 2;
    const Collider* post = FindPost();
    // One return for two cases: without a post the null pointer becomes false, and for the post
    // itself the pointer becomes true.
    if (!post || &collider == post) return post;
    const Vec3 way = collider.transform().position() - post->transform().position();
    const bool hangsThere = CurrentScene::IsInLobby() && Length(Flat(way)) < kAside && way.y > kOverIt;
    const auto* sign = collider.object().GetInParents<ObjectIndicatorCanvas>();
    return hangsThere || (sign && sign->targetTransform == &post->object());
}

bool IsMenuCovered() {
    return StackCanvas::IsInStack(CurrentScene::instance().menu, true);
}

}  // namespace

void LocalPlayerController::Describe(Fields& fields) {
    BaseCharacterController::Describe(fields);
    fields.Add<&LocalPlayerController::groundMask>();
}

void LocalPlayerController::OnCreated() {
    _actor = Get<Actor>();
}

bool LocalPlayerController::IsAutoPlay(bool checkSleepingTarget) {
    // `Animate` asks this twice: with the flag for a tap, so that a tap still strikes while the
    // target sleeps, and without it for the double tap, which needs auto play to be on.
    if (!BattleManager::Exists() || !BattleManager::instance().IsAutoPlay()) return false;
    const PlayerActor* player = BattleInstanceManager::instance().playerActor.Get();
    return !(checkSleepingTarget && player && player->playerAI && player->playerAI->IsSleepingTarget());
}

Vec3 LocalPlayerController::CalcDesiredVelocity() {
    // This comes before `StepBack`, so that whoever must not move isn't moved by that either.
    if (dontMove) return Vec3(0);
    if (moveDirection() == Vec3(0)) return StepBack();
    // Who lives in real time walks in it, however slow the world is.
    const bool inRealTime = animator() && animator()->unscaledTime && Time::scale() > 0;
    // The division makes up for slowed time: at a scale of 0.5 a speed of 4 becomes 8, which over
    // half the world's time is again 4 in a real second. The check for a scale above 0 keeps it
    // from dividing by zero.
    return RoundBoss(BaseCharacterController::CalcDesiredVelocity()) / (inRealTime ? Time::scale() : 1);
}

bool LocalPlayerController::IsInputLocked() const {
    // Has to come first, since everything below reaches through `_actor`.
    if (!_actor || _actor->actorStatus->IsDie()) return true;
    if (CurrentScene::instance().menu && IsMenuCovered() && !BattleInstanceManager::instance().experienceActor)
        return true;
    return _actor->actionController->mecanimState->IsState(eMecanimState::Ultimate) ||
           _actor->affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction);
}

void LocalPlayerController::HandleInput() {
    const Camera* camera = Camera::main();
    // The direction is set to zero rather than left alone, or he would go on walking the way he
    // was last led.
    if (IsInputLocked() || !camera) return SetMoveDirection(Vec3(0));
    const Vec3 direction(VirtualAxes::Get("Horizontal"), 0, VirtualAxes::Get("Vertical"));
    // The stick ends a walk that a tap began: with 0 as its end, `IsWalkingToPost` is false in the
    // very next line.
    if (direction != Vec3(0)) _walkToPostUntil = 0;
    // Once there he gets no direction, although the walk still counts. `AnimateMove` then leads
    // him out of Move, and only after that does `WalkToPost` strike.
    if (IsWalkingToPost()) return SetMoveDirection(ReachesPost() ? Vec3(0) : NextStepToPost());
    // The stick is turned by the camera's heading over the ground, so that pushing it up leads
    // away from the viewer, however the camera is tilted.
    SetMoveDirection(LookRotation(Flat(camera->transform().forward())) * direction);
}

void LocalPlayerController::Animate() {
    if (!_actor || !_actor->actionController->animator || _actor->actorStatus->IsDie()) return;
    AnimateMove();
    if (ScreenJoystick::Exists()) {
        const ScreenJoystick& joystick = ScreenJoystick::instance();
        if (joystick.CheckInput(eInputType::Tab) && !IsAutoPlay(true)) OnTab(joystick.tabPosition);
        // Only while the battle plays by itself, with the option at 1 and with SP completely full.
        if (joystick.CheckInput(eInputType::DoubleTab) && OptionManager::instance().useDoubleTab == 1 &&
            IsAutoPlay(false) && _actor->actorStatus->GetSPRatio() == 1)
            _actor->actionController->PlayActionByControl(eControllerType::UltimateSkillSlot, eInputType::Tab);
    }
    // Runs after the tap, so that a walk to something already in reach can end in the same frame.
    WalkToPost();
    FollowTabAttack();
}

void LocalPlayerController::AnimateMove() {
    ActionController& actions = *_actor->actionController;
    const MecanimState& state = *actions.mecanimState;
    if (moveDirection() != Vec3(0)) {
        actions.PlayActionByActionName("Move");
        if (CurrentScene::IsInLobby()) SceneNews::lobbyTouched();
        return;
    }
    if (state.IsState(eMecanimState::Move)) {
        // `MecanimState` can list several states at once. While Ultimate stands beside Move, Idle
        // isn't asked for, as it would cut into the ultimate.
        if (!state.IsState(eMecanimState::Ultimate)) actions.PlayActionByActionName("Idle");
        return;
    }
    // Its walk may be there before it has said so.
    static constexpr int kMove = Animator::Hash("Move");
    const AnimatorStateInfo next = actions.animator->GetNextStateInfo();
    // A next state exists only during a transition; its hash is 0 otherwise, and then the current
    // state is what is playing.
    const AnimatorStateInfo playing = next.fullPathHash ? next : actions.animator->GetCurrentStateInfo();
    if (playing.loop && playing.IsName(kMove)) actions.PlayActionByActionName("Idle");
}

void LocalPlayerController::OnTab(const Vec2& tabPosition) {
    if (CurrentScene::IsInLobby()) SceneNews::lobbyTouched();
    // A tap beside an open menu only leaves the menu; it neither walks nor strikes.
    if (CurrentScene::instance().menu && !IsMenuCovered()) return SceneNews::menuLeft();
    const bool tryingOut = bool(BattleInstanceManager::instance().experienceActor);
    if (StackCanvas::IsStacked() && !tryingOut) return;  // between the parts of a page
    // Each tap that gets here replaces the former place, also by null. A walk still running from
    // before then goes on only if a post stands.
    _place = tryingOut ? nullptr : FindPlace(tabPosition);
    if (_place) return StartWalk(_place->transform().position());
    if (CurrentScene::instance().loft && !tryingOut)
        return BattleToastCanvas::instance().ShowToast(GetString("TimeSpaceUI_CantAttack"), 2.5f);

    Vec3 target;
    const Collider* collider = nullptr;
    if (!FindTabTarget(tabPosition, target, collider)) return;
    // Anything but the post is struck at once, even from too far away, because `Strike` pulls the
    // aim in to the range. The post has to be in reach and in sight; otherwise he walks there
    // first.
    if (collider != FindPost() || (IsWithin(attackRange(), target, collider) && SeesPost()))
        return Strike(target, collider);
    StartWalk(target);
}

/// A chest, a board, a stair, on the road a well: what opens when somebody stands before it has a trigger for that.
Collider* LocalPlayerController::FindPlace(const Vec2& tabPosition) {
    const Camera* camera = Camera::main();
    if (!camera) return nullptr;
    const Ray ray = camera->ScreenPointToRay(tabPosition);
    std::array<RayHit, 20> hits;
    const int count = Physics::Ray(ray.origin, ray.direction, camera->farPlane * 2, LayerMask(groundMask), hits);
    for (const RayHit& hit : std::span(hits.data(), std::size_t(count))) {
        // A post listed before any place takes the tap: null sends `OnTab` on to `FindTabTarget`.
        if (IsPostOrItsSign(*hit.collider)) return nullptr;
        if (!IsPlace(*hit.collider)) continue;
        // Remembered until the walk ends, when `WalkToPost` opens the callout only for a tap on
        // the thing itself.
        _meansThing = CurrentScene::IsInLobby() && IsAimedAt(*hit.collider, ray);
        return hit.collider;
    }
    return nullptr;
}

void LocalPlayerController::Strike(const Vec3& target, const Collider* collider) {
    // When the action is refused nothing has changed yet. A walk stays alive, so `WalkToPost`
    // tries again in the next frame until its time is up.
    if (!_actor->actionController->PlayActionByControl(eControllerType::ScreenController, eInputType::Tab)) return;
    _walkToPostUntil = 0;
    _waitAttackState = true;
    // Straight above or below him there is no direction to turn to, so he keeps the one he has.
    if (const Vec3 way = Flat(target - transform().position()); way != Vec3(0)) transform().SetForward(way);
    _actor->targetingProcessor->SetCustomTargetPosition(CheckAttackRange(target, collider));
    // On the Landing a walk costs Oil: only who means the post sets out.
    const Collider* post = FindPost();
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    battle.lightsPost = post && collider == post;
    // On the road every strike counts as aimed at a standing post; in the lobby only one at the
    // post itself does.
    if (post && (!CurrentScene::IsInLobby() || battle.lightsPost)) battle.postAimedAt = true;
}

bool LocalPlayerController::FindTabTarget(const Vec2& tabPosition, Vec3& position, const Collider*& collider) {
    const Camera* camera = Camera::main();
    if (!camera) return false;
    const Ray ray = camera->ScreenPointToRay(tabPosition);
    std::array<RayHit, 20> buffer;
    const int count = Physics::Ray(ray.origin, ray.direction, camera->farPlane * 2, LayerMask(groundMask), buffer);
    const std::span hits(buffer.data(), std::size_t(count));

    // The post is looked for among all hits first, so it wins over whatever lies before it. A hit
    // on its sign yields the post's own position, not that of the sign.
    for (const RayHit& hit : hits) {
        if (!IsPostOrItsSign(*hit.collider)) continue;
        collider = FindPost();
        position = collider->transform().position();
        return true;
    }
    const Ref<Collider>& plane = BattleInstanceManager::instance().planeCollider;
    // The battle's plane wins if it was hit; otherwise the last solid hit stays. Of rock, plane,
    // wall it takes the plane, and of rock, wall the wall. With triggers alone `collider` keeps
    // the null it came with, and nothing is found.
    for (const RayHit& hit : hits) {
        if (hit.collider->isTrigger()) continue;
        position = hit.point;
        collider = hit.collider;
        if (plane == hit.collider) break;
    }
    return collider;
}

/// Round what stands between. The monsters' map of the ground went with them, so this takes one of its own.
void LocalPlayerController::StartWalk(const Vec3& post) {
    constexpr int kAgentTypeId = 1;
    Vec3 from = transform().position();
    // Has to happen before the search, which goes over this map.
    if (const Ref<Ground>& ground = BattleInstanceManager::instance().currentGround)
        ground->BakeNavMesh(kAgentTypeId, true);
    Navigation::FindPath(from, post, kAgentTypeId, _cornersToPost);
    // The goal itself closes the list, so `NextStepToPost` has a corner to go to even if the
    // search yields none.
    _cornersToPost.push_back(post);
    float length = 0;
    // The exchange returns the previous corner while moving `from` on to this one. From 0 over 3
    // to 7 it adds 3 and 4.
    for (const Vec3& corner : _cornersToPost) length += Length(Flat(corner - std::exchange(from, corner)));
    // The time the way takes, and a second more: 7 at a speed of 3.5 gives 3 seconds. Whoever gets
    // stuck thus gives up instead of pushing on for ever.
    _walkToPostUntil = Time::now() + 1 + length / speed();
}

Vec3 LocalPlayerController::NextStepToPost() {
    // Corners nearer than this count as passed and are dropped. The last one stays, so there is
    // always a front to walk towards.
    constexpr float kThere = 0.2f;
    const auto way = [this] { return Flat(_cornersToPost.front() - transform().position()); };
    while (_cornersToPost.size() > 1 && Length(way()) < kThere) _cornersToPost.erase(_cornersToPost.begin());
    return Normalize(way());
}

/// Who strikes from nearby would otherwise stand there without knowing why nothing happens.
void LocalPlayerController::WalkToPost() {
    // Waiting for the end of Move keeps the strike from starting while he is still walking.
    if (!IsWalkingToPost() || !ReachesPost() || _actor->actionController->mecanimState->IsState(eMecanimState::Move))
        return;
    // Taken out before the visit, so that one walk visits its place only once.
    if (const Ref<Collider> place = std::exchange(_place, nullptr)) {
        _walkToPostUntil = 0;
        if (_meansThing) CalloutCanvas::Visit(place->object());
        return;
    }
    const Collider* post = FindPost();
    // There is a post here, since without a place `IsWalkingToPost` demands one. `Strike` ends the
    // walk itself, but only if its action starts.
    Strike(post->transform().position(), post);
}

bool LocalPlayerController::ReachesPost() const {
    constexpr float kSurely = 0.8f;  // of the range
    constexpr float kWithin = 0.9f;  // of a place: what stands in its middle keeps him off
    // A solid place can't be stood in. It is reached when it stops being a place, as a well does
    // once a post stands.
    if (_place && !_place->isTrigger()) return !IsPlace(*_place);  // touched
    // Tiny areas are taken as 0.5 wide: a radius of 0.2 asks him to come within 0.45, one of 2
    // within 1.8.
    if (_place)
        return Length(Flat(_place->transform().position() - transform().position())) <
               std::max(ColliderUtil::GetRadius(_place.Get()), 0.5f) * kWithin;
    // Closer than a strike needs, so that he doesn't stop right at the edge: with a range of 10 he
    // walks on until he is within 8.
    return Length(Flat(FindPost()->transform().position() - transform().position())) < attackRange() * kSurely &&
           SeesPost();
}

/// Nothing stands between that would catch his strike.
bool LocalPlayerController::SeesPost() const {
    constexpr float kShot = 0.2f, kFoot = 1;
    const Vec3 way = Flat(FindPost()->transform().position() - transform().position());
    // The check stops 1 short of the post, or the post itself could count as the wall. From 5 away
    // the first 4 are checked; within 1 nothing is.
    const float length = Length(way) - kFoot;
    return length <= 0 || !TargetingProcessor::CheckWall(transform().position(),
                                                         transform().position() + Normalize(way) * length, kShot);
}

bool LocalPlayerController::IsWalkingToPost() const {
    // An open page only suspends the walk: its time runs on, and he continues if some is left.
    // Whatever holds the player stops the way to the post, but not the one to a place.
    return Time::now() < _walkToPostUntil && (_place || (FindPost() && !HoldsPlayer::IsAny())) &&
           !StackCanvas::IsStacked();
}

float LocalPlayerController::attackRange() const {
    const PlayerAI* playerAI = Get<PlayerAI>();
    // Without a `PlayerAI` this is 0, which `IsWithin` takes as no limit.
    return playerAI ? playerAI->currentAttackRange() : 0;
}

bool LocalPlayerController::IsWithin(float range, const Vec3& target, const Collider* collider) const {
    const float radius = std::max(ColliderUtil::GetRadius(collider), 0.f);
    // Squares are compared, so the radius isn't simply added to the range: range 3 and radius 4
    // reach to a distance of 5, as 25 - 16 is 9.
    return range == 0 || SquaredLength(Flat(target - transform().position())) - radius * radius <= range * range;
}

Vec3 LocalPlayerController::CheckAttackRange(const Vec3& targetPosition, const Collider* targetCollider) {
    const float range = attackRange();
    if (IsWithin(range, targetPosition, targetCollider)) return targetPosition;
    RangeIndicator::instance().ShowIndicator(range, true, object(), true);
    const Vec3 position = transform().position();
    // Only the way over the ground counts, so the point lies at his own height. With a range of 5
    // and a target 8 away it is 5 ahead of him.
    return position + Normalize(Flat(targetPosition - position)) * range;
}

void LocalPlayerController::FollowTabAttack() {
    const MecanimState& state = *_actor->actionController->mecanimState;
    // Two steps, each with its flag: first the strike has to show up as Attack, then it has to be
    // over. Without the first, the Idle before the strike would already clear the aim.
    if (_waitAttackState) {
        if (state.IsState(eMecanimState::Attack)) {
            _waitAttackState = false;
            _standbyClearCustomTarget = true;
            return;
        }
        if (state.IsState(eMecanimState::Move)) _waitAttackState = false;
    }
    // Both are asked because Idle may be listed while Attack still is; the aim has to last until
    // the strike is through.
    if (_standbyClearCustomTarget && state.IsState(eMecanimState::Idle) && !state.IsState(eMecanimState::Attack)) {
        _actor->targetingProcessor->ClearCustomTargetPosition();
        _standbyClearCustomTarget = false;
    }
}
