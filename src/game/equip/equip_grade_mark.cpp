/*
 * Shows or hides the grade, stars and use of a tool from its table row. The metal and the use
 * image may be missing and are tested before use, while the root of the stars has to be there.
 */
#include "game/equip/equip_grade_mark.h"

#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/widgets/image.h"
#include "game/drops/grade_colors.h"

void EquipGradeMark::Describe(Fields& fields) {
    using E = EquipGradeMark;
    fields.AddOptional<&E::gradeImage, &E::useImage>();
    fields.Add<&E::surfaceList, &E::starRootObject, &E::starImageList>();
}

void EquipGradeMark::Show(const EquipTableData& row) {
    const int grade = row.grade;
    if (useImage) {
        useImage->object().SetActive(!row.joinsIcon.empty());
        if (!row.joinsIcon.empty()) useImage->sprite = LoadNow<Sprite>(row.joinsIcon);
    }
    // A grade outside the list has no metal to show and leaves the image as it was.
    if (gradeImage && grade >= 0 && grade < int(surfaceList.size())) {
        gradeImage->surface = surfaceList[std::size_t(grade)];
        gradeImage->object().SetActive(true);
    }
    starRootObject->SetActive(grade > 0);
    for (std::size_t i = 0; i < starImageList.size(); ++i) {
        // Grade 3 shows the images at 0, 1 and 2; a grade beyond their number shows them all.
        starImageList[i]->object().SetActive(int(i) < grade);
        starImageList[i]->color = GetGradeDropObjectNameColor(grade);
    }
}

void EquipGradeMark::Hide() {
    if (gradeImage) gradeImage->object().SetActive(false);
    if (useImage) useImage->object().SetActive(false);
    starRootObject->SetActive(false);
}
