/*
 * Declares a button that carries a language id and a label, with a click handler for choosing that
 * language.
 */
#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/ref.h"

class Fields;
class Text;

/// One language of the list.
class SelectLanguageButton final : public Component {
public:
    static void Describe(Fields& fields);

    std::string languageId;
    Ref<Text> buttonText;

    void OnClickButton();

    void OnStart() override;

private:
    void ChangeLanguage();
};
