/*
 * Registers the fields by which a child tells the Box or Grid around it its size.
 */
#include "engine/ui/layout/layout_element.h"

#include "engine/core/fields.h"

void LayoutElement::Describe(Fields& fields) {
    fields.Add<&LayoutElement::minWidth, &LayoutElement::minHeight, &LayoutElement::preferredWidth,
               &LayoutElement::preferredHeight, &LayoutElement::fill, &LayoutElement::ignored>();
}
