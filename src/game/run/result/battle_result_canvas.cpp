/*
 * Fills the page at the end of a walk and plays it step by step. RefreshChapterInfo reads the
 * stage, the drops and the granted tools into the page's own fields, and almost everything later
 * works from these. The OnEvent methods then let lamps, gold and seals count up, while GainProcess
 * brings the cards, the tools or the prize in turn and ShowExit settles which buttons appear.
 * While hurryObject is active the page still plays; once it is off, pauses and counts end at once.
 * Game time stands still under the page, so its waits run on unscaled time.
 */
#include "game/run/result/battle_result_canvas.h"

#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/tween.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/newest_road.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/grade_colors.h"
#include "game/drops/worn_tools.h"
#include "game/equip/equip_canvas_list_item.h"
#include "game/equip/equip_list_status_info.h"
#include "game/equip/equip_order.h"
#include "game/equip/leader_score.h"
#include "game/equip/new_tools.h"
#include "game/equip/spare_use.h"
#include "game/equip/tool_choice.h"
#include "game/hero/level_goal.h"
#include "game/hero/power_level_cost.h"
#include "game/run/chaos/challenge.h"
#include "game/run/gate_pillar.h"
#include "game/run/result/harvest.h"
#include "game/run/result/result_prize.h"
#include "game/run/result/result_stage.h"
#include "game/run/result/stage_road.h"
#include "game/run/result/tool_pair.h"
#include "game/run/result/unread_victory.h"
#include "game/run/run_outcome.h"
#include "game/run/swap_canvas.h"
#include "game/run/way_on.h"

namespace {

constexpr float kCountTime = 0.3f;
constexpr float kPourTime = 0.6f;  // what he has won is heard to the last coin
// The longest pause between two things of a kind; StepOf shortens it as soon as there are more
// than three.
constexpr float kStepTime = 0.12f;
constexpr float kRowTime = 0.36f;  // for all things of a kind, however many they are
constexpr float kStatusInfoTime = 2;
constexpr int kWorthNaming = 6;  // less would belittle what he has found
constexpr int kGreat = 30;       // as much as a level
constexpr std::size_t kMostMoments = 3;
// The height the page gives up when there is neither gold nor seals nor a prize to show.
constexpr float kRowOfGains = 128;

/// Each gain is heard as it appears.
void Clink() {
    SoundManager::instance().PlaySFX("DropGainObject");
}

/// Whoever has touched the page wants to see all of it.
auto Pause(const Ref<BattleResultCanvas>& self, float seconds) {
    // The end is fixed when the pause is asked for, so a negative time, as GainProcess may pass,
    // means no wait at all. It also ends when the page is gone.
    return Until([self, end = Time::unscaledNow() + seconds] {
        return !self || !self->hurryObject->activeSelf() || Time::unscaledNow() >= end;
    });
}

/// For such a tool he has gone far, and it may have been promised to him.
bool JoinsIn(const EquipDataPtr& tool) {
    return !tool->cachedEquipTableData()->joinsInWith.empty();
}

/// From one of so many things to the next.
float StepOf(int count) {
    // Up to three things get 0.12 s each; nine get 0.36 / 9 = 0.04 s, so the whole row never takes
    // longer than 0.36 s. The inner max keeps a count of zero from dividing by zero.
    return std::min(kStepTime, kRowTime / float(std::max(count, 1)));
}

}  // namespace

void BattleResultCanvas::Describe(Fields& fields) {
    using B = BattleResultCanvas;
    fields.Add<&B::resultStagePrefab, &B::page, &B::chapterRomanNumberText, &B::chapterNameText, &B::chapterInfoButton,
               &B::stageRoad, &B::stageValueText, &B::stageValueMaxText, &B::clearText, &B::wonObject, &B::storyText,
               &B::challengeFailTextObject, &B::clearRewardObject, &B::clearRewardText, &B::clearRewardImage,
               &B::growthObject, &B::growthText, &B::growthImage, &B::lostText, &B::adviceObject, &B::adviceText,
               &B::levelGoal, &B::goldGroupObject, &B::goldValueText, &B::sealGroupObject, &B::sealInfoButtonTransform,
               &B::sealCountImageList, &B::sealWordsText, &B::itemGroupObject, &B::itemWordsObjectList,
               &B::newToolObject, &B::newToolText, &B::newToolUseText, &B::prizeText, &B::prizeUseText, &B::prize,
               &B::toolPair, &B::itemScrollViewObject, &B::contentItemPrefab, &B::contentRootRectTransform,
               &B::equipSmallStatusInfo, &B::exitGroupObject, &B::keepObject, &B::homeObject, &B::leadObject,
               &B::leadText, &B::hurryObject, &B::OnEventIncreaseStage, &B::OnEventIncreaseGold,
               &B::OnEventIncreaseSeal, &B::OnClickExitButton, &B::OnClickKeepButton, &B::OnClickHomeButton,
               &B::OnClickLeadButton, &B::OnClickChapterInfoButton, &B::OnClickSealInfoButton, &B::treasureObject,
               &B::treasureText, &B::treasureToolsText, &B::OnClickHurry>();
}

