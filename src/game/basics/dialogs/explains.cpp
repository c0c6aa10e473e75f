#include "game/basics/dialogs/explains.h"

#include "engine/core/fields.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

void Explains::Describe(Fields& fields) {
    fields.Add<&Explains::textId, &Explains::constantId, &Explains::OnClick>();
}

void Explains::OnClick() {
    constexpr float kToRead = 3;
    const int number = TableDataManager::instance().GetGlobalConstantInt(constantId);
    ToastCanvas::instance().ShowToast(GetString(textId, number), kToRead);
}
