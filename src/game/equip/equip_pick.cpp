/*
 * Keeps a set of picked tools in step with the marks in a grid. A click arrives in
 * OnClickListItem, which explains the tool, adds or removes it and calls Change; that marks the
 * cells first and then tells the owner. Show has to come first, because it connects the grid's
 * clicks and empties the set. OnUpdate takes the small panel away when its time is over.
 */
#include "game/equip/equip_pick.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "data/text_format.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_grid.h"
#include "game/equip/equip_list_status_info.h"
#include "game/equip/equip_text.h"

namespace {

constexpr float kExplainSeconds = 2;

}  // namespace

void EquipPick::Describe(Fields& fields) {
    fields.Add<&EquipPick::grid>();
    fields.AddOptional<&EquipPick::materialSmallStatusInfo>();
}

void EquipPick::Show(std::vector<EquipDataPtr> items, bool multiSelectMode, bool showEquipped) {
    _multiSelectMode = multiSelectMode;
    // The set is emptied without calling changed, so the owner hears nothing of it from here.
    _picked.clear();
    grid->clickAction = Bind([this](const EquipDataPtr& equipData) { OnClickListItem(equipData); });
    grid->showEquipped = showEquipped;
    grid->Select({});
    grid->Show(std::move(items));
}

std::string EquipPick::GetCountText() const {
    return FormatText("{0} / {1}", {int(_picked.size()), _multiSelectMode ? MAX_SELECT_COUNT : 1});
}

std::string EquipPick::GetCountOrInventoryText() const {
    return _picked.empty() ? GetString("EquipUI_LoftCount", InventoryCountText())
                           : GetString("EquipUI_Picked", int(_picked.size()), MAX_SELECT_COUNT);
}

void EquipPick::OnClickListItem(const EquipDataPtr& equipData) {
    // Comes before any refusal, so a tool that cannot be picked is explained as well.
    Explain(equipData);
    const auto found = std::find(_picked.begin(), _picked.end(), equipData);
    if (!_multiSelectMode) {
        if (!CanPick(equipData)) return;
        // Replaces the former pick. Clicking the same tool again leaves it picked, since only
        // multi-selection toggles.
        _picked = {equipData};
    } else if (found != _picked.end()) {
        // Taking a tool back asks for no permission and so works with a full set too.
        _picked.erase(found);
    } else {
        if (!CanPick(equipData)) return;
        _picked.push_back(equipData);
    }
    Change();
}

bool EquipPick::HasEnough() const {
    // Never true for a single choice, where a new pick replaces the old one.
    return _multiSelectMode && (int(_picked.size()) >= MAX_SELECT_COUNT || (isFull && isFull()));
}

bool EquipPick::CanPick(const EquipDataPtr& equipData) const {
    // Asked before the limit: it refuses in its own words, and the toast below must not follow
    // them.
    if (canPick && !canPick(equipData)) return false;
    if (HasEnough()) ShowToast("EquipUI_CannotSelectMore");
    return !HasEnough();
}

void EquipPick::OnAutoSelect(const std::vector<int>& listGrade, bool includeEnhanced) {
    _picked.clear();
    for (const EquipDataPtr& item : grid->items()) {
        // Asked again before each tool, as isFull may change its answer with every one added.
        // Without isFull, 30 fitting tools end in 20 picks.
        if (HasEnough()) break;
        const int grade = item->cachedEquipTableData()->grade;
        const bool fits = std::find(listGrade.begin(), listGrade.end(), grade) != listGrade.end();
        if (fits && (includeEnhanced || item->enhanceLevel == 0) && !TimeSpaceData::instance().IsBetterEquip(*item))
            _picked.push_back(item);
    }
    if (_picked.empty()) ShowToast("EquipUI_NoneForCondition");
    Change();
}

void EquipPick::Clear() {
    _picked.clear();
    Change();
}

void EquipPick::Change() {
    grid->Select(_picked);
    if (changed) changed();
}

void EquipPick::RemoveFromGrid(const std::vector<EquipDataPtr>& items) {
    const auto isGone = [&](const EquipDataPtr& item) {
        return std::find(items.begin(), items.end(), item) != items.end();
    };
    std::vector<EquipDataPtr> left = grid->items();
    std::erase_if(left, isGone);
    // The picked set must lose them too, or picked() would go on handing out tools that are gone.
    std::erase_if(_picked, isGone);
    grid->Show(std::move(left), false);
    Change();
}

// ---- The small panel

void EquipPick::Explain(const EquipDataPtr& equipData) {
    if (!materialSmallStatusInfo) return;
    materialSmallStatusInfo->object().SetActive(false);  // it appears anew
    materialSmallStatusInfo->RefreshInfo(equipData, false);
    materialSmallStatusInfo->object().SetActive(true);
    // Each click starts the time anew, so a second tool is also explained for the full two
    // seconds.
    _showRemainTime = kExplainSeconds;
}

void EquipPick::OnUpdate() {
    // Only Explain sets a time above zero, and only if the panel exists, so the panel needs no
    // test below.
    if (_showRemainTime <= 0) return;
    _showRemainTime -= Time::delta();
    if (_showRemainTime <= 0) materialSmallStatusInfo->object().SetActive(false);
}

void EquipPick::OnDisabled() {
    _showRemainTime = 0;
    if (materialSmallStatusInfo) materialSmallStatusInfo->object().SetActive(false);
}
