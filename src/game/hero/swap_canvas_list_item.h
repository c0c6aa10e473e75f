#pragma once
#include <functional>
#include <string>
#include <vector>

#include "game/basics/widgets/selectable_list_item.h"

class Image;
class Text;
struct CharacterData;

/// The card of a character, wherever characters are listed.
class SwapCanvasListItem final : public SelectableListItem {
public:
    using ClickAction = std::function<void(const std::string& actorId)>;

    static void Describe(Fields& fields);

    Ref<Image> characterImage;
    Ref<Image> lineColorImage;
    Ref<SceneObject> powerLevelObject;
    Ref<Text> powerLevelText;
    std::vector<Ref<SceneObject>> transcendGroupList;  // one for each transcend level
    Ref<Text> nameText;
    Ref<Text> powerSourceText;
    Ref<Text> recommandedText;     // his name, and what is said of him
    Ref<SceneObject> blackObject;  // not owned
    Ref<Text> placeText;           // where he waits
    Ref<SceneObject> alarmRootTransform;
    // What it costs to bring him to the level of the best.
    Ref<SceneObject> behindObject;
    Ref<Text> behindText;

    std::string actorId;

    /// Power level 0 shows somebody who is not owned.
    void Initialize(const std::string& actorId, int powerLevel, int transcendLevel,
                    const std::vector<std::string>& suggestedActorIdList = {},
                    const std::vector<int>& listPenaltyPowerSource = {}, ClickAction clickCallback = {});
    /// As it is owned. Where no walk is ahead, nobody is called weaker on it.
    void Initialize(const CharacterData& characterData, ClickAction clickCallback = {});
    /// How far behind he is, where something can be done about it.
    void ShowWayToBest(const CharacterData& characterData);
    void ShowAlarm(bool show, bool usePlusAlarm = false);
    void OnClickButton();

private:
    void ShowGrade(int grade);
    void ShowSuggestion(int powerSource, const std::vector<std::string>& suggestedActorIdList,
                        const std::vector<int>& listPenaltyPowerSource);
    void ShowWhoFitsAhead();
    void ShowWord(const char* id, const Color& color);
    void HideWord();

    ClickAction _clickAction;
};