// Takes the page and its stage away, hides the walker and lets time run again, which OnEnabled had
// stopped. It can be called without a page, as Exists() is asked before instance().
void BattleResultCanvas::MakeRoom() {
    ResultStage::Leave();  // its camera would hide the one who comes
    if (Exists()) instance().object().SetActive(false);
    UIInstanceManager::instance().ShowGauges(true);
    BattleInstanceManager::instance().playerActor->object().SetActive(false);
    Time::SetScale(1);
}

// ---- Opening

/// What stands alone is in the middle. After a victory gold takes the whole row, as it says what it is good for.
void BattleResultCanvas::ArrangeGains() {
    constexpr float kWholeRow = 672;
    const bool hasGold = HasGold(), hasSeals = _sealsForChest > 0;
    // With both cards the row is full as laid out, with none there is nothing to move.
    if (hasGold == hasSeals) return;
    Rect& card = (hasGold ? goldGroupObject : sealGroupObject)->Need<Rect>();
    _tellsGrowthByGold = hasGold && _clear;
    if (_tellsGrowthByGold) card.SetWidth(kWholeRow);
    card.SetAnchors({0.5f, 1}, {0.5f, 1});
    // The position is that of the pivot, so the middle has to be worked out: a card 672 wide with
    // its pivot at the left edge goes to -336 and reaches to +336. The width must therefore be set
    // before this line.
    card.SetAnchoredPosition({(card.pivot().x - 0.5f) * card.width(), card.anchoredPosition().y});
}

// A chest counts even if nothing has dropped, because its gold is added to the same card when it
// opens. The answer holds only once RefreshChapterInfo has set _chest.
bool BattleResultCanvas::HasGold() const {
    return DropManager::instance().GetStackedDropGold() > 0 || _chest;
}

