#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/lobby/lobby_screen.h"
#include "game/shell/widgets/cached_item_have.h"
#include "game/shell/widgets/selectable_list_item.h"

class Text;
struct StageTableData;

/// A chapter of the list.
class ChapterCanvasListItem final : public SelectableListItem {
public:
    static void Describe(Fields& fields);

    Ref<Text> chapterText;
    Ref<Text> stageText;
    Ref<SceneObject> clearObject;
    Ref<SceneObject> blackObject;  // not reached yet

    int chapter = 0;

    void Initialize(int chapter);
    void OnClickButton();
    void OnClickStoryButton();
};

/// The chapters that the player has reached, and the first one that he has not. The lobby moves to the chosen one.
class ChapterCanvas final : public SceneInstance<ChapterCanvas, LobbyScreen> {
public:
    static void Describe(Fields& fields);

    Ref<Text> suggestPowerLevelText;
    Ref<Text> stagePenaltyText;
    Ref<Text> selectResultText;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;

    /// What the weather of that stage does; empty when there are several things to say.
    static std::string GetPenaltyString(const StageTableData& stageTableData);

    void OnClickListItem(int chapter);
    void OnClickYesButton();

    void OnEnabled() override;

private:
    void RefreshGrid();
    void RefreshInfo();
    static Routine ScrollToSelected(Ref<ChapterCanvas> self);

    CachedItemHave<ChapterCanvasListItem> _container;
    int _selectedChapter = 0;
};
