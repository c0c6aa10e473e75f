#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/basics/holds_player.h"

class Rect;
class Text;

/// Says what has opened, and explains it on request. A note beside the rest of the screen, which stays in use.
class EventInfoCanvas final : public SceneInstance<EventInfoCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> subTitleText;
    Ref<Text> messageText;
    Ref<Rect> panel;

    /// Texts as the player reads them. `okAction` follows when the note is gone.
    void ShowCanvas(bool show, const std::string& title, const std::string& message, const std::string& tooltip,
                    Action okAction);
    /// For the screen of something new when it is opened for the first time. False when it was announced before.
    /// "GameUI_Research" names the texts; the name of it stands on the screen,
    /// and with `isLow` so does what the note would lie on higher up.
    static bool ShowReserved(bool& reserved, const std::string& textId, bool isLow = false);

    /// Nobody can have read it yet.
    static bool IsNew();

    void OnClickMoreButton();
    void OnClickExitButton();

    void OnUpdate() override;

private:
    std::string _tooltip;
    Action _okAction;
    double _shownAt = 0;
    bool _isTouched = false;
};

/// Takes all touches while something is presented. A touch sets it going at once, another one hurries it.
class EventInputLockCanvas final : public SceneInstance<EventInputLockCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> hintObject;  // until the touch has come

    static bool IsTouched();
    /// Without a touch.
    static void Begin();
    void OnClickBackgroundButton();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    HoldsPlayer _shown;
};
