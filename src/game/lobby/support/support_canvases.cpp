/*
 * Shows the letters between the player and those who run the game: a list, a page to read one and
 * a page to write one. The list fills its items from SupportData whenever it is enabled. A click
 * on an item hands its letter to the reading page, and both other pages lead back through
 * BackToList. One page is hidden as the next is shown, and pages opened with a callback fill or
 * hide things there.
 */
#include "game/lobby/support/support_canvases.h"

#include "engine/core/scene.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/input_field.h"
#include "engine/ui/widgets/text.h"
#include "game/account/connect_back_end.h"
#include "game/account/play_fab_api_manager.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

namespace {

// The type of a letter that was written to the player; other types are treated as his own.
constexpr int kAnswer = 1;

// A letter with a string id is looked up in the texts of the current language; one without shows
// its body as it was written.
std::string GetText(const MySupportData& data) {
    return data.sid.empty() ? data.body : GetString(data.sid);
}

void BackToList(SceneObject& screen) {
    screen.SetActive(false);
    UIInstanceManager::instance().ShowCanvasAsync("SupportListCanvas");
}

}  // namespace

// ---- The list

void SupportCanvasListItem::Describe(Fields& fields) {
    SelectableListItem::Describe(fields);
    fields.Add<&SupportCanvasListItem::titleText, &SupportCanvasListItem::OnClickButton>();
}

// Items come from a cache and may have shown another letter before, so markup, colours and place
// are set anew for both kinds.
void SupportCanvasListItem::Initialize(const MySupportData& data) {
    constexpr Color kLight{0.8f, 0.8f, 0.8f, 1};
    constexpr Vec2 kSide{14, 0};
    // A copy, so that a click can hand on the whole letter, although only its first line is shown.
    mySupportData = data;
    const std::string text = GetText(data);
    titleText->markup = data.type == kAnswer;
    // Cuts at the first line break: "Hello\r\nThanks" becomes "Hello". Without a break
    // find_first_of gives npos, and substr keeps the whole text.
    SetLocalizedText(titleText, text.substr(0, text.find_first_of("\r\n")));
    if (data.type == kAnswer)
        SetColors({0.145f, 0.528f, 0.792f, 0}, {0.224f, 0.582f, 0.896f, 1}, kLight);
    else
        SetColors({0.311f, 0.311f, 0.311f, 0}, {0.16f, 0.16f, 0.16f, 1}, kLight);
    // Answers stand 14 to the left, the player's own letters 14 to the right.
    contentRectTransform->SetAnchoredPosition(data.type == kAnswer ? -kSide : kSide);
}

void SupportCanvasListItem::OnClickButton() {
    SoundManager::instance().PlaySFX("GridOn");
    SupportListCanvas::instance().OnClickListItem(mySupportData);
}

void SupportListCanvas::Describe(Fields& fields) {
    using S = SupportListCanvas;
    fields.Add<&S::emptySupportObject, &S::contentItemPrefab, &S::contentRootRectTransform, &S::OnClickWriteButton,
               &S::OnClickBackButton, &S::OnClickHomeButton>();
}

void SupportListCanvas::OnEnabled() {
    DragThresholdController::instance().ApplyUIDragThreshold();
    RefreshGrid();
}

void SupportListCanvas::OnDisabled() {
    // Not while the scene ends, when the controller may already be gone.
    if (!Scene::ending()) DragThresholdController::instance().ResetUIDragThreshold();
}

void SupportListCanvas::RefreshGrid() {
    const std::vector<MySupportData>& letters = SupportData::instance().listMySupportData;
    // Comes first, so that items of an earlier, longer list do not stay visible below the new
    // ones.
    _container.HideAll();
    emptySupportObject->SetActive(letters.empty());
    for (const MySupportData& letter : letters)
        _container.GetCachedItem(contentItemPrefab, contentRootRectTransform)->Initialize(letter);
}

void SupportListCanvas::OnClickListItem(const MySupportData& data) {
    // The letter is captured by value, because the reference leads into an item that a refresh may
    // overwrite before the page is there. The list hides itself in the callback, so it stays
    // visible until the reading page can take its place.
    UIInstanceManager::instance().ShowCanvasAsync("SupportReadCanvas", Bind([this, data] {
                                                      object().SetActive(false);
                                                      SupportReadCanvas::instance().RefreshText(data);
                                                  }));
}

void SupportListCanvas::OnClickWriteButton() {
    UIInstanceManager::instance().ShowCanvasAsync("SupportWriteCanvas", Bind([this] { object().SetActive(false); }));
}

void SupportListCanvas::OnClickBackButton() {
    object().SetActive(false);
    UIInstanceManager::instance().ShowCanvasAsync("SettingCanvas");
}

// ---- Reading

void SupportReadCanvas::Describe(Fields& fields) {
    using S = SupportReadCanvas;
    fields.Add<&S::bodyText, &S::OnClickBackButton, &S::OnClickHomeButton>();
}

void SupportReadCanvas::RefreshText(const MySupportData& data) {
    // Only answers are read as markup. What the player typed himself is not, just as in the list.
    bodyText->markup = data.type == kAnswer;
    SetLocalizedText(bodyText, GetText(data));
}

void SupportReadCanvas::OnClickBackButton() {
    BackToList(object());
}

// ---- Writing

void SupportWriteCanvas::Describe(Fields& fields) {
    using S = SupportWriteCanvas;
    fields.Add<&S::bodyInputField, &S::roomText, &S::ShowRoom, &S::OnClickSendButton, &S::OnClickBackButton,
               &S::OnClickHomeButton>();
}

/// Else a long letter stops in the middle of a word, and nobody knows why.
void SupportWriteCanvas::ShowRoom() {
    constexpr int kSoonFull = 100;
    const int letters = bodyInputField->letters(), limit = bodyInputField->limit;
    // With a limit of 1000 the count appears from 900 letters on. It is set anew each time, so it
    // goes away again when he deletes some.
    roomText->object().SetActive(limit - letters <= kSoonFull);
    // At the limit the text changes from the room that is left to the word that the page is full.
    SetLocalizedText(roomText, GetString(letters < limit ? "SupportUI_Room" : "SupportUI_Full", letters, limit));
}

void SupportWriteCanvas::OnClickSendButton() {
    // Read before the question is asked, so what is sent is what stood there when he clicked. An
    // empty page asks nothing.
    const std::string body = bodyInputField->text();
    if (body.empty()) return;
    // Changes the words of the question and of its button, nothing else: the letter is handed over
    // in both cases.
    const bool isRead = IsBackEndHosted();
    AskYesNo("SupportUI_Title", isRead ? "GameUI_SupportSendConfirm" : "SupportUI_NobodyReads",
             isRead ? "SupportUI_Send" : "SupportUI_Keep", Bind([this, body] {
                 // The field is emptied in the callback of the request. Until that comes, his
                 // words stay on the page and are not lost.
                 PlayFabApiManager::instance().ReqeustWriteInquiry(body, Bind([this] {
                                                                       bodyInputField->SetText("");
                                                                       BackToList(object());
                                                                   }));
             }));
}

void SupportWriteCanvas::OnClickBackButton() {
    BackToList(object());
}
