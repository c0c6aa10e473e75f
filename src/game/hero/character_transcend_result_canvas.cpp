/*
 * Plays the scene in which a hero reaches a new transcend level. Enabling the object hides its
 * parts; ShowTranscendResult then runs TranscendProcess, which plays the effect, fades, and brings
 * in banner, marks, message and exit one after the other. _processed is up from the routine's
 * first step to its last and shuts the back button for that time.
 */
#include "game/hero/character_transcend_result_canvas.h"

#include "engine/core/scene_object.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_page.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/transcend_marks.h"
#include "game/showcase/confirm_frame.h"

void CharacterTranscendResultCanvas::Describe(Fields& fields) {
    DetailShowCanvasBase::Describe(fields);
    using C = CharacterTranscendResultCanvas;
    fields.Add<&C::effectPrefab, &C::toastBackImageRectTransform, &C::imageGroupObject, &C::messageTextObject,
               &C::exitObject, &C::OnClickBackButton>();
}

void CharacterTranscendResultCanvas::OnEnabled() {
    HideAll();
    StackCanvas::Push(object());
}

// The flag is cleared here as well, so a showing that was cut short does not shut the back button
// the next time.
void CharacterTranscendResultCanvas::OnDisabled() {
    _processed = false;
    StackCanvas::Pop(object());
}

void CharacterTranscendResultCanvas::HideAll() {
    toastBackImageRectTransform->SetActive(false);
    imageGroupObject->object().SetActive(false);
    messageTextObject->SetActive(false);
    exitObject->SetActive(false);
}

void CharacterTranscendResultCanvas::ShowTranscendResult(int resultTranscendLevel) {
    Run(TranscendProcess(resultTranscendLevel));
}

Routine CharacterTranscendResultCanvas::TranscendProcess(int resultTranscendLevel) {
    FadeCanvas& fade = FadeCanvas::instance();
    _processed = true;
    co_await Seconds(0.15f);
    CenterOn();
    co_await Seconds(0.2f);
    PlayStageEffect(effectPrefab);
    co_await Seconds(3);
    fade.FadeOut(0.3f, 0.85f, false);
    co_await Seconds(0.3f);
    fade.FadeIn(2);
    co_await Seconds(1.5f);

    toastBackImageRectTransform->SetActive(true);
    co_await Seconds(0.4f);
    // For level 3 the first argument is 2 in both calls. The second is kNone at first and becomes
    // 2 after 0.3 seconds, so the newest mark gets a moment of its own.
    imageGroupObject->Show(resultTranscendLevel - 1, TranscendMarks::kNone);
    imageGroupObject->object().SetActive(true);
    co_await Seconds(0.3f);
    imageGroupObject->Show(resultTranscendLevel - 1, resultTranscendLevel - 1);
    CharacterListCanvas::instance().Cheer();
    co_await Seconds(0.5f);
    messageTextObject->SetActive(true);
    co_await Seconds(0.5f);
    exitObject->SetActive(true);

    // The pages behind catch up only now, when the whole picture stands.
    CharacterInfoCanvas::instance().RefreshOpenMenuSlot(resultTranscendLevel);
    CharacterInfoCanvas::instance().ReservePoints();
    CharacterListCanvas::instance().RefreshGrid(false);
    RefreshAfterGrowth();
    HurryButton::Hurry(false);
    _processed = false;
}

void CharacterTranscendResultCanvas::OnClickBackButton() {
    if (_processed) return;
    HideAll();
    Hide(0);
}