// The order matters: _clear, _nextChapter, _chest and the list of tools are settled first, as
// ShowWon, HasGold and HasPrize all build on them.
void BattleResultCanvas::RefreshChapterInfo(const std::string& jsonItemGrantResults) {
    const StageManager& stage = StageManager::instance();
    const PlayerData& playerData = PlayerData::instance();
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    const int maxStage = stage.GetCurrentMaxStage();
    // Reaching the last stage is not enough, he must also be alive on it; whoever leaves earlier
    // has not won.
    _clear = !player.actorStatus->IsDie() && stage.playStage == maxStage;
    _currentChaosMode = playerData.currentChaosMode();
    _bossLeft = BossMonsterGaugeCanvas::GetHpRatio();  // the stage behind the page hides the gauge
    _listGrantItem = TimeSpaceData::DeserializeItemGrantResult(jsonItemGrantResults);
    // PreparePrize takes the front of this list as the tool of the prize, so the sorting also
    // decides what is presented.
    SortEquip(_listGrantItem, eEquipOrder::MostValuable);
    // Cut first, then turned round: of A, B, C, D the first three stay and are shown as C, B, A,
    // so the first one comes last. Turned round before the cut, A would be lost.
    _newTools = NewTools::Meet(_listGrantItem);
    if (_newTools.size() > kMostMoments) _newTools.resize(kMostMoments);
    std::ranges::reverse(_newTools);

    stageRoad->Initialize(stage.playChapter, maxStage, _currentChaosMode);
    stageValueMaxText->text = "/ " + std::to_string(maxStage);
    _nextChapter = FindNextChapter();  // in a moment it will be his
    const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(stage.playChapter);
    // The row of the road itself stands for the chest: its gold and pearls are read from it later,
    // and null means that there is none.
    _chest = _nextChapter && road->chestDiamond > 0 ? road : nullptr;
    SetLocalizedText(chapterRomanNumberText, SwapCanvas::GetChapterRomanNumberString(stage.playChapter));
    const bool isCounted = stage.playChapter > 0;  // the first road comes before all chapters
    chapterRomanNumberText->object().SetActive(isCounted && !IsBesideRoad());
    chapterInfoButton->SetActive(isCounted);
    SetLocalizedText(chapterNameText, road ? SwapCanvas::GetChapterNameString(*road) : "");
    // The stage he fell on is not done: a fall on stage 19 counts as 18, unless the recorded
    // highest clear stage is higher. Somebody so near is spared the words about the failed
    // challenge.
    const bool isNear = IsNearlyWon(stage.playChapter, std::max(stage.playStage - 1, playerData.highestClearStage));
    challengeFailTextObject->SetActive(!_clear && !isNear && playerData.currentChallengeMode() &&
                                       EventManager::instance().IsCompleteServerEvent(EventManager::chaos));

    // Nobody needs them before he knows the chest, nor more than it takes today.
    _sealsForChest = playerData.originOpenCount > 0
                         ? std::min(DropManager::instance().GetStackedDropSeal(), RunOutcome::SealsMissing())
                         : 0;
    const int sealsNeeded = TableDataManager::instance().GetGlobalConstantInt("SealMaxCount");
    // If 20 are needed and 8 are missing, he has 12; a walk with 5 makes 17 of 20. A walk with 30
    // is cut to the 8 that are missing, which makes 20, and the words tell of the chest instead.
    const int seals = sealsNeeded - RunOutcome::SealsMissing() + _sealsForChest;
    SetLocalizedText(sealWordsText, seals < sealsNeeded ? GetString("GameUI_ResultSeals", seals, sealsNeeded)
                                                        : GetString("GameUI_ResultChestOpens"));
    LevelUpIndicatorCanvas::Show(false, 0, 0, 0);  // his last shots may have won him a level
    object().SetActive(true);
    const int lit = CountLit();
    const bool isOpenWater = !ContentsManager::HasClearRoad(stage.playChapter);
    // Asked before OpenWater::Remember below takes in this walk, so that the light is judged by
    // what was known before it.
    _bringsLight = isOpenWater && OpenWater::BringsLight(lit, player.actorId);
    // The first victory lights the sea, each later one wins it again; the two are never true
    // together.
    _lightsSea = isOpenWater && _clear && OpenWater::Wins() == 0;
    _winsSeaAgain = isOpenWater && _clear && OpenWater::Wins() > 0;
    // Stays zero except after a victory on Open Water, and zero switches off all that the page
    // does about a treasure.
    _treasure = isOpenWater && _clear ? int(DropManager::instance().treasure.gold) : 0;
    ResultStage::Show(resultStagePrefab, player.actorId, _clear);
    // The stages still ahead include the one he fell on: of 20, with a fall on stage 18, these are
    // 20 - 18 + 1 = 3.
    _clear ? ShowWon() : ShowLost(maxStage - stage.playStage + 1);
    if (isOpenWater) {
        if (stage.bossStage())
            OpenWater::RememberBoss(player.actorId, stage.playStage,
                                    stage.currentMonstrStandardHp() / stage.FoesLast());
        OpenWater::Remember(lit, player.actorId);
        const float attack = player.actorStatus->GetCachedValue(eActorStatus::Attack);
        OpenWater::RememberAttack(player.actorId, attack);
        OpenWater::RememberStrength(attack, player.actorStatus->GetCachedValue(eActorStatus::MaxHp));
    }
    // Must come after ShowWon, whose words for a sea won again it replaces.
    if (_winsSeaAgain && _bringsLight) SetLocalizedText(storyText, TellOwnLight());
    ShowClearReward();
    // Only now, as the words about the seals above still count them. With zero, ArrangeGains and
    // GainProcess leave the seal card out, and the prize has the page to itself.
    if (HasPrize()) _sealsForChest = 0;
    if (!HasGold() && _sealsForChest == 0 && !HasPrize())  // no line counts to zero
        page->SetHeight(page->height() - kRowOfGains);
    if (_clear) MakeRoomForVictory();
    Run(BgmProcess(_clear));
}

/// Where a prize or a treasure waits, what is known already steps back. That all lamps burn one sees without numbers.
void BattleResultCanvas::MakeRoomForVictory() {
    if (!HasPrize() && _treasure == 0) return;
    for (const Ref<SceneObject>& known :
         {Ref(*stageValueText->object().parent()), Ref(chapterRomanNumberText->object()), chapterInfoButton})
        known->SetActive(false);
    if (HasPrize()) MakeRoomForPrize();
    if (_treasure == 0) return;
    stageRoad->object().SetActive(false);
    treasureObject->SetActive(true);
    // There are three texts, for none, for one and for more: five tools take the text ending in 2,
    // with 5 as the number in it.
    const int tools = DropManager::instance().treasure.tools;
    SetLocalizedText(treasureToolsText, GetString("GameUI_Treasure_" + std::to_string(std::min(tools, 2)), tools));
}

