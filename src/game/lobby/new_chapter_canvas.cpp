#include "game/lobby/new_chapter_canvas.h"

#include "engine/ui/widgets/text.h"
#include "game/lobby/swap_canvas.h"
#include "game/shell/table_data_manager.h"
#include "game/shell/text/text_extension.h"
#include "game/shell/text/ui_string.h"

void NewChapterCanvas::Describe(Fields& fields) {
    fields.Add<&NewChapterCanvas::chapterRomanNumberText, &NewChapterCanvas::chapterNameText>();
}

void NewChapterCanvas::RefreshChapterInfo(int chapter) {
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    if (!row) return;
    SetLocalizedText(chapterRomanNumberText, SwapCanvas::GetChapterRomanNumberString(chapter));
    SetLocalizedText(chapterNameText, GetString(row->nameId));
}
