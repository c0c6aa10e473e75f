#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/basics/widgets/cached_item_have.h"

class SortButton;
class SwapCanvasListItem;
class Text;
struct ChapterTableData;
struct MapTableData;
struct StageTableData;

/// The choice of another character, in the lobby and between stages: who would do well against what comes next, and who
/// is too strong to earn anything.
class SwapCanvas final : public SceneInstance<SwapCanvas> {
public:
    static void Describe(Fields& fields);

    // The two looks: the chapter, or the next boss.
    Ref<SceneObject> chapterRootObject;
    Ref<Text> chapterRomanNumberText;
    Ref<Text> chapterNameText;
    Ref<SceneObject> chapterInfoButton;
    Ref<SceneObject> swapRootObject;
    Ref<SceneObject> previewRootTransform;
    Ref<Text> bossNameText;
    Ref<SceneObject> bossInfoButton;
    // Below both.
    Ref<Text> suggestPowerLevelText;
    Ref<Text> stagePenaltyText;
    Ref<Text> selectResultText;
    Ref<SortButton> sortButton;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;

    /// "Chapter IV"
    static std::string GetChapterRomanNumberString(int chapter);
    /// Where fog comes and goes, it is told instead of the name.
    static std::string GetChapterNameString(const ChapterTableData& row);
    /// What the weather of that stage does; empty when there are several things to say.
    static std::string GetPenaltyString(const StageTableData& stageTableData);
    /// For whom the chapter is made.
    static std::string GetLevelString(const ChapterTableData& row);

    /// With that hero chosen.
    static void ShowFor(const std::string& actorId);

    void OnClickListItem(const std::string& actorId);
    void OnClickYesButton();
    void OnClickChapterInfoButton();
    void OnClickBossInfoButton();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ShowLayout(bool chapter);
    void ShowChapter();
    void ShowNodeWar();
    void ShowBoss();
    void ShowCommonInfo();
    std::string GetPenaltyText() const;

    void RefreshGrid(bool onEnable);
    void RefreshPenaltyPowerSource();
    std::string GetResultText(const std::string& actorId, bool suggested) const;
    std::string GetSuggestString(const MapTableData& bossMap) const;
    static Routine SwapCharacter(Ref<SwapCanvas> self, std::string actorId);

    CachedItemHave<SwapCanvasListItem> _container;
    std::vector<int> _listCachedPenaltyPowerSource;
    std::string _selectedActorId;
    Ref<SceneObject> _cachedPreviewObject;
};