/// Nobody waits for that: it is there before the sum.
void BattleResultCanvas::ShowWon() {
    // Just one of the two headings is shown: the story where something new lies ahead or the sea
    // is won, else the plain words.
    const bool leadsOn = _nextChapter || _lightsSea || _winsSeaAgain;
    wonObject->SetActive(leadsOn);
    clearText->object().SetActive(!leadsOn);
    if (_winsSeaAgain)  // else the same sea seems to lie ahead
        SetLocalizedText(storyText, GetString("GameUI_OpenWaterTurns"));
    else if (_lightsSea)
        SetLocalizedText(storyText, GetString("GameUI_OpenWaterSleeps"));
    else if (_nextChapter)
        SetLocalizedText(storyText, GetString("ChapterAsks_" + std::to_string(_nextChapter->chapter - 1)));
    else if (IsBesideRoad())
        SetLocalizedText(clearText, GetString("GameUI_ResultFogClear"));
}

/// The button says where to. Who has fallen wants to show them, also through the fog.
void BattleResultCanvas::OfferWalk() {
    _advice.button = IsBesideRoad() ? "GameUI_ToChapter" : _clear ? "GameUI_WalkAgain" : "SystemUI_TryAgain";
    // Only a road won in the usual way goes through the GatePillar; a fall, and any walk beside
    // the road, starts over with TryAgain.
    const Action setOut = _clear && !IsBesideRoad() ? &GatePillar::SetOut : &TryAgain;
    // Nothing starts here. Leave hands this action to the next scene as its first step, so it is
    // carried out only after this page is left.
    _advice.lead = [setOut] { SceneNews::passing(setOut); };
}

/// Nobody has to wait for the last coin.
void BattleResultCanvas::ShowExit() {
    // Without a prize this is called as soon as the lamps are lit; with one, PrizeProcess calls it
    // when the presentation is over. It must run after the tools are chosen, as _carriedTool
    // decides about the button.
    exitGroupObject->SetActive(true);
    const bool isKept = EventManager::instance().KeepsPlayerInLobby();
    ShowWayOn();
    if (isKept || _walksOn || _whoJoins || _carriedTool || EventManager::instance().HasCompany())
        _advice.button = nullptr;  // by then another one may lead
    clearRewardObject->SetActive(!clearRewardText->text.empty());
    // Walking again is the last resort: it is offered only if no advice, tool, new road or other
    // way on has a claim, and not on the road with number 0.
    if (!isKept && !_walksOn && !_advice.button && !_carriedTool && !_nextChapter &&
        StageManager::instance().playChapter > 0)
        OfferWalk();
    leadObject->SetActive(_advice.button);
    if (_advice.button)
        SetLocalizedText(leadText, GetString(_advice.button, GetChapterNumber(StageManager::instance().playChapter)));
    if (_advice.button && !_clear) OfferAdviceAlone();
    TakesAlong() ? OfferNewcomer() : TellGrowthOfAll();
}

// From here on the fight stands still, which is why the routines of this page wait in real seconds
// and its tweens are unscaled. MakeRoom sets the time going again.
void BattleResultCanvas::OnEnabled() {
    Time::SetScale(0);
    DragThresholdController::instance().ApplyUIDragThreshold();
}

// Waits in real time, as game time is stopped. The closing music begins 15.8 s after a victory and
// 13.8 s after a defeat.
Routine BattleResultCanvas::BgmProcess(bool clear) {
    co_await RealSeconds(0.8f);
    SoundManager::instance().PlaySFX(clear ? "BattleWin" : "BattleEnd");
    co_await RealSeconds(clear ? 15 : 13);
    SoundManager::instance().PlayBgm("BGM_BattleEnd", 3);
}

// ---- One thing after the other

void BattleResultCanvas::CountUp(float seconds, int from, int to, std::function<void(int)> show) {
    // Once hurried, the sum is there at once. Otherwise show is called again and again with values
    // cut down to whole numbers, so it must bear repeated ones and a first one equal to from. The
    // tween belongs to the page, so that Tween::CompleteAllOf(this) can finish it.
    if (!hurryObject->activeSelf()) return show(to);
    Tween::To<float>(this, float(from), float(to), seconds, [=](float value) { show(int(value)); }).Unscaled();
}

