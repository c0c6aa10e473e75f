/*
 * Gives the image beside it the surface and the icon of one element, both picked by the same
 * index.
 */
#include "game/showcase/element_mark.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"
#include "game/basics/dialogs/common_canvas_group.h"

void ElementMark::Describe(Fields& fields) {
    fields.Add<&ElementMark::surfaceList>();
}

void ElementMark::Show(int powerSource) {
    Image& image = Need<Image>();
    // `at` throws for an element without an entry; a negative number becomes a huge index and
    // throws as well.
    image.surface = surfaceList.at(std::size_t(powerSource));
    image.sprite = CommonCanvasGroup::instance().powerSourceIconSpriteList.at(std::size_t(powerSource));
}
