/*
 * Fills the grid with one button for each row of the language table, sorted by the order column.
 */
#include "game/basics/screens/select_language_canvas.h"

#include "engine/core/scene.h"
#include "game/basics/screens/select_language_button.h"
#include "game/basics/text/ui_string.h"

void SelectLanguageCanvas::Describe(Fields& fields) {
    fields.Add<&SelectLanguageCanvas::buttonObject, &SelectLanguageCanvas::gridRootTransform>();
}

void SelectLanguageCanvas::OnStart() {
    const auto& all = UIString::instance().languageTable().dataArray;
    // The table is const, so a copy is sorted. Rows with the same order keep their sequence from
    // the table.
    std::vector<LanguageTableData> languages(all.begin(), all.end());
    std::stable_sort(languages.begin(), languages.end(),
                     [](const LanguageTableData& a, const LanguageTableData& b) { return a.order < b.order; });
    for (const LanguageTableData& language : languages) {
        const Ref<SceneObject> button = Instantiate(buttonObject, gridRootTransform.Get());
        // Set before the button is switched on, since its OnStart looks the language up by this id
        // and throws if there is no such row.
        button->Need<SelectLanguageButton>().languageId = language.id;
        button->SetActive(true);
    }
}
