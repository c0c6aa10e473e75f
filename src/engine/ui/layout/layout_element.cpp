#include "engine/ui/layout/layout_element.h"

#include "engine/core/fields.h"

void LayoutElement::Describe(Fields& fields) {
    fields("minWidth", &LayoutElement::minWidth)("minHeight", &LayoutElement::minHeight);
    fields("preferredWidth", &LayoutElement::preferredWidth)("preferredHeight", &LayoutElement::preferredHeight);
    fields("ignored", &LayoutElement::ignored);
}
