/*
 * Shows one language as a button and, after the player has agreed, makes it the language of the
 * game. OnStart reads languageId, so it must be set before then. The change is stored in the
 * options and followed by a scene load, so nothing here updates texts that are already on screen.
 */
#include "game/basics/screens/select_language_button.h"

#include "engine/core/scene.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/dialogs/yes_no_canvas.h"
#include "game/basics/option_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

void SelectLanguageButton::Describe(Fields& fields) {
    fields.Add<&SelectLanguageButton::buttonText, &SelectLanguageButton::currentObject,
               &SelectLanguageButton::OnClickButton>();
}

void SelectLanguageButton::OnStart() {
    const bool isCurrent = languageId == OptionManager::instance().language;
    // The language in use cannot be chosen again; its button shows the marker instead.
    Need<Button>().interactable = !isCurrent;
    currentObject->SetActive(isCurrent);
    const LanguageTableData* row = UIString::instance().FindLanguageTableData(languageId);
    if (!row) throw Missing("there is no language " + languageId);
    if (row->useUnlocalized) SetUnlocalizedFont(buttonText);
    buttonText->text = row->languageName;  // letters that the font lacks come from one that has them
}

void SelectLanguageButton::OnClickButton() {
    YesNoCanvas::instance().ShowCanvas(true, GetString("SettingUI_Language"), GetString("GameUI_ChangeLanguageDesc"),
                                       GetString("SystemUI_Change"), Bind([this] { ChangeLanguage(); }));
}

void SelectLanguageButton::ChangeLanguage() {
    OptionManager& options = OptionManager::instance();
    options.language = languageId;
    // Saved before the load, so that the choice is stored by the time the scene starts anew.
    options.SaveLanguagePlayerPref();
    Scene::Load();
}
