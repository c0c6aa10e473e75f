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
    Ref<Text> weaknessText;  ///< what the next road takes from him
    Ref<Text> wayText;
    Ref<SceneObject> advisedObject;  ///< a golden frame

    /// How the next road weakens him; empty where it doesn't.
    static std::string WeaknessAhead(const std::string& actorId);
    /// Against whom he is good there. Nobody is praised for a road that weakens him.
    static void TellUse(Text& text, const std::string& actorId);
    void Show(const std::string& actorId, const std::string& way, bool isAdvised);
};
