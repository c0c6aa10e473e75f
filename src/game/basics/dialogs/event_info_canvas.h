#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/basics/holds_player.h"

class Image;
class Text;

/// Says what has opened, and explains it on request.
class EventInfoCanvas final : public SceneInstance<EventInfoCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> subTitleText;
    Ref<Text> messageText;
    Ref<Image> backgroundImage;

    /// Texts as the player reads them. What lies behind is darkened as far as `backgroundImageAlpha` says.
    void ShowCanvas(bool show, const std::string& title, const std::string& message, const std::string& tooltip,
                    Action okAction, float backgroundImageAlpha);
    /// For the screen of something new when it is opened for the first time. False when it was announced before.
    /// "GameUI_Research" names the three texts.
    static bool ShowReserved(bool& reserved, const std::string& textId);

    void OnClickMoreButton();
    void OnClickExitButton();

private:
    std::string _tooltip;
    Action _okAction;
};

/// Takes all touches while something is presented. The first one sets it going, another one hurries it.
class EventInputLockCanvas final : public SceneInstance<EventInputLockCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> hintObject;  // until the touch has come

    static bool IsTouched();
    void OnClickBackgroundButton();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    HoldsPlayer _shown;
};
