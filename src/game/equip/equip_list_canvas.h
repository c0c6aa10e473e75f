#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/account/equip_data.h"
#include "game/equip/equip_show_canvas_base.h"

class EquipGrid;
class EquipListStatusInfo;
class EquipSortButton;
class EquipTypeButton;
class Image;
class Rect;
class Text;

/// The Loft's tools, slot by slot: what is worn stands on the stage, everything else can be compared with it.
class EquipListCanvas final : public SceneInstance<EquipListCanvas, EquipShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<EquipTypeButton>> equipTypeButtonList;
    Ref<EquipListStatusInfo> diffStatusInfo;      // of what is chosen in the grid
    Ref<EquipListStatusInfo> equippedStatusInfo;  // of what is worn
    Ref<SceneObject> reopenButtonObject;          // opens that one again
    Ref<SceneObject> reopenEquippedStatusInfoTextObject;
    Ref<SceneObject> detailButtonObject;
    Ref<EquipSortButton> equipSortButton;
    Ref<Text> countText;
    Ref<SceneObject> emptyEquipObject;
    Ref<EquipGrid> grid;
    Ref<Text> slotNameText;
    Ref<SceneObject> emptyHookObject;  // nothing is worn in this slot
    Ref<Rect> emptyHookCard;
    Ref<Image> emptyHookImage;
    Ref<Text> emptyHookText;  // how to fill it

    /// Opens a slot.
    void RefreshInfo(int positionIndex);
    /// With `refreshInventory` tools may have come, gone or changed; else they are only sorted anew.
    void RefreshGrid(bool refreshInventory, bool resetSelected);
    /// What is chosen has been locked or unlocked.
    void RefreshSelectedItem();

    // ---- Told by the panels
    void OnEquip(const EquipDataPtr& equipData);
    void OnUnequip(const EquipDataPtr& equipData);
    void OnCloseEquippedStatusInfo();
    void OnCloseDiffStatusInfo();

    void OnSelectEquipType(int positionIndex);
    void OnClickListItem(const EquipDataPtr& equipData);
    void OnClickEquippedInfoButton();
    void OnClickDetailButton();

    void OnStart() override;
    void OnEnabled() override;

private:
    void OnClosed() override;
    void OnChangedSortType(int sortType);
    void ShowSlot(int positionIndex);
    void RefreshInventory();
    void RefreshEquippedStatusInfo();
    void RefreshDiffStatusInfo(const EquipDataPtr& equipData);
    void RefreshEquippedObject(bool playEquipAnimation);
    void RefreshSlot(int positionIndex);
    EquipDataPtr GetEquippedData() const;

    bool _closeEquippedStatusInfoByUser = false;
    int _currentSortType = -1;  // before the first opening
    int _currentEquipType = 0;
    std::vector<EquipDataPtr> _listCurrentEquipData;
    EquipDataPtr _selectedEquipData;
};
