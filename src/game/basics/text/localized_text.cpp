/*
 * Both components hand the text widget of their own object to the shared helpers, which choose the
 * font.
 */
#include "game/basics/text/localized_text.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

void LocalizedText::Describe(Fields& fields) {
    fields.Add<&LocalizedText::uiStringKey>();
}

void LocalizedText::RefreshText() {
    // Without a key, text and font stay as they are.
    if (!uiStringKey.empty()) SetLocalizedText(Get<Text>(), GetString(uiStringKey));
}

void UnlocalizedText::OnCreated() {
    SetUnlocalizedFont(Get<Text>());
}
