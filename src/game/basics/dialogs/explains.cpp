#include "game/basics/dialogs/explains.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

void Explains::Describe(Fields& fields) {
    fields.Add<&Explains::textId, &Explains::constantId, &Explains::OnClick>();
}

/// A page has room for a bubble; a sign in the scene only for a short line above it all.
void Explains::OnClick() {
    constexpr float kToRead = 3;
    const std::string text = GetString(textId, TableDataManager::instance().GetGlobalConstantInt(constantId));
    if (object().GetInParents<Canvas>()->isOverlay()) return ShowExplanation(text, Ref<SceneObject>(&object()));
    ToastCanvas::instance().ShowToast(text, kToRead);
}
