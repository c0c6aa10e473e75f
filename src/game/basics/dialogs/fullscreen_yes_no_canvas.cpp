/*
 * Asks a question over the whole screen and runs one of two actions. "No" plays the way out and
 * drops both actions, while "yes" leaves the question and its actions in place for the caller to
 * close.
 */
#include "game/basics/dialogs/fullscreen_yes_no_canvas.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"

void FullscreenYesNoCanvas::Describe(Fields& fields) {
    using F = FullscreenYesNoCanvas;
    fields.Add<&F::animator, &F::titleText, &F::messageText, &F::yesText, &F::yesFace, &F::facesObject,
               &F::faceImageList, &F::OnClickYesButton, &F::OnClickNoButton>();
}

void FullscreenYesNoCanvas::ShowCanvas(bool show, const std::string& title, const std::string& message,
                                       const std::string& yes, Action yesAction, Action noAction) {
    object().SetActive(false);  // it may still be on its way out
    if (!show) return;
    object().SetActive(true);
    SetLocalizedText(titleText, title);
    SetLocalizedText(messageText, message);
    SetLocalizedText(yesText, yes);
    // What an earlier caller changed is undone here, so a flat button or faces must be set after
    // `ShowCanvas`.
    yesFace->flat = false;
    ShowFaces({});
    _yesAction = std::move(yesAction);
    _noAction = std::move(noAction);
}

void FullscreenYesNoCanvas::ShowFaces(const std::vector<std::string>& actorIdList) {
    facesObject->SetActive(!actorIdList.empty());
    for (std::size_t i = 0; i < faceImageList.size(); ++i) {
        // Slots without an id, or with one that the table does not know, are switched off. With
        // three slots and one known id only the first shows; ids beyond the last slot are ignored.
        const ActorTableData* row =
            i < actorIdList.size() ? TableDataManager::instance().FindActorTableData(actorIdList[i]) : nullptr;
        faceImageList[i]->object().SetActive(row);
        if (!row) continue;
        AddressableAssetLoadManager::GetAddressableSprite(
            row->portraitAddress,
            Bind([image = faceImageList[i]](const Asset<Sprite>& sprite) { image->sprite = sprite; }));
    }
}

bool FullscreenYesNoCanvas::IsShow() {
    return IsShown();
}

void FullscreenYesNoCanvas::OnClickYesButton() {
    if (const Action action = _yesAction) action();
}

void FullscreenYesNoCanvas::OnClickNoButton() {
    animator->PlayState("Modal Dialog Out");
    _yesAction = {};  // a quick finger answers only once
    // Emptied before it runs, so that an action which asks again keeps the new actions it has just
    // set.
    if (const Action action = std::exchange(_noAction, {})) action();
}