// The turning point between the still page and the gains. The tools are chosen before
// ArrangeGains, because that choice may take the seals away, and before ShowExit, because it
// decides about the buttons.
void BattleResultCanvas::OnEventIncreaseStage() {
    const int reached = CountLit();
    if (reached > 0) SoundManager::instance().PlaySFX("LampRoad");
    CountUp(kCountTime, 0, reached, [this](int lit) {
        stageValueText->text = std::to_string(lit);
        stageRoad->ShowReached(lit);
    });
    if (_treasure > 0) ShowTreasure();
    if (_clear) ResultStage::Cheer();
    ShowGoal(DropManager::instance().GetStackedDropGold());
    _carriedTool = FindToolToCarry();
    const EquipTableData* worn = WornTools::FindCarried();
    // If what he carries is not the tool just found, the one he wears now is looked up, so that
    // both can be set against each other.
    if (_carriedTool && worn && worn != _carriedTool->cachedEquipTableData() && !_whoJoins)
        _otherTool = TimeSpaceData::instance().GetEquippedDataByType(worn->equipType);
    if (_otherTool) {
        // Before the swap _carriedTool is the found one and _otherTool the worn one; afterwards it
        // is the other way round. So he keeps his own, and the found one is what ItemProcess shows
        // and OfferOtherTool follows up.
        std::swap(_carriedTool, _otherTool);  // nothing changes unasked
        _sealsForChest = 0;                   // one thing at a time: they wait at the chest
    }
    ArrangeGains();
    ShowAdvice();
    // With a prize the way out appears only after it, from PrizeProcess.
    if (!HasPrize()) ShowExit();
    Run(GainProcess(this));
}

// Takes the page as a Ref by value, so that the routine holds its own handle across every wait.
Routine BattleResultCanvas::GainProcess(Ref<BattleResultCanvas> self) {
    // Gold pours while the cards come in, so the end is fixed beforehand, 0.72 s from now. If
    // cards and tools took 0.5 s, the last pause lasts 0.22 s; if they took longer, there is none.
    const double end = Time::unscaledNow() + kStepTime + kPourTime;
    const float step = self->HasPrize() ? 0 : kStepTime;  // nobody waits for that
    self->goldGroupObject->SetActive(self->HasGold());
    if (self->HasGold()) co_await Pause(self, step);
    self->sealGroupObject->SetActive(self->_sealsForChest > 0);
    if (self->_sealsForChest > 0) co_await Pause(self, step);
    Routine things = self->HasPrize() ? PrizeProcess(self) : ItemProcess(self);
    co_await things;
    co_await Pause(self, float(end - Time::unscaledNow()));
    // From now on CountUp shows its last value at once and Pause no longer waits.
    self->hurryObject->SetActive(false);
}

void BattleResultCanvas::OnEventIncreaseGold() {
    // A treasure has its own line and is not counted twice: of 1200 in all with a treasure of 500,
    // the card runs up to 700. ShowGold adds the 500 again for the goal.
    ShowGold(0, DropManager::instance().GetStackedDropGold() - _treasure);
    goldValueText->object().Need<TweenAnimation>().Restart();
}

/// With so much of what he has found.
void BattleResultCanvas::ShowGoal(int found) {
    if (!_growthByGold.empty()) return TellByGold();
    if (StageManager::instance().playChapter == 0) return;
    // The purse already holds what this walk and the chest have brought, so both are taken off:
    // 5000 - 1200 - 300 leaves 3500. As the gold runs up, the goal climbs to 4700, and to 5000
    // when the chest is opened.
    const int purse = CurrencyData::instance().gold - DropManager::instance().GetStackedDropGold() -
                      (_chest ? _chest->chestGold : 0);  // before the walk
    const std::string& walker = BattleInstanceManager::instance().playerActor->actorId;
    levelGoal->Show(walker, purse + found);
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(walker);
    const LevelsInReach levels =
        hero && WayOn::IsOpen() ? LevelsInReach::BeforeWalk(*hero, purse + found) : LevelsInReach();
    // Replaces the words that levelGoal->Show has just set, so it has to follow that call. Without
    // a price those words stay.
    if (levels.price > 0)  // as the way on names it
        SetLocalizedText(levelGoal->wordsText, GetString("HeroUI_LevelReady", levels.last));
}

void BattleResultCanvas::ShowTreasure() {
    CountUp(kPourTime, 0, _treasure,
            [this](int gold) { treasureText->text = FormatText("+{0:N0}", {FormatValue(gold)}); });
}

/// It pours onto the stage and runs up on the page. What a chest adds comes on top.
void BattleResultCanvas::ShowGold(int before, int more) {
    Tween::CompleteAllOf(this);  // whoever opens the chest at once would see the first sum last
    Harvest::instance().DropGold(more);
    CountUp(_clear ? kPourTime : kCountTime, before, before + more, [this](int gold) {
        // The count begins at zero, and the card must not read +0. The goal needs no call for it
        // either, as OnEventIncreaseStage has already shown it.
        if (gold == 0) return;
        goldValueText->text = FormatText("+{0:N0}", {FormatValue(gold)});
        ShowGoal(gold + _treasure);
    });
}

void BattleResultCanvas::OnEventIncreaseSeal() {
    Run(SealProcess(this));
}

