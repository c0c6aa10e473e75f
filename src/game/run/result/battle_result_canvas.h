#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/equip_data.h"
#include "game/basics/widgets/cached_item_have.h"
#include "game/run/result/advice.h"
#include "game/showcase/hero_score.h"

class EquipCanvasListItem;
class EquipListStatusInfo;
class Image;
class LevelGoal;
class Rect;
class ResultPrize;
class StageRoad;
class Text;
class ToolPair;
struct ActorTableData;
struct ChapterTableData;
struct EquipTableData;

/// What a run has brought, one thing after the other. It leads back to the lobby.
///
/// Its parts appear by movements of the template; at the end of each the next step is told (`OnEvent…`). The fight
/// stands still below it, so everything here runs in real time.
class BattleResultCanvas final : public SceneService<BattleResultCanvas> {
public:
    static void Describe(Fields& fields);
    /// Somebody new comes. Time goes on, and whoever has walked is done.
    static void MakeRoom();

    Ref<SceneObject> resultStagePrefab;
    Ref<Rect> page;
    Ref<Text> chapterRomanNumberText;
    Ref<Text> chapterNameText;
    Ref<SceneObject> chapterInfoButton;
    Ref<StageRoad> stageRoad;
    Ref<Text> stageValueText;
    Ref<Text> stageValueMaxText;
    Ref<Text> clearText;
    Ref<SceneObject> wonObject;       // in its place, when a road or the sea is won for the first time
    Ref<Text> storyText;              // what the next one will answer, or how it ends
    Ref<SceneObject> treasureObject;  // in the place of the lamps, when the sea is won
    Ref<Text> treasureText;
    Ref<Text> treasureToolsText;
    Ref<SceneObject> challengeFailTextObject;
    Ref<SceneObject> clearRewardObject;
    Ref<Text> clearRewardText;
    Ref<Image> clearRewardImage;
    Ref<SceneObject> growthObject;  // in its place: how much stronger whoever walks next is
    Ref<Text> growthText;
    Ref<Image> growthImage;
    Ref<Text> lostText;             // in the place of clearText
    Ref<SceneObject> adviceObject;  // what to do better, in the place of tools that were not found
    Ref<Text> adviceText;
    Ref<SceneObject> goldGroupObject;
    Ref<Text> goldValueText;
    Ref<LevelGoal> levelGoal;  // what the gold is for
    Ref<SceneObject> sealGroupObject;
    Ref<SceneObject> sealInfoButtonTransform;
    std::vector<Ref<SceneObject>> sealCountImageList;
    Ref<Text> sealWordsText;  ///< how many the chest has by now
    Ref<SceneObject> itemGroupObject;
    std::vector<Ref<SceneObject>> itemWordsObjectList;
    Ref<SceneObject> newToolObject;  ///< over the stage, as long as the best tool turns there
    Ref<Text> newToolText;
    Ref<Text> newToolUseText;  // how it fights
    Ref<Text> prizeText;       ///< and what he reads of it from then on
    Ref<Text> prizeUseText;
    Ref<ResultPrize> prize;  ///< in the place of that list, when a road is won for the first time
    Ref<ToolPair> toolPair;  ///< in the place of both, where he has won another one than he knows
    Ref<SceneObject> itemScrollViewObject;
    Ref<SceneObject> contentItemPrefab;
    Ref<SceneObject> contentRootRectTransform;
    Ref<EquipListStatusInfo> equipSmallStatusInfo;
    Ref<SceneObject> exitGroupObject;
    Ref<SceneObject> keepObject;  // beside it: the quieter way
    Ref<SceneObject> homeObject;  // before both, where they don't lead home
    Ref<SceneObject> leadObject;  // after a victory: what makes him stronger, or who may walk in his place
    Ref<Text> leadText;
    Ref<SceneObject> hurryObject;  // lies over the page until everything is there

    /// Whoever joins is tried out first, unless the player wants to do that later.
    bool wantsTrial() const { return _wantsTrial; }
    /// The golden button leads past the Landing, the house there.
    bool walksOn() const { return _walksOn; }

    /// Before the player's data know of it. Shows itself.
    void RefreshChapterInfo(const std::string& jsonItemGrantResults);

