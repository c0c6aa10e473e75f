/*
 * Draws the button of one equipment slot from what TimeSpaceData holds for positionIndex. Enabling
 * it refreshes both the grade look and the alarm, while a change of selection redraws only the
 * grade look. Nothing here watches the inventory, so whoever changes the worn tool while the
 * button is showing has to call the refresh methods. The size follows the selection in OnUpdate.
 */
#include "game/equip/equip_type_button.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/widgets/selectable_list_item.h"
#include "game/drops/grade_colors.h"
#include "game/equip/equip_grade_mark.h"

namespace {

constexpr Color kEmptyColor = Color::Hex(0x6C78BC);

}  // namespace

void EquipTypeButton::Describe(Fields& fields) {
    using E = EquipTypeButton;
    fields.Add<&E::positionIndex, &E::nameId, &E::contentRectTransform, &E::backgroundImage, &E::normalSurface,
               &E::selectedSurface, &E::emptySurface, &E::iconImage, &E::gradeMark, &E::alarmRootTransform>();
}

void EquipTypeButton::OnEnabled() {
    RefreshEquipGrade();
    RefreshAlarmObject();
}

void EquipTypeButton::SetSelected(bool selected) {
    _selected = selected;
    RefreshEquipGrade();
}

void EquipTypeButton::RefreshEquipGrade() {
    const EquipDataPtr equipped = TimeSpaceData::instance().GetEquippedDataByType(positionIndex);
    // Selection wins over the other two: a selected empty slot gets selectedSurface, though its
    // mark stays hidden and its icon keeps kEmptyColor.
    backgroundImage->surface = _selected ? selectedSurface : equipped ? normalSurface : emptySurface;
    if (equipped) {
        const EquipTableData& row = *equipped->cachedEquipTableData();
        gradeMark->Show(row);
        iconImage->color = GetGradeTitleBarColor(row.grade);
    } else {
        gradeMark->Hide();
        iconImage->color = kEmptyColor;
    }
}

void EquipTypeButton::RefreshAlarmObject() {
    const TimeSpaceData& inventory = TimeSpaceData::instance();
    const auto& items = inventory.GetEquipListByType(positionIndex);
    // A new tool that is already worn does not count, so putting on the only new one clears the
    // alarm at the next refresh.
    const bool isNew = std::any_of(items.begin(), items.end(), [&](const EquipDataPtr& item) {
        return item->newEquip && !inventory.IsEquipped(*item);
    });
    isNew ? AlarmObject::Show(alarmRootTransform) : AlarmObject::Hide(alarmRootTransform);
}

void EquipTypeButton::OnUpdate() {
    SelectableListItem::Grow(*contentRectTransform, _selected);
}
