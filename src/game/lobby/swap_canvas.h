/*
 * Declares the screen on which another character is chosen. The widgets that it fills are public
 * references, while the current choice, the sort order and the list items are its private state.
 * The Refresh methods are split by what they fill, and ShowLayout takes one flag for the two
 * looks.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/shell/widgets/cached_item_have.h"

// Names are enough here, since the header holds these types by reference or pointer at most.
// Whoever uses their members has to include their own headers.
class PlayerActor;
class SortButton;
class SwapCanvasListItem;
class Text;
struct ChapterTableData;

/// The choice of another character, in the lobby and between stages: who would do well against what comes next, and who
/// is too strong to earn anything.
class SwapCanvas final : public SceneInstance<SwapCanvas> {
public:
    static void Describe(Fields& fields);

    // The two looks: the chapter, or the next boss.
    Ref<SceneObject> chapterBackgroundObject;
    Ref<SceneObject> swapBackgroundObject;
    Ref<SceneObject> chapterRootObject;
    Ref<SceneObject> swapRootObject;
    Ref<Text> chapterRomanNumberText;
    Ref<Text> chapterNameText;
    Ref<Text> suggestPowerLevelText;
    Ref<SceneObject> chapterInfoButton;
    Ref<SceneObject> previewRootTransform;
    Ref<Text> bossNameText;
    Ref<SceneObject> bossInfoButton;
    Ref<Text> stagePenaltyText;
    Ref<Text> selectResultText;
    Ref<SortButton> sortButton;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;

    /// "Chapter 4"
    static std::string GetChapterRomanNumberString(int chapter);

    // Characters are named by their actor id, as in _selectedActorId and SwapCharacter, not by
    // their place in the list, which changes with the sorting.
    void OnClickListItem(const std::string& actorId);
    void OnClickYesButton();
    void OnClickChapterInfoButton();
    void OnClickBossInfoButton();

    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void RefreshInfo();
    void ShowLayout(bool chapter);
    void RefreshChapterInfo();
    void RefreshNodeWarInfo();
    void RefreshBossInfo();
    void RefreshCommonInfo();
    void RefreshGrid(bool onEnable);
    void RefreshPenaltyPowerSource();
    void OnChangedSortType(int sortType);
    std::string GetResultText(const std::string& actorId, bool suggested) const;
    std::string GetSuggestString(const std::vector<std::string>& suggestedActorIdList) const;
    // Static and with its arguments by value: a routine goes on after its caller has returned, so
    // it keeps its own Ref and its own copy of the id. A reference to _selectedActorId could
    // change or end while it waits.
    static Routine SwapCharacter(Ref<SwapCanvas> self, std::string actorId);

    int _currentSortType = -1;  // before the first opening
    CachedItemHave<SwapCanvasListItem> _container;
    std::vector<Ref<SwapCanvasListItem>> _listSwapCanvasListItem;
    std::vector<int> _listCachedPenaltyPowerSource;
    std::string _selectedActorId;
    Ref<SceneObject> _cachedPreviewObject;
};