    // Steps of the template.
    void OnEventIncreaseStage();
    void OnEventIncreaseGold();
    void OnEventIncreaseSeal();

    void OnClickChapterInfoButton();
    void OnClickSealInfoButton();
    void OnClickExitButton();
    void OnClickKeepButton();
    void OnClickHomeButton();
    void OnClickLeadButton();
    void OnClickHurry();
    /// Shows the item for a moment.
    void OnClickListItem(const EquipDataPtr& equipData);

    void OnEnabled() override;
    void OnUpdate() override;

private:
    /// Through fog, while a chapter waits to be won in clear weather.
    bool IsBesideRoad() const;
    int CountLit() const;
    void MakeRoomForVictory();
    void ShowWon();
    void ShowLost(int postsLeft);
    void ShowClearReward();
    bool HasGold() const;
    void ArrangeGains();
    std::string TellGoalOfRoad() const;
    std::string TellOfRoad() const;
    std::string TellOfOpenWater() const;
    static std::string TellOwnLight();
    std::string TellAfterFog() const;
    const ChapterTableData* FindNextChapter() const;
    std::string NameNextChapter() const;
    /// How the place is now that its lamps burn.
    static std::string TellOfPeace();
    std::string TellWhatStays() const;
    void ShowAdvice();
    void OfferWalk();
    void ShowExit();
    EquipDataPtr FindToolToCarry() const;
    void OfferOtherTool();
    std::string TellCauseOfGrowth(int level, bool areToolsFelt) const;
    std::string TellGrowth(int level, bool areToolsFelt, const HeroGrowth& growth) const;
    void TellByGold() const;
    void TellGrowthOfAll();
    bool TakesAlong() const;
    void OfferNewcomer();
    void TakeOtherHero();
    void ShowWayOn();
    static bool IsSomebodySent();
    void ShowBeside(float width);
    void HideWays();
    void OfferAdviceAlone();
    void WalkOn();
    void LeaveWithTools();
    void Leave(Action firstStep);
    void CountUp(float seconds, int from, int to, std::function<void(int)> show);
    void ShowTreasure();
    void ShowGold(int before, int more);
    void ShowGoal(int found);

    static Routine BgmProcess(bool clear);
    static Routine GainProcess(Ref<BattleResultCanvas> self);
    static Routine SealProcess(Ref<BattleResultCanvas> self);
    static Routine ItemProcess(Ref<BattleResultCanvas> self);
    void MakeRoomForTools(bool isBesidePrize);
    void ShowPrize(const EquipDataPtr& found, const HeroGrowth& growth);
    void ShowAlone(const EquipTableData& tool, bool triesOn);
    static Routine NewToolProcess(Ref<BattleResultCanvas> self, const EquipTableData* prize, bool triesOn);
    void MakeRoomForPrize();
    bool HasPrize() const;
    void PreparePrize();
    static Routine PrizeProcess(Ref<BattleResultCanvas> self);

    CachedItemHave<EquipCanvasListItem> _container;
    bool _clear = false;
    int _sealsForChest = 0;
    bool _bringsLight = false;   ///< his own, to the sea
    bool _lightsSea = false;     ///< the last lamp of all burns for the first time
    bool _winsSeaAgain = false;  ///< and once more
    int _treasure = 0;           ///< gold of its last boss
    bool _isFurthest = false;
    Advice _advice;
    EquipDataPtr _carriedTool;  // from now on, if that is another one or has been in question
    EquipDataPtr _otherTool;    // that he would carry after a touch: the new one, unless he has taken that
    bool _tellsGrowthByGold = false;
    std::string _growthByGold;
    bool _walksOn = false;        // past the Landing
    bool _followsAdvice = false;  // by the golden button
    bool _wantsTrial = true;
    const ChapterTableData* _nextChapter = nullptr;  // whose road he has opened
    const ChapterTableData* _chest = nullptr;        // what its last boss has shut away
    const ActorTableData* _whoJoins = nullptr;       // at its beginning
    bool _currentChaosMode = false;
    float _bossLeft = 1;  // of his HP
    std::vector<EquipDataPtr> _listGrantItem;
    std::vector<const EquipTableData*> _newTools;  // the best one last
    float _smallStatusInfoShowRemainTime = 0;
};
