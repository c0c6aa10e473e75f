// How a reward is revealed, step by step.

#include "engine/core/game_time.h"
#include "engine/core/tween.h"
#include "engine/movement/base_character_controller.h"
#include "engine/ui/widgets/text.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/drops/random_box_animator.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/looks/effectors/effector_deformer.h"
#include "game/looks/effectors/effector_val.h"
#include "game/looks/utility/tail_animator_updater.h"
#include "game/shop/boxes/count_up.h"
#include "game/shop/chest_shield.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

constexpr float kStandDistance = 2;  // before the box
constexpr float kLongestWalk = 2.5f;

/// What scales the floor of the Loft, as long as the player is there.
EffectorVal* LoftEffector() {
    // Tested before instance() is used. A null result tells MakeRoom and ResetObject that there is
    // no floor to scale.
    if (!TimeSpaceGround::IsShown()) return nullptr;
    const auto* deformer = TimeSpaceGround::instance().object().GetInChildren<ObjectScaleEffectorDeformer>();
    return deformer ? deformer->cachedEffector().Get() : nullptr;
}

float GroundDistance(const Vec3& a, const Vec3& b) {
    return Length(Flat(a - b));
}

}  // namespace

// The first match wins: chest, Loft, origin, and in a node war a spot before the player. In that
// last case WalkToBox works out the place where he already stands, so he does not walk.
Vec3 RandomBoxScreenCanvas::BoxPosition() const {
    if (IsAtChest() && ChestShield::Exists()) return ChestShield::instance().transform().position();
    if (TimeSpaceGround::IsShown()) return TimeSpaceGround::instance().transform().position();
    if (!BattleManager::IsNodeWar()) return Vec3(0);
    return BattleInstanceManager::instance().playerActor->transform().position() + kForward * kStandDistance;
}

float RandomBoxScreenCanvas::MakeRoom() {
    if (IsAtChest()) {
        if (ChestShield::Exists()) ChestShield::instance().Activate(false);
        return 0.6f;
    }
    EffectorVal* loft = LoftEffector();
    if (!loft) return 0;
    loft->TweenDistance(15, 0.8f);
    return 0.2f;
}

// Ends the hurry, hides the stage and takes back what MakeRoom changed.
void RandomBoxScreenCanvas::ResetObject() {
    HurryButton::Hurry(false);
    if (_boxStage) _boxStage->SetActive(false);
    if (IsAtChest() && ChestShield::Exists())
        ChestShield::instance().Activate(true);
    else if (EffectorVal* loft = LoftEffector())
        loft->ResetTweenDistance();
}

// Brings the player to a point kStandDistance before the box and turns him towards it. A way of 3
// is walked in full; a way of 10 is cut by a jump, and the last 2.5 are walked.
Routine RandomBoxScreenCanvas::WalkToBox(Vec3 box) {
    const Ref<PlayerActor> player = BattleInstanceManager::instance().playerActor;
    const Vec3 stand = box - kForward * kStandDistance;
    const Vec3 from = player->transform().position();
    const float way = GroundDistance(from, stand);
    // So close he would stand in the box, so he moves even when the way is short: at 1.2 before it
    // the way is just 0.8.
    const bool onTheBox = GroundDistance(from, box) < 1.5f;
    if (onTheBox || way > 1) {
        // The extra 1 avoids tiny jumps: a way of 3.4 is still walked, and any jump covers more
        // than 1.
        if (!onTheBox && way > kLongestWalk + 1) {
            player->transform().SetPosition(stand + Normalize(Flat(from - stand)) * kLongestWalk);
            TailAnimatorUpdater::UpdateAnimator(player->object(), 5);
            if (CustomFollowCamera::Exists()) CustomFollowCamera::instance().immediatelyUpdate = true;
        }
        BaseCharacterController& controller = *player->baseCharacterController;
        // Off while the tween moves him, so that the controller does not steer at the same time;
        // it is switched on again after the walk.
        controller.SetEnabled(false);
        // Read again, since the jump may have moved him.
        const Vec3 start = player->transform().position();
        // The tween takes as long as the controller would: 2.5 at a speed of 5 is half a second.
        // Linear easing keeps that speed even.
        const float seconds = GroundDistance(start, stand) / controller.speed();
        player->transform().SetForward(Flat(stand - start));
        Tween::Move(player->object(), {stand.x, start.y, stand.z}, seconds).SetEase(eEase::Linear);
        player->actionController->PlayActionByActionName("Move");
        co_await Seconds(seconds);
        if (!player) co_return;
        player->actionController->PlayActionByActionName("Idle");
        player->baseCharacterController->SetEnabled(true);
    }
    // Also reached without a walk, so he faces the box in either case.
    player->transform().SetForward(Flat(box - player->transform().position()));
}

