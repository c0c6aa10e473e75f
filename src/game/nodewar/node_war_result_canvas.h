#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/equip_data.h"
#include "game/basics/widgets/cached_item_have.h"

class EquipCanvasListItem;
class EquipListStatusInfo;
class Slider;
class Text;
class TweenAnimation;
struct NodeWarTableData;

/// What a walk on the Far Flats has come to. The game stands still below it. Groups appear one after the other, and
/// their timelines say when each counts up.
class NodeWarResultCanvas final : public SceneInstance<NodeWarResultCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> resultStagePrefab;
    Ref<Text> levelNumberText;
    Ref<Text> resultText;
    Ref<SceneObject> noRewardGroupObject;
    // For the first time: diamonds or gold.
    Ref<SceneObject> firstRewardGroupObject;
    Ref<Text> firstRewardTypeText;
    std::vector<Ref<SceneObject>> firstRewardTypeObjectList;
    std::vector<Ref<TweenAnimation>> firstRewardTweenAnimation;
    Ref<Text> firstRewardValueText;
    // Each time.
    Ref<SceneObject> goldGroupObject;
    Ref<TweenAnimation> goldImageTweenAnimation;
    Ref<Text> goldValueText;
    Ref<Text> goldBoostText;
    // Tools.
    Ref<SceneObject> itemGroupObject;
    Ref<Slider> itemLineSlider;
    Ref<SceneObject> gainItemTextObject;
    Ref<Text> itemBoostText;
    Ref<SceneObject> itemScrollViewObject;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;
    Ref<EquipListStatusInfo> equipSmallStatusInfo;
    Ref<SceneObject> exitGroupObject;

    /// Before the reward is booked: it compares with what the account was. `jsonItemGrantResults` are the tools.
    void RefreshInfo(bool clear, const NodeWarTableData* currentNodeWarTableData, bool firstClear,
                     const std::string& jsonItemGrantResults);

    // ---- Called by the timelines
    void OnEventSuccessResult();
    void OnEventNoReward();
    void OnEventIncreaseFirst();
    void OnEventIncreaseGold();

    void OnClickExitButton();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    static Routine PlayMusic(bool clear);
    static Routine ShowGoldAfterFirst(Ref<NodeWarResultCanvas> self);
    static Routine IncreaseGold(Ref<NodeWarResultCanvas> self);
    static Routine ShowItems(Ref<NodeWarResultCanvas> self);
    void AddItem(const EquipDataPtr& equipData);
    void OnClickListItem(const EquipDataPtr& equipData);
    static void AskForLevelDown();

    bool _clear = false;
    const NodeWarTableData* _currentNodeWarTableData = nullptr;  // null when the level does not exist
    bool _firstClear = false;
    bool _boostApplied = false;
    std::vector<EquipDataPtr> _listGrantItem;
    float _materialSmallStatusInfoShowRemainTime = 0;
    CachedItemHave<EquipCanvasListItem> _container;
};
