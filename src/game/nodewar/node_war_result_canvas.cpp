/*
 * Shows the outcome of a run while game time stands still, and lets it build up step by step.
 * RefreshInfo stores the result and switches the canvas on; after that the timelines call the
 * OnEvent methods, and these switch on the group that comes next. A victory leads through the
 * first reward, if there is one, to the gold, the tools and the exit group, a failure from the
 * no-reward group straight to the exit. Waits are in real seconds, since scaled ones would not
 * pass here.
 */
#include "game/nodewar/node_war_result_canvas.h"

#include "data/nodewar_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/core/tween.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/equip/equip_canvas_list_item.h"
#include "game/equip/equip_list_status_info.h"
#include "game/run/result/harvest.h"
#include "game/run/result/result_stage.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

// Seconds for counting up an amount. The routines wait just as long before they go on, so a change
// here moves both.
constexpr float kChangeTime = 0.4f;
constexpr Color kSuccessColor{0, 0.733f, 0.792f, 1}, kFailureColor{0.792f, 0.152f, 0, 1};
/// What a boost adds; they come last.
constexpr int kBoostItems = 2;

}  // namespace

void NodeWarResultCanvas::Describe(Fields& fields) {
    using N = NodeWarResultCanvas;
    fields.Add<
        &N::resultStagePrefab, &N::levelNumberText, &N::resultText, &N::noRewardGroupObject, &N::firstRewardGroupObject,
        &N::firstRewardTypeText, &N::firstRewardTypeObjectList, &N::firstRewardTweenAnimation, &N::firstRewardValueText,
        &N::goldGroupObject, &N::goldImageTweenAnimation, &N::goldValueText, &N::goldBoostText, &N::itemGroupObject,
        &N::itemLineSlider, &N::gainItemTextObject, &N::itemBoostText, &N::itemScrollViewObject, &N::contentItemPrefab,
        &N::contentRootRectTransform, &N::equipSmallStatusInfo, &N::exitGroupObject, &N::OnEventSuccessResult,
        &N::OnEventNoReward, &N::OnEventIncreaseFirst, &N::OnEventIncreaseGold, &N::OnClickExitButton>();
}

void NodeWarResultCanvas::OnEnabled() {
    // Undone in OnDestroyed and not when the canvas is switched off, so the game stands still
    // until the canvas is gone.
    Time::SetScale(0);
    DragThresholdController::instance().ApplyUIDragThreshold();
}

void NodeWarResultCanvas::OnDestroyed() {
    Time::SetScale(1);
    // When a scene is torn down the controller may have gone first, hence the question.
    if (DragThresholdController::Exists()) DragThresholdController::instance().ResetUIDragThreshold();
}

void NodeWarResultCanvas::RefreshInfo(bool clear, const NodeWarTableData* currentNodeWarTableData, bool firstClear,
                                      const std::string& jsonItemGrantResults) {
    _clear = clear;
    _currentNodeWarTableData = currentNodeWarTableData;
    _firstClear = firstClear;
    // Read once, so that gold and tools agree about the boost even if the account's count changes
    // while they are being shown.
    _boostApplied = PlayerData::instance().nodeWarBoostRemainCount > 0;
    // A level that does not exist has no row, and then the line stays blank.
    levelNumberText->text = _currentNodeWarTableData ? FormatText("LEVEL {0}", {_currentNodeWarTableData->level}) : "";
    SetLocalizedText(resultText, GetString(clear ? "GameUI_Success" : "GameUI_Failure"));
    resultText->color = clear ? kSuccessColor : kFailureColor;
    if (!jsonItemGrantResults.empty()) _listGrantItem = TimeSpaceData::DeserializeItemGrantResult(jsonItemGrantResults);
    // Comes after the fields above are set, because the timelines call methods that read them.
    object().SetActive(true);
    ResultStage::Show(resultStagePrefab, BattleInstanceManager::instance().playerActor->actorId, clear);
    if (clear) RandomBoxScreenCanvas::Hide();
    // Given to the Scheduler and without a reference to the canvas: the music needs nothing from
    // it while it waits.
    Scheduler::Run(PlayMusic(clear));
}