Routine BattleResultCanvas::SealProcess(Ref<BattleResultCanvas> self) {
    // No more than there are pictures, however many he brings.
    const int seals = std::min(self->_sealsForChest, int(self->sealCountImageList.size()));
    // The row is shared out evenly: 8 seals in a row of 240 get 30 each. A seal of 40 shrinks to
    // that, while with 4 seals there is room for 60 and it keeps its 40, as it is never enlarged.
    const float room = self->sealCountImageList[0]->parent()->Need<Rect>().width() / float(std::max(seals, 1));
    for (int i = 0; i < seals; ++i) {
        Rect& seal = self->sealCountImageList[i]->Need<Rect>();
        seal.SetSizeDelta(Vec2(std::min(seal.width(), room)));
        self->sealCountImageList[i]->SetActive(true);
        Clink();
        co_await Pause(self, StepOf(seals));
    }
}

/// Many take the place of the words rather than disappear behind the edge. Beside a prize there is room for three, or
/// for some more that are smaller.
void BattleResultCanvas::MakeRoomForTools(bool isBesidePrize) {
    constexpr int kBesideWords = 4, kBesidePrize = 3, kMostSmaller = 5;
    constexpr float kCell = 102, kAir = 18;  // with what lies between two
    // Up to four tools fit beside the words as laid out, so nothing moves.
    if (!isBesidePrize && int(_listGrantItem.size()) <= kBesideWords) return;
    for (const Ref<SceneObject>& words : itemWordsObjectList) words->SetActive(false);
    Rect& list = contentRootRectTransform->parent()->Need<Rect>();
    const float edge = -list.offsetMax().x;
    const float cells = kCell * float(std::min(int(_listGrantItem.size()), kBesidePrize));
    // Beside a prize the list keeps to the right: in a row of 672 with an edge of 18, three tools
    // take 306 and the list begins at 348. Without one it begins as far from the left as it ends
    // from the right.
    const float left = isBesidePrize ? list.object().parent()->Need<Rect>().width() - edge - cells : edge;
    list.SetOffsets({left, list.offsetMin().y}, list.offsetMax());
    const int shown = std::min(int(_listGrantItem.size()), kMostSmaller);
    // Four are shown at 3/4 of their size and five at 3/5, so that they fill the room of three.
    // Beyond five they get no smaller.
    if (isBesidePrize && shown > kBesidePrize)
        contentRootRectTransform->transform.SetLocalScale(Vec3(float(kBesidePrize) / float(shown)));
    Rect& words = prizeText->Need<Rect>();
    // The name of the prize ends where the list begins, with a little air between them.
    words.SetOffsets(words.offsetMin(), {-edge - cells - kAir, words.offsetMax().y});
}

/// He reads what it does. Where his own is better he reads that.
void BattleResultCanvas::ShowPrize(const EquipDataPtr& found, const HeroGrowth& growth) {
    const EquipTableData& tool = *found->cachedEquipTableData();
    prizeText->object().SetActive(true);
    prizeText->color = GetGradeDropObjectNameColor(tool.grade);
    SetLocalizedText(prizeText, GetString(tool.nameId));
    // That it is better comes first: even a tool that joins in is described by its spare use if he
    // would not hit harder with it. Only a better one is praised for joining in, or else for its
    // attack.
    const bool joinsIn = !tool.joinsInWith.empty(), isBetter = growth.HitsHarder() > 0;
    SetLocalizedText(prizeUseText, !isBetter ? TellSpareUse(found)
                                   : joinsIn ? GetString(tool.joinsInWith)
                                             : growth.TellAttack());
}

/// Large, until it flies to him.
void BattleResultCanvas::ShowAlone(const EquipTableData& tool, bool triesOn) {
    // As long as this object is active, NewToolProcess waits with the next tool. The callback
    // given to GiveHim turns it off and so lets the queue go on.
    newToolObject->SetActive(true);
    newToolText->color = GetGradeDropObjectNameColor(tool.grade);
    SetLocalizedText(newToolText, GetString(tool.nameId));
    SetLocalizedText(newToolUseText, tool.joinsInWith.empty() ? "" : GetString(tool.joinsInWith + "Way"));
    ResultStage::GiveHim(tool, triesOn, Vec2(newToolObject->transform.position()),
                         Bind([this] { newToolObject->SetActive(false); }));
}

/// One after the other, while he reads the page. Plain ones lie before him.
Routine BattleResultCanvas::NewToolProcess(Ref<BattleResultCanvas> self, const EquipTableData* prize, bool triesOn) {
    // A copy, as the page's own list must not lose what is sorted out here.
    std::vector<const EquipTableData*> tools = self->_newTools;
    std::erase_if(tools, [=](const EquipTableData* tool) {
        return tool->joinsInWith.empty() || (prize && tool->nameId == prize->nameId);
    });
    // The prize was struck from the list by its name and now goes to the end: so it is shown once,
    // as the last, and even if it is a plain one.
    if (prize) tools.push_back(prize);
    for (const EquipTableData* tool : tools) {
        self->ShowAlone(*tool, triesOn && tool == prize);
        co_await Until([self] { return !self || !self->newToolObject->activeSelf(); });
        if (!self) co_return;
    }
}

