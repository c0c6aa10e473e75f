/*
 * Fills one row of texts and a gauge, either from a random option through Show or from a tool's
 * main value through ShowMain. Both end in ShowLimits, which writes the range in the same units as
 * the value's kind.
 */
#include "game/equip/equip_option_row.h"

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/equip/equip_text.h"
#include "game/equip/status_gauge.h"

void EquipOptionRow::Describe(Fields& fields) {
    fields.Add<&EquipOptionRow::nameText, &EquipOptionRow::valueText, &EquipOptionRow::gauge>();
    fields.AddOptional<&EquipOptionRow::minText, &EquipOptionRow::maxText>();
}

void EquipOptionRow::Show(const EquipData::RandomOptionInfo* option, bool round) {
    object().SetActive(option != nullptr);
    // A null option only hides the object; its widgets keep their contents until an option is
    // shown again.
    if (!option) return;
    SetLocalizedText(nameText, StatusName(option->statusType));
    valueText->text = round ? RoundStatusText(option->statusType, option->value) : OptionText(*option);
    gauge->Show(option->GetRandomStatusRatio());
    if (const OptionTableData* row = option->cachedOptionTableData())
        ShowLimits(option->statusType, row->min, row->max);
}

// Unlike Show, this leaves the object's active state alone and names the value Attack whatever the
// tool is.
void EquipOptionRow::ShowMain(const EquipData& equipData) {
    SetLocalizedText(nameText, StatusName(eActorStatus::Attack));
    valueText->text = equipData.GetMainStatusDisplayStringByEnhance(equipData.enhanceLevel);
    gauge->Show(equipData.GetMainStatusRatio());
    ShowLimits(eActorStatus::Attack, equipData.GetMainStatusValueMin(), equipData.GetMainStatusValueMax());
}

void EquipOptionRow::ShowLimits(eActorStatus status, float min, float max) {
    // Each limit text is tested on its own, since either may be absent.
    if (minText) minText->text = StatusText(status, min);
    if (maxText) maxText->text = StatusText(status, max);
}
