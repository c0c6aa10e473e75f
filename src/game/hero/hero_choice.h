#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Image;
class Text;

/// On a button that stands for a hero: who he is, and how far he has come.
class HeroChoice final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Image> portraitImage;
    Ref<Text> nameText;
    Ref<Text> levelText;
    Ref<Text> wayText;
    Ref<SceneObject> advisedObject;  ///< a golden frame

    /// Against whom he is good on the next road. Nobody is praised for one that weakens him.
    static std::string UseOf(const std::string& actorId);
    void Show(const std::string& actorId, const std::string& way, bool isAdvised);
};
