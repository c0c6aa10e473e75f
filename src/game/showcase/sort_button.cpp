/*
 * Steps through the sort orders with each click, shows the name of the new one and tells the
 * callback its number. The click sets a countdown that OnUpdate turns into the opacity of the
 * text.
 */
#include "game/showcase/sort_button.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr float kNameSeconds = 2;
constexpr float kFadeSeconds = 0.5f;

}  // namespace

void SortButton::Describe(Fields& fields) {
    fields.Add<&SortButton::sortText, &SortButton::textCanvasGroup, &SortButton::OnClickButton>();
}

std::vector<std::string> SortButton::GetSortNames() const {
    // The place in this list is the sort type, so it has to keep the order of eSortType.
    return {"GameUI_OrderByPowerLevel", "GameUI_OrderByPowerLevelDescending", "GameUI_OrderByTranscendLevel",
            "GameUI_OrderByPowerSource", "GameUI_OrderByGrade"};
}

void SortButton::OnEnabled() {
    textCanvasGroup->alpha = 0;
    _nameRemainTime = 0;
}

void SortButton::OnClickButton() {
    const std::vector<std::string> names = GetSortNames();
    // With five names, 3 goes to 4 and 4 back to 0. The size comes from the virtual list, so a
    // derived button may have another number of orders.
    _sortType = _sortType + 1 >= int(names.size()) ? 0 : _sortType + 1;
    SetLocalizedText(sortText, GetString(names[std::size_t(_sortType)]));
    _nameRemainTime = kNameSeconds + kFadeSeconds;
    textCanvasGroup->alpha = 1;
    if (onChangedCallback) onChangedCallback(_sortType);
}

void SortButton::OnUpdate() {
    if (_nameRemainTime <= 0) return;
    _nameRemainTime -= Time::delta();
    // Above half a second the quotient is over 1 and is cut to full opacity; with 0.25 s left it
    // is 0.5.
    textCanvasGroup->alpha = Clamp01(_nameRemainTime / kFadeSeconds);
}
