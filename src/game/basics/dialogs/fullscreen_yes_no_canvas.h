#pragma once
#include <string>
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/routine.h"

class Animator;
class ButtonFace;
class Image;
class Text;

/// A question that takes the whole screen. Once the player agrees, it stays until its caller closes it.
class FullscreenYesNoCanvas final : public SceneService<FullscreenYesNoCanvas> {
public:
    static void Describe(Fields& fields);

    /// Has the states "Modal Dialog In" and "Modal Dialog Out"; the second one switches the object off.
    Ref<Animator> animator;
    Ref<Text> titleText;
    Ref<Text> messageText;
    Ref<Text> yesText;        ///< says what then happens
    Ref<ButtonFace> yesFace;  ///< golden, unless the one who asks makes it flat: nobody should be led out
    Ref<SceneObject> facesObject;
    std::vector<Ref<Image>> faceImageList;

    void ShowCanvas(bool show, const std::string& title = "", const std::string& message = "",
                    const std::string& yes = "", Action yesAction = {}, Action noAction = {});
    /// Above the question: the characters that it is about.
    void ShowFaces(const std::vector<std::string>& actorIdList);
    static bool IsShow();
    void OnClickYesButton();
    void OnClickNoButton();

private:
    Action _yesAction, _noAction;
};
