#pragma once
#include <string>
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "engine/ui/draw/surface.h"
#include "game/basics/screens/lobby_screen.h"
#include "game/basics/widgets/cached_item_have.h"
#include "game/basics/widgets/selectable_list_item.h"

class Image;
class Slider;
class Text;
struct MapTableData;

/// A chapter of the list.
class ChapterCanvasListItem final : public SelectableListItem {
public:
    static void Describe(Fields& fields);

    Ref<Text> chapterText;
    Ref<Text> stageText;
    Ref<SceneObject> unknownMark;  // beside question marks: nobody knows who waits there
    Ref<SceneObject> clearObject;
    Ref<SceneObject> blackObject;  // not reached yet
    Ref<SceneObject> storyButton;
    Ref<Text> nameText;
    Ref<Text> bossText;  // who waits at its end, or how far one has come where that is somebody else each time
    Ref<Image> bossMark;
    Ref<Slider> litGauge;   // how much of that is lit
    Ref<Image> bossImage;   // his picture; only his shape before the chapter is reached
    Ref<Image> lightImage;  // behind him, in the light of the chapter
    Ref<Image> airImage;    // a breath of it on all of the card
    std::vector<Asset<Surface>> lightList;

    int chapter = 0;

    void Initialize(int chapter);
    void OnClickButton();
    void OnClickStoryButton();

private:
    void ShowBoss(const MapTableData* lastMap, bool known);
    void ShowRecord();
};

/// The chapters that the player has reached, and the first one that he has not. The lobby moves to the chosen one.
class ChapterCanvas final : public SceneInstance<ChapterCanvas, LobbyScreen> {
public:
    static void Describe(Fields& fields);

    Ref<Text> goalText;
    Ref<Image> whoWaitsImage;  // at the end, beside the goal
    Ref<Text> suggestPowerLevelText;
    Ref<Text> stagePenaltyText;
    Ref<Text> selectResultText;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;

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