Routine NodeWarResultCanvas::PlayMusic(bool clear) {
    co_await RealSeconds(clear ? 0.1f : 1.5f);
    SoundManager::instance().PlaySFX(clear ? "BattleWin" : "BattleLose");
    // The closing music thus begins 15.1 seconds after a victory and 15.5 seconds after a failure.
    co_await RealSeconds(clear ? 15 : 14);
    SoundManager::instance().PlayBgm("BGM_BattleEnd", 3);
}

// ---- One group after the other

void NodeWarResultCanvas::OnEventSuccessResult() {
    // Three ways from here: no reward after a failure, gold alone for a level cleared before, and
    // the first reward ahead of the gold otherwise. The row is read without a check after this, so
    // a victory must come with one.
    if (!_clear) return noRewardGroupObject->SetActive(true);
    ResultStage::Cheer();
    if (!_firstClear) return goldGroupObject->SetActive(true);
    const bool gold = _currentNodeWarTableData->firstRewardGold > 0;
    // Entry 0 is the diamond icon and entry 1 the gold one. The list needs both, since at() throws
    // on a missing index.
    firstRewardTypeObjectList.at(0)->SetActive(!gold);
    firstRewardTypeObjectList.at(1)->SetActive(gold);
    SetLocalizedText(firstRewardTypeText, GetString(gold ? "ShopUI_GoldReward" : "ShopUI_DiamondReward"));
    firstRewardGroupObject->SetActive(true);
}

void NodeWarResultCanvas::OnEventIncreaseFirst() {
    const int gold = PlayerData::instance().GoldOfToday(_currentNodeWarTableData->firstRewardGold);
    // Diamonds are counted when there is no gold to show.
    CountUp(firstRewardValueText, 0, gold > 0 ? gold : _currentNodeWarTableData->firstRewardDiamond, kChangeTime);
    // One of the two kinds was switched off before, and its animation is left alone.
    for (const Ref<TweenAnimation>& icon : firstRewardTweenAnimation)
        if (icon->object().activeInHierarchy()) icon->Restart();
    Run(ShowGoldAfterFirst(this));
}

Routine NodeWarResultCanvas::ShowGoldAfterFirst(Ref<NodeWarResultCanvas> self) {
    // The gold group appears just when the first reward has reached its full number.
    co_await RealSeconds(kChangeTime);
    self->goldGroupObject->SetActive(true);
}

void NodeWarResultCanvas::OnEventIncreaseGold() {
    Run(IncreaseGold(this));
}

// With 200 gold and a boost of 3 the number runs from 0 to 200, the boost text appears, and the
// number goes on from 200 to 600. The tools follow after 2.1 seconds in all, or after 0.6 without
// a boost.
Routine NodeWarResultCanvas::IncreaseGold(Ref<NodeWarResultCanvas> self) {
    const int gold = PlayerData::instance().GoldOfToday(self->_currentNodeWarTableData->repeatRewardGold);
    CountUp(self->goldValueText, 0, gold, kChangeTime);
    Harvest::instance().DropGold(gold);
    self->goldImageTweenAnimation->Restart();
    co_await RealSeconds(kChangeTime);
    if (self->_boostApplied) {
        constexpr float kBoostTime = 0.6f;
        const int times = BattleInstanceManager::instance().GetCachedGlobalConstantInt("NodeWarRepeatBoost");
        co_await RealSeconds(0.3f);
        SetLocalizedText(self->goldBoostText, GetString("GameUI_NodeWarBoostTimes", times));
        self->goldBoostText->object().SetActive(true);
        co_await RealSeconds(kBoostTime);
        CountUp(self->goldValueText, gold, gold * times, kBoostTime);
        self->goldImageTweenAnimation->Restart();
        co_await RealSeconds(kBoostTime);
    }
    co_await RealSeconds(0.2f);
    self->itemGroupObject->SetActive(true);
    self->Run(ShowItems(self));
}