/// The page is as high as what it holds.
void BattleResultCanvas::MakeRoomForPrize() {
    constexpr float kLower = 8, kRaised = 74;
    prize->glowObject->SetActive(true);
    // This and the shift of the gold card start from the present layout and would add up, so the
    // method may run only once for a page.
    page->SetHeight(page->height() - kLower);
    Rect& gold = goldGroupObject->Need<Rect>();
    gold.SetAnchoredPosition(gold.anchoredPosition() + Vec2(0, kRaised));
}

/// A road is won for the first time, and something has waited at its end. The first one of all has nothing but its
/// name.
bool BattleResultCanvas::HasPrize() const {
    // A next chapter of 1 means that the road before all chapters was won, and that one has no
    // prize. Seals, gold and buttons all depend on this answer, so what it reads must be set
    // before them.
    return _nextChapter && _nextChapter->chapter > 1 && (_whoJoins || _chest || !_listGrantItem.empty());
}

void BattleResultCanvas::PreparePrize() {
    // Called when the chest is opened: the card goes on from the sum it has reached, from 1200 to
    // 1500 if the chest holds 300, instead of starting again from zero.
    prize->opened = [this] {
        ShowGold(DropManager::instance().GetStackedDropGold(), _chest->chestGold);
        goldValueText->object().Need<TweenAnimation>().Restart();
    };
    prize->Prepare({.whoJoins = _whoJoins,
                    .chest = _chest,
                    .pearls = _chest ? _chest->chestDiamond : 0,
                    .tool = _listGrantItem.empty() ? nullptr : _listGrantItem.front()->cachedEquipTableData(),
                    .carried = _carriedTool ? _carriedTool->cachedEquipTableData() : nullptr});
    // The prize gets the page's own object, so that a touch on OnClickHurry counts for both.
    prize->hurryObject = hurryObject;
}

Routine BattleResultCanvas::PrizeProcess(Ref<BattleResultCanvas> self) {
    self->PreparePrize();
    Routine shown = ResultPrize::Present(self->prize);
    co_await shown;
    // The presentation may outlast the page, so the handle is tested before it is used again.
    if (!self) co_return;
    self->OfferOtherTool();
    self->ShowExit();
}

Routine BattleResultCanvas::ItemProcess(Ref<BattleResultCanvas> self) {
    if (self->_listGrantItem.empty()) co_return;
    // A tool he has yet to decide on is shown alone; the list and the growth of the others are
    // left out.
    if (self->_otherTool) {
        self->Run(NewToolProcess(self, self->_otherTool->cachedEquipTableData(), false));
        self->OfferOtherTool();
        co_return;
    }
    self->itemGroupObject->SetActive(true);
    self->itemScrollViewObject->SetActive(true);
    // One entry for each tool in the same order, so that growth, gains and the list share their
    // index below.
    const std::vector<HeroGrowth> growth = LeaderGrowthTogether(self->_listGrantItem);
    std::vector<int> gains;
    for (const HeroGrowth& one : growth) gains.push_back(one.HitsHarder());
    const bool isCounted = ContentsManager::IsOpen(ContentsManager::TimeSpace);  // before, any tool is a wonder
    const auto best = std::size_t(std::ranges::max_element(gains) - gains.begin());
    // With gains of 2, 9 and 4 the second is named, as 9 reaches kWorthNaming. With 2, 3 and 1 the
    // best is named only if it joins in; otherwise the first tool that does takes its place.
    const bool isBestNamed = gains[best] >= kWorthNaming || JoinsIn(self->_listGrantItem[best]);
    const std::size_t prize =
        isBestNamed ? best
                    : std::size_t(std::ranges::find_if(self->_listGrantItem, &JoinsIn) - self->_listGrantItem.begin());
    // If no tool joins in, the search ends at the size of the list, so this comparison must come
    // before any access with that index. Once gains are counted, a tool that brings neither growth
    // nor a spare use is no prize.
    const bool hasPrize = prize < self->_listGrantItem.size() &&
                          (!isCounted || gains[prize] > 0 || HasSpareUse(self->_listGrantItem[prize]));
    self->MakeRoomForTools(hasPrize);
    self->Run(NewToolProcess(self, hasPrize ? self->_listGrantItem[prize]->cachedEquipTableData() : nullptr,
                             hasPrize && gains[prize] > 0));
    for (std::size_t i = 0; i < self->_listGrantItem.size(); ++i) {
        const bool isWorthNaming = gains[i] >= kWorthNaming;
        const Ref<EquipCanvasListItem> cell =
            self->_container.GetCachedItem(self->contentItemPrefab, self->contentRootRectTransform);
        cell->Initialize(self->_listGrantItem[i],
                         self->Bind([self](const EquipDataPtr& item) { self->OnClickListItem(item); }));
        // Small gains are replaced by an empty growth, so the cell does not boast of them.
        cell->ShowGrowth(isCounted && isWorthNaming ? growth[i] : HeroGrowth());
        const EquipTableData& row = *self->_listGrantItem[i]->cachedEquipTableData();
        if (hasPrize && i == prize)
            self->ShowPrize(self->_listGrantItem[i], growth[i]);
        else if (!isCounted || isWorthNaming)  // what he will not use lies in the list alone
            Harvest::instance().DropTool(row);
        // The finer sound belongs to great gains alone: 30 earns it, 29 does not, and nor does any
        // gain while TimeSpace is still closed.
        SoundManager::instance().PlaySFX(isCounted && gains[i] >= kGreat ? "ToolBetter" : "DropGainObject");
        co_await Pause(self, StepOf(int(self->_listGrantItem.size())));
    }
}

