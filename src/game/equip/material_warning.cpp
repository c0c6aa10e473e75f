/*
 * Chooses the one warning that fits the materials, as a string id. Each check puts its rules to
 * HasAny in a fixed order, and the first rule that one of the materials meets decides the text.
 * The rules compare table rows only.
 */
#include "game/equip/material_warning.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "game/account/contents_manager.h"

namespace {

using Compare = bool (*)(const EquipTableData& material, const EquipTableData& target);

// One match is enough, and an empty list matches nothing. The material is passed first and the
// target second, which matters to IsBetter and IsJustAsGood.
bool HasAny(const std::vector<EquipDataPtr>& materials, const EquipData& equipData, Compare compare) {
    return std::any_of(materials.begin(), materials.end(), [&](const EquipDataPtr& material) {
        return compare(*material->cachedEquipTableData(), *equipData.cachedEquipTableData());
    });
}

bool IsTwin(const EquipTableData& material, const EquipTableData& target) {
    return material.equipId == target.equipId;
}

bool IsSameTypeAndGrade(const EquipTableData& material, const EquipTableData& target) {
    return material.equipType == target.equipType && material.grade == target.grade;
}

bool IsJustAsGood(const EquipTableData& material, const EquipTableData& target) {
    // A target of grade 0 is left out: 0 into 0 raises no question, 2 into 2 does.
    return target.grade > 0 && material.grade == target.grade;
}

bool IsBetter(const EquipTableData& material, const EquipTableData& target) {
    return material.grade > target.grade;
}

constexpr const char* kSameMaterial = "EquipUI_WarningSameMaterial";
constexpr const char* kSameType = "EquipUI_WarningSameType";

}  // namespace

std::string CheckEnhanceAlert(const EquipData& equipData, const std::vector<EquipDataPtr>& materials) {
    // Twins are worth something only once options can be amplified.
    if (ContentsManager::IsOpen(ContentsManager::EquipOption)) {
        // The narrower rule goes first, as a twin is also of the same type and grade and would get
        // the other text.
        if (HasAny(materials, equipData, &IsTwin)) return kSameMaterial;
        if (HasAny(materials, equipData, &IsSameTypeAndGrade)) return kSameType;
    }
    // With options open, only materials of another type can still match here. Before that, twins
    // above grade 0 end up here as well.
    if (HasAny(materials, equipData, &IsJustAsGood)) return "EquipUI_WarningSameGrade";
    return HasAny(materials, equipData, &IsBetter) ? "EquipUI_WarningHighGrade" : "";
}

std::string CheckAmplifyRandomAlert(const EquipData& equipData, const std::vector<EquipDataPtr>& materials) {
    return HasAny(materials, equipData, &IsTwin) ? kSameMaterial : "";
}

std::string CheckTransmuteAlert(const EquipData& equipData, const EquipDataPtr& material) {
    // Has to come before HasAny, which dereferences every material.
    if (!material) return "";
    if (HasAny({material}, equipData, &IsTwin)) return kSameMaterial;
    return HasAny({material}, equipData, &IsSameTypeAndGrade) ? kSameType : "";
}
