/*
 * Switches on the first transcendLevel fill marks and the animation of the one mark at
 * animatedIndex.
 */
#include "game/hero/transcend_marks.h"

#include "engine/core/scene_object.h"

void TranscendMarks::Describe(Fields& fields) {
    fields.Add<&TranscendMarks::fillImageObjectList, &TranscendMarks::tweenAnimationObjectList>();
}

void TranscendMarks::Show(int transcendLevel, int animatedIndex) {
    for (int i = 0; i < int(fillImageObjectList.size()); ++i) {
        fillImageObjectList[std::size_t(i)]->SetActive(i < transcendLevel);
        // Both lists are indexed alike, so this one must be at least as long.
        tweenAnimationObjectList[std::size_t(i)]->SetActive(i == animatedIndex);
    }
}
