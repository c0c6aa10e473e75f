/*
 * Shows the terms of service or the privacy policy in one canvas, with texts from a table file of
 * their own. RefreshInfo chooses the document and must be called for each showing, as it sets the
 * flags that ShowPage and the back button go by. The page buttons and RefreshInfo both end in
 * ShowPage, which looks up the text and scrolls to its start.
 */
#include "game/basics/screens/terms_canvas.h"

#include "data/read_rows.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/ui/widgets/scroll_view.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/option_manager.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

namespace {

// The file is read anew at each call and the rows are not kept. Without the file the table is
// empty, and an id that is not found gives an empty text.
std::string FindTermsString(const std::string& id) {
    const ContentEntry* entry = Content::catalog().FindFile("tables/StringTermsTable.csv");
    std::vector<std::string> problems;
    const Table<StringTermsTableData> table =
        entry ? ReadRows<StringTermsTableData>(Content::ReadablePathOf(*entry), problems)
              : std::vector<StringTermsTableData>();
    for (const std::string& problem : problems) Log::Error("{}", problem);
    const StringTermsTableData* row = table.Find(id);
    if (!row) return "";
    // Any language other than KOR gets the English text.
    return OptionManager::instance().language == "KOR" ? row->kor : row->eng;
}

}  // namespace

void TermsCanvas::Describe(Fields& fields) {
    using T = TermsCanvas;
    fields.Add<&T::homeButtonObject, &T::groupNameText, &T::contentText, &T::contentView, &T::pageGroupObject,
               &T::pageText, &T::OnClickLeftButton, &T::OnClickRightButton, &T::OnClickBackButton,
               &T::OnClickHomeButton>();
}

void TermsCanvas::RefreshInfo(bool terms, bool showHomeButton) {
    _showTerms = terms;
    _showHomeButton = showHomeButton;
    homeButtonObject->SetActive(showHomeButton);
    pageGroupObject->SetActive(terms);
    SetLocalizedText(groupNameText, GetString(terms ? "GameUI_TermsOfService" : "GameUI_PrivacyPolicy"));
    // Back to the first page, whatever page was open the last time.
    ShowPage(1);
}

void TermsCanvas::ShowPage(int page) {
    _page = page;
    pageText->text = std::to_string(page);
    // The page counts for the terms alone; the policy has one text for both numbers.
    const char* terms = page == 1 ? "GameUI_TermsOfServiceFullOne" : "GameUI_TermsOfServiceFullTwo";
    SetLocalizedText(contentText, FindTermsString(_showTerms ? terms : "GameUI_PrivacyPolicyFull"));
    contentView->ScrollToStart();
}

void TermsCanvas::OnClickLeftButton() {
    // There is no page before the first, so the click has an effect on page 2 alone.
    if (_page == 2) ShowPage(1);
}

void TermsCanvas::OnClickRightButton() {
    if (_page == 1) ShowPage(2);
}

void TermsCanvas::OnClickBackButton() {
    object().SetActive(false);
    // The flag stands for having come from the settings, so these are opened again. The home
    // button closes the canvas without this step.
    if (_showHomeButton) UIInstanceManager::instance().ShowCanvasAsync("SettingCanvas");
}

void TermsCanvas::OnClickHomeButton() {
    object().SetActive(false);
}
