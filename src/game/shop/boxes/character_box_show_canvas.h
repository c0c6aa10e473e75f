#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/showcase/character_show_canvas_base.h"

class ButtonFace;
class Text;
struct CharacterData;

/// Presents a character that has joined, or has come again, on the stage for characters.
class CharacterBoxShowCanvas final : public SceneInstance<CharacterBoxShowCanvas, CharacterShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<Text> characterNameText;
    Ref<Text> characterDescText;
    Ref<Text> levelText;  ///< of somebody new: where he stands among the others
    Ref<Text> confirmText;
    Ref<ButtonFace> confirmFace;
    Ref<SceneObject> riseObject;  ///< to a fight with somebody new; to the next Mastery, when he has come again
    Ref<Text> riseText;
    Ref<SceneObject> newObject;
    Ref<SceneObject> buttonsObject;
    Ref<SceneObject> effectPrefab;

    /// Who is not the last one to be shown doesn't lead the player away.
    void ShowCanvas(const std::string& actorId, Action okAction, bool isLast = true);
    /// Before the next screen is shown: the back key belongs to the latest.
    static void Close();
    void OnClickStoryButton();
    void OnClickConfirmButton();
    void OnClickRiseButton();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnClosed();
    /// What it is good for that he has come again.
    static std::string TellOfMastery(const CharacterData& hero);
    void TellLevel() const;
    void ShowActor(const Ref<PlayerActor>& actor);
    void HideActor();

    std::string _actorId;
    Action _okAction;
    Ref<SceneObject> _effectObject;
};
