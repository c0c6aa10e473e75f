#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/equip_data.h"
#include "game/basics/widgets/cached_item_have.h"

class ButtonFace;
class EquipCanvasListItem;
class EquipListStatusInfo;
class Text;

/// What a reward has brought: tools, and money where there was some.
class EquipBoxResultCanvas final : public SceneInstance<EquipBoxResultCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> goldDiaRectObject;
    Ref<SceneObject> goldRectObject;
    Ref<SceneObject> diaRectObject;
    Ref<Text> goldValueText;
    Ref<Text> diaValueText;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;
    Ref<Text> bestText;  ///< names what makes him strongest
    Ref<Text> bestUseText;
    Ref<SceneObject> exitGroupObject;
    Ref<SceneObject> useObject;  ///< while one of them is better than those in use
    Ref<ButtonFace> doneFace;
    Ref<EquipListStatusInfo> equipSmallStatusInfo;  ///< of the tool that was touched, for a moment

    /// Opens it with the items that a reply has granted.
    static void Show(const std::vector<EquipDataPtr>& listGrantItem, int addGold = 0, int addDia = 0);
    /// It can be put to use at once.
    static bool IsBetter(const EquipDataPtr& equipData);
    void RefreshInfo(const std::vector<EquipDataPtr>& listGrantItem, int addGold, int addDia);
    void OnClickExitButton();
    void OnClickUseButton();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void NameBest(const std::vector<EquipDataPtr>& items);
    void OnClickListItem(const EquipDataPtr& equipData);
    static Routine ItemProcess(Ref<EquipBoxResultCanvas> self, std::vector<EquipDataPtr> items);

    CachedItemHave<EquipCanvasListItem> _container;
    float _materialSmallStatusInfoShowRemainTime = 0;
};
