#pragma once
#include <optional>
#include <string>

#include "engine/core/bounds.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/showcase/character_show_canvas_base.h"

class Button;
class HeroChoices;
class Rect;
class Text;
class TweenAnimation;

/// Introduces a character who has just joined, and asks who walks next. It leads to the lobby, or past it onto the
/// road.
class RecruitCanvas final : public SceneInstance<RecruitCanvas, CharacterShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<Text> characterNameText;
    Ref<Button> characterNameTextButton;
    Ref<SceneObject> characterNameButtonImage;  ///< says that there is more behind the name
    Ref<Text> storyText;                        ///< why he comes, in his own words
    Ref<Text> useText;                          ///< against whom he is good on the next road
    Ref<Text> acceptingNoteText;                ///< what there is to choose
    Ref<SceneObject> acceptingDescTransform;
    Ref<SceneObject> whoObject;  ///< asks for that instead
    Ref<SceneObject> effectPrefab;
    Ref<HeroChoices> choices;
    Ref<TweenAnimation> rise;  ///< of the sheet
    // He stands between them.
    Ref<Rect> titleRect, walletRect;

    /// It leads on, whatever happens: where it cannot be loaded, to the lobby.
    static void Introduce(const std::string& actorId);
    void ShowCanvas(const std::string& actorId);
    void OnLateUpdate() override;
    void OnClickDescButton();
    void OnClickDetailButton();
    void OnClickHomeButton();

private:
    void Present(PlayerActor& actor);
    void RefreshInfo();
    void WalkNextWith(const std::string& actorId, bool setsOut, bool buysLevels);

    std::optional<Bounds> _figure;
    bool _isPosed = false;
    std::string _actorId;
    std::string _lastActorId;  // who has come with the player so far
};
