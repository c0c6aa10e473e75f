/*
 * Measures the text and grows the Rect to it, width first, because the height depends on where
 * lines break at that width.
 */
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
        float wanted = std::ceil(text->Measure().x);
        // 350 in one line, `most` at 200 and a longest wrapped line of 183.4 give 184. `least`
        // comes after this and wins over `most`.
        if (most > 0 && wanted > most) wanted = text->wrap ? std::min(std::ceil(text->Measure(most).x), most) : most;
        size.x = std::max(wanted, least);
    }
    if (height) size.y = std::ceil(text->Measure(size.x).y);
    rect->Grow(size);
}