/// A chest, and what the post pays, lie between him and the next walk.
Routine RandomBoxScreenCanvas::RevealProcess(Ref<RandomBoxScreenCanvas> self) {
    if (self->IsAtChest() || self->_boxType == Revert) HurryButton::Hurry(true);
    const Vec3 box = self->BoxPosition();
    Routine walk = WalkToBox(box);
    co_await walk;
    if (!self) co_return;
    // The stage comes before the room is made and the box after it, so the box does not appear in
    // a place still occupied.
    self->_boxStage = BattleInstanceManager::instance().GetCachedObject(self->boxStagePrefab, box, kNoRotation);
    co_await Seconds(self->MakeRoom());
    if (!self) co_return;
    // The prefab is chosen by box type; at() throws if the list has no entry for it.
    self->_randomBoxAnimator =
        BattleInstanceManager::instance()
            .GetCachedObject(self->boxPrefabList.at(std::size_t(self->_boxType)), box, kNoRotation)
            ->Get<RandomBoxAnimator>();
    co_await Seconds(0.8f);
    if (!self) co_return;
    if (!HurryButton::IsHurried()) {                               // else he has touched it already
        constexpr float kChestSeconds = 0.3f, kBoxSeconds = 1.2f;  // he has already said that he opens it
        const double opensAt = Time::now() + (self->IsAtChest() ? kChestSeconds : kBoxSeconds);
        self->_randomBoxAnimator->WaitForTouch();
        self->_waitTouch = true;
        // Ends on a touch, which clears _waitTouch, or by itself after 0.3 seconds at the chest
        // and 1.2 elsewhere. The test of self lets the wait end when the screen is gone.
        co_await Until([self, opensAt] { return !self || !self->_waitTouch || Time::now() > opensAt; });
        if (!self) co_return;
        self->_waitTouch = false;
    }
    co_await Until([] { return CurrentScene::instance().IsDoneLateInitialized(true); });
    if (!self) co_return;
    const bool isFirstChest = self->IsAtChest() && PlayerData::instance().originOpenCount == 1;
    // Takes back the hurry that was set for chests at the start.
    if (isFirstChest) HurryButton::Hurry(false);  // he wants to see what such a thing holds
    self->repeatButtonGroupObject->SetActive(self->_repeatRemainCount > 0);
    Routine spill = OpenAndSpill(self);
    co_await spill;
    if (!self) co_return;
    // With repeats to come, the rest belongs to RequestRepeat and its callbacks. ShowSums resets
    // the scene at their end, and _completeAction is not called here.
    if (self->_repeatRemainCount > 0) {
        self->SumReward();
        self->RequestRepeat();
        co_return;
    }
    self->ResetObject();
    if (self->_boxType == NodeWar) co_await Seconds(0.8f);
    // The screen may have gone during the wait above, hence the second test. The member is emptied
    // before the call, so the action runs once and may set a new one.
    if (self && self->_completeAction) std::exchange(self->_completeAction, {})();
}

// Counts up gold and pearls, but only for a reward that grants a character; otherwise the texts
// stay untouched. True means there was an amount to show, which makes OpenAndSpill linger.
bool RandomBoxScreenCanvas::CountMoney() {
    const LobbyDropInfo& reward = DropManager::instance().lobbyDraws.info;
    if (reward.listGrantCharacterRequest.empty()) return false;
    CountUp(goldText->object().parent(), goldText, reward.GetLobbyGoldAmount());
    CountUp(pearlsText->object().parent(), pearlsText, reward.lobbyDiaAmount);
    return reward.GetLobbyGoldAmount() + reward.lobbyDiaAmount > 0;
}

// Opens the current box, lets the reward drop and ends once nothing is left to pick up.
// RevealProcess uses it for the first box, RepeatProcess for the following ones.
Routine RandomBoxScreenCanvas::OpenAndSpill(Ref<RandomBoxScreenCanvas> self) {
    RandomBoxAnimator& box = *self->_randomBoxAnimator;
    // Copied before the first wait; after that neither the effect nor the reward needs the box.
    const Vec3 position = box.transform().position();
    bool hasMoney = false;
    box.Open();
    BattleInstanceManager::instance().GetCachedObject(self->boxOpenEffectPrefab, position, kNoRotation);
    co_await Seconds(0.8f);
    if (!self) co_return;
    // Without a reward the box still opens and the waits below still run.
    if (const Ref<DropProcessor> reward = self->_dropProcessor) {
        reward->transform().SetPosition(position);
        constexpr float kOneByOne = 0.45f;
        if (self->_boxType == Character || self->_boxType == Equip1 || self->_boxType == Equip8)
            reward->AdjustDropDelay(kOneByOne);
        const bool isLast = self->_repeatRemainCount == 0;  // before that, the button to stop stands there
        self->practiceNote->SetActive(isLast && reward->Holds(DropProcessor::PowerPoint));
        reward->StartDrop();
        hasMoney = self->CountMoney();
    }
    // The condition does not look at the screen, so the wait goes on without it and self is tested
    // afterwards.
    co_await Until([] { return !DropManager::instance().IsExistAcquirableDropObject(); });
    if (self) self->practiceNote->SetActive(false);
    // A full second when money was counted, to leave time to read it.
    co_await Seconds(hasMoney ? 1 : 0.5f);
}
