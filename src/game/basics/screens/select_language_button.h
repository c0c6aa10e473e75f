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
    Ref<SceneObject> currentObject;  ///< marks the language in use

    void OnClickButton();

    void OnStart() override;

private:
    void ChangeLanguage();
};
