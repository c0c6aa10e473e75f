/*
 * Fills a panel with the first tool of a list, its name coloured by grade, and a line that tells
 * how many more there are.
 */
#include "game/run/result/found_tools.h"

#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/grade_colors.h"

void FoundTools::Describe(Fields& fields) {
    using F = FoundTools;
    fields.Add<&F::picture, &F::nameText, &F::moreText>();
}

void FoundTools::Show(const std::vector<const EquipTableData*>& tools) {
    // The list must hold at least one tool, for front() has no meaning on an empty vector.
    const EquipTableData& best = *tools.front();
    const int others = int(tools.size()) - 1;
    picture->sprite = LoadNow<Sprite>(best.shotAddress);
    nameText->color = GetGradeDropObjectNameColor(best.grade);
    SetLocalizedText(nameText, GetString(best.nameId));
    // With two tools others is 1, so back() is the second one and is named; five give only the
    // number 4.
    SetLocalizedText(moreText, others == 0   ? GetString("GameUI_FoundOnWay")
                               : others == 1 ? GetString("GameUI_FoundAnother", GetString(tools.back()->nameId))
                                             : GetString("GameUI_FoundMore", others));
    object().SetActive(true);
}
