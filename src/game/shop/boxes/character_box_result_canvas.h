#pragma once
#include <deque>
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/lobby_drop_info.h"
#include "game/basics/widgets/cached_item_have.h"

class ButtonFace;
class LevelGoal;
class PriceButton;
class SwapCanvasListItem;
class Text;

/// A character of that screen, and what it got.
class CharacterBoxResultListItem final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SwapCanvasListItem> characterListItem;
    Ref<Text> commentText;
    Ref<Text> ppText;

    /// Answers whether the character can be raised now.
    bool Initialize(const std::string& actorId, const std::string& words, int pp);
};

/// Everything that boxes with characters have brought, one character after the other; a tap shows all at once.
class CharacterBoxResultCanvas final : public SceneInstance<CharacterBoxResultCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> goldDiaRootRectTransform;
    Ref<Text> goldValueText;
    Ref<SceneObject> diaGroupRectTransform;
    Ref<Text> diaValueText;
    Ref<LevelGoal> levelGoal;  // what the gold is for
    Ref<Text> heroGoalText;    // and the Pearls
    Ref<Text> gainCharacterText;
    Ref<SceneObject> balancePpRootObject;
    Ref<Text> balancePpValueText;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;
    Ref<SceneObject> levelUpPossibleTextObject;
    Ref<SceneObject> showAllObject;  ///< takes every touch while characters are still to come
    Ref<SceneObject> exitObject;
    Ref<ButtonFace> doneFace;
    Ref<PriceButton> levelButton;  ///< for a leader who can be raised now
    Ref<Text> levelText;           ///< whose: the box may have been for others

    /// Of the draws of the lobby, which it empties.
    void RefreshInfo(const LobbyDropInfo& reward);
    void OnClickShowAll();
    void OnClickExitButton();
    /// He has it, and stands on the Landing again.
    void OnClickLevelButton();
    void ShowLeader();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OfferLevel();
    void TellGoals();
    bool AddItem(const std::string& actorId, const std::string& words, int pp);

    void HoldBackItems();
    static Routine ItemProcess(Ref<CharacterBoxResultCanvas> self);

    CachedItemHave<CharacterBoxResultListItem> _container;
    std::deque<Ref<SceneObject>> _itemsToCome;
};
