#include "engine/ui/layout/fit_text.h"

#include <cmath>

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"

void FitText::Describe(Fields& fields) {
    fields.Add<&FitText::width, &FitText::height, &FitText::least, &FitText::most>();
}

void FitText::Arrange() {
    Text* text = Get<Text>();
    Rect* rect = Get<Rect>();
    if (!text || !rect) return;
    Vec2 size = rect->size();
    if (width) {
        const float wanted = std::ceil(text->Measure().x);
        size.x = std::max(most > 0 ? std::min(wanted, most) : wanted, least);
    }
    if (height) size.y = std::ceil(text->Measure(size.x).y);
    rect->Grow(size);
}