void NodeWarResultCanvas::OnEventNoReward() {
    exitGroupObject->SetActive(true);
    const int level = _currentNodeWarTableData ? _currentNodeWarTableData->level : 0;
    // Offered only after failing at the account's current level: with current level 5, a failure
    // at 5 asks and one at 6 does not. Level 1 cannot be lowered, and a missing row counts as 0,
    // so neither asks.
    if (level > 1 && level == PlayerData::instance().nodeWarCurrentLevel) AskForLevelDown();
}

void NodeWarResultCanvas::AskForLevelDown() {
    AskYesNo("GameUI_OpenNodeWarName", "GameUI_NodeWarLevelDown", "SystemUI_Lower", [] {
        PlayFabApiManager::instance().RequestDownNodeWarLevel([] {
            // Done in the callback of the request, so the account keeps its level if the player
            // says no. The caller has made sure that it was above 1.
            --PlayerData::instance().nodeWarCurrentLevel;
            ShowToast("GameUI_NodeWarLevelDownToast");
        });
    });
}

// ---- Tools

Routine NodeWarResultCanvas::ShowItems(Ref<NodeWarResultCanvas> self) {
    const Ref<Slider> line = self->itemLineSlider;
    // The tween has to run unscaled, because at time scale 0 the line would never grow.
    Tween::To<float>(line, 0, 1, 0.4f, [line](float value) { line->SetValue(value); })
        .SetEase(eEase::Linear)
        .Unscaled();
    co_await RealSeconds(0.3f);
    self->gainItemTextObject->SetActive(true);
    co_await RealSeconds(0.1f);
    const int count = int(self->_listGrantItem.size());
    if (count > 0) self->itemScrollViewObject->SetActive(true);
    for (int i = 0; i < count; ++i) {
        // The boost's tools are the last two, so with 6 in the list the text appears before index
        // 4. If the list holds only those two, index 0 is shut out and no text comes.
        if (self->_boostApplied && i > 0 && i == count - kBoostItems) {
            co_await RealSeconds(0.1f);
            SetLocalizedText(self->itemBoostText, GetString("GameUI_NodeWarBoostPlus"));
            self->itemBoostText->object().SetActive(true);
            co_await RealSeconds(0.6f);
        }
        self->AddItem(self->_listGrantItem[std::size_t(i)]);
        co_await RealSeconds(0.2f);
    }
    // An empty list still gets the pause that a tool would have brought before the exit group
    // appears.
    if (count == 0) co_await RealSeconds(0.2f);
    self->exitGroupObject->SetActive(true);
}

void NodeWarResultCanvas::AddItem(const EquipDataPtr& equipData) {
    _container.GetCachedItem(contentItemPrefab, contentRootRectTransform)
        ->Initialize(equipData, Bind([this](const EquipDataPtr& clicked) { OnClickListItem(clicked); }));
    Harvest::instance().DropTool(*equipData->cachedEquipTableData());
}

void NodeWarResultCanvas::OnClickListItem(const EquipDataPtr& equipData) {
    equipSmallStatusInfo->RefreshInfo(equipData, false);
    equipSmallStatusInfo->object().SetActive(false);  // it comes anew
    equipSmallStatusInfo->object().SetActive(true);
    // Each click gives the info its full 2 seconds again, whatever was left from the click before.
    _materialSmallStatusInfoShowRemainTime = 2;
}

void NodeWarResultCanvas::OnUpdate() {
    if (_materialSmallStatusInfoShowRemainTime <= 0) return;
    // Scaled time does not move here, so the info would stay open for good with it. Once the rest
    // is used up, the test at the top ends the method early until the next click.
    _materialSmallStatusInfoShowRemainTime -= Time::unscaledDelta();
    if (_materialSmallStatusInfoShowRemainTime <= 0) equipSmallStatusInfo->object().SetActive(false);
}

void NodeWarResultCanvas::OnClickExitButton() {
    // Time is not set going here; that is left to OnDestroyed.
    Scene::Load();
}