// ---- Touches

void BattleResultCanvas::OnClickHurry() {
    // The flag falls first, so that whatever starts from now on ends at once; then what is already
    // running is brought to its last value.
    hurryObject->SetActive(false);
    Tween::CompleteAllOf(this);
}

void BattleResultCanvas::OnClickListItem(const EquipDataPtr& equipData) {
    equipSmallStatusInfo->RefreshInfo(equipData, false);
    equipSmallStatusInfo->object().SetActive(false);  // it appears anew
    equipSmallStatusInfo->object().SetActive(true);
    // Starts anew with each touch, so a second tool is shown for the full two seconds as well.
    _smallStatusInfoShowRemainTime = kStatusInfoTime;
}

void BattleResultCanvas::OnUpdate() {
    // Zero or less means that nothing is shown. The second test is therefore true only in the one
    // frame in which the time runs out.
    if (_smallStatusInfoShowRemainTime <= 0) return;
    _smallStatusInfoShowRemainTime -= Time::unscaledDelta();
    if (_smallStatusInfoShowRemainTime <= 0) equipSmallStatusInfo->object().SetActive(false);
}

void BattleResultCanvas::OnClickChapterInfoButton() {
    const ChapterTableData* row =
        TableDataManager::instance().FindChapterTableData(StageManager::instance().playChapter);
    // In chaos mode its own words take precedence over those of the chapter. Without a row or a
    // text no tooltip opens.
    const std::string id = _currentChaosMode ? "GameUI_ChaosModeDesc" : row ? row->descriptionId : "";
    if (!id.empty()) TooltipCanvas::Show(true, TooltipCanvas::Bottom, GetString(id), 300, chapterInfoButton, {0, -35});
}

void BattleResultCanvas::OnClickSealInfoButton() {
    const PlayerData& player = PlayerData::instance();
    std::string text = GetString("GameUI_SealDesc");
    if (player.highestPlayChapter != player.selectedChapter) text += "\n\n" + GetString("GameUI_SealAddedDesc");
    TooltipCanvas::Show(true, TooltipCanvas::Bottom, text, 200, sealInfoButtonTransform, {25, -35});
}

void BattleResultCanvas::OnClickExitButton() {
    // The same button leads three ways: advice goes first, then the walk on, and only without
    // either does he leave with his tools.
    if (_followsAdvice) return Leave(_advice.lead);
    _walksOn ? WalkOn() : LeaveWithTools();
}

void BattleResultCanvas::OnClickKeepButton() {
    // The wish for a trial is withdrawn before he leaves; the home button leaves it as it stands.
    _wantsTrial = false;
    LeaveWithTools();
}

void BattleResultCanvas::OnClickHomeButton() {
    LeaveWithTools();
}

void BattleResultCanvas::OnClickLeadButton() {
    // Must ask the same question as ShowExit, which has labelled the button by it; otherwise it
    // would do something other than it says.
    TakesAlong() ? TakeOtherHero() : Leave(_advice.lead);
}

// The one way out for advice of any kind; the action may be empty, and then the next scene simply
// has no first step.
void BattleResultCanvas::Leave(Action firstStep) {
    HideWays();  // a second touch would lead past who waits there
    UnreadVictory::Forget();
    // Stored before the event manager is asked, so that it is in place whichever of the two goes
    // on from here.
    NextScene::instance().firstStep = std::move(firstStep);
    // If this returns true, the scene is not loaded from here.
    if (EventManager::instance().OnExitBattleResult()) return;
    Scene::Load();
}
