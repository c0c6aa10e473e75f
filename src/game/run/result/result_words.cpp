/*
 * Chooses the words and the picture of the result page: how the walk ended, what waits at the end
 * of the road and what he can do next. Many of the texts come from a chain of conditions in which
 * the first that holds wins, so the order of the branches matters. The methods read what the page
 * already holds, such as _clear, _currentChaosMode, _nextChapter and _listGrantItem. ShowLost
 * leaves _isFurthest behind; ShowAdvice reads it and may write over lostText, so after a lost walk
 * ShowLost has to run first.
 */
#include "game/run/result/battle_result_canvas.h"

#include <algorithm>
#include <cmath>

#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/lost_tries.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/hero/level_goal.h"
#include "game/run/chaos/challenge.h"
#include "game/run/chapter_goal.h"
#include "game/run/gate_pillar.h"
#include "game/shop/free_pearls.h"

// What the page says.

namespace {

// Shared by ShowLost, which compares it with the posts left, and TellOfOpenWater, which adds it to
// the lit ones: a change moves what counts as near in both.
constexpr int kNear = 3;  // lamps

}  // namespace

bool BattleResultCanvas::IsBesideRoad() const {
    return _currentChaosMode && ContentsManager::HasClearRoad(StageManager::instance().playChapter);
}

// playStage is the stage where the walk ended: winning on stage 10 gives 10, falling on stage 5
// gives 4, and falling on the first gives 0.
int BattleResultCanvas::CountLit() const {
    const int reached = StageManager::instance().playStage;
    return _clear ? reached : reached - 1;  // a lost post stays dark
}

/// Who was near hears how near, who has come further than before hears that, others what is left to them.
void BattleResultCanvas::ShowLost(int postsLeft) {
    const PlayerData& player = PlayerData::instance();
    const StageManager& stage = StageManager::instance();
    const int lit = CountLit();
    const bool isOpenWater = !ContentsManager::HasClearRoad(stage.playChapter);
    const int best = isOpenWater ? OpenWater::Furthest() : player.highestClearStage;
    // Strictly more than before: with a best of 7, falling on stage 9 lights 8 and counts, falling
    // on stage 8 lights 7 and does not. With a best of 0 there is nothing to surpass, so that walk
    // is no record.
    _isFurthest =
        (isOpenWater || !_currentChaosMode) && stage.playChapter == player.highestPlayChapter && best > 0 && lit > best;
    const bool hasHurtBoss = isOpenWater && stage.playStage > best && _bossLeft < 1;
    const bool hasFound = lit > 1 && (DropManager::instance().GetStackedDropGold() > 0 || !_listGrantItem.empty());
    constexpr Color kProud = Color::Hex(0xFFE9B8);
    if (_isFurthest || (postsLeft > kNear && hasFound)) lostText->color = kProud;
    lostText->object().SetActive(!challengeFailTextObject->activeSelf());
    // Nearness outranks a record: with 3 posts left he hears the number, with 4 the record or what
    // comes after it. What the boss had left is told in percent and at least as 1, so that 0.004,
    // which rounds to 0, does not read as if the boss had fallen.
    SetLocalizedText(lostText, postsLeft == 1       ? GetString("GameUI_ResultLostLast")
                               : postsLeft <= kNear ? GetString("GameUI_ResultLost", postsLeft)
                               : _isFurthest        ? GetString("GameUI_ResultFurthest")
                               : hasHurtBoss
                                   ? GetString("GameUI_BossHadLeft", std::max(std::lround(100 * _bossLeft), 1L))
                               : isOpenWater && best > lit ? GetString("GameUI_ResultBest", best)
                               : hasFound                  ? GetString("GameUI_ResultKept")
                                                           : GetString("GameUI_ResultFallen"));
}

/// At the end waits somebody or something. Whoever joins now is introduced by the next page.
void BattleResultCanvas::ShowClearReward() {
    const StageManager& stage = StageManager::instance();
    const bool isOpenWater = !ContentsManager::HasClearRoad(stage.playChapter);
    const std::vector<const ActorTableData*> met = ChapterGoal::WhoComesHome(stage.playChapter);
    // Nobody is shown as waiting when the road is won, when he walks beside it or when he brings
    // light. The picture then falls back to the prize, if there is one, and last to the chapter
    // icon.
    const ActorTableData* actor = !met.empty()                               ? met.front()
                                  : _clear || IsBesideRoad() || _bringsLight ? nullptr
                                  : isOpenWater ? ChapterGoal::WhoWaitsBeyond(stage.playChapter, OpenWater::Furthest())
                                                : ChapterGoal::WhoWaits(stage.playChapter);
    _whoJoins = !met.empty() ? met.front() : _nextChapter ? ChapterGoal::WhoWaits(stage.playChapter) : nullptr;
    const std::string prize = _clear || _currentChaosMode ? "" : ChapterGoal::PictureOf(stage.playChapter);
    clearRewardImage->sprite = LoadNow<Sprite>(actor            ? actor->portraitAddress
                                               : !prize.empty() ? prize
                                                                : std::string("IconChapters"));
    std::string names;
    for (const ActorTableData* hero : met) names += (names.empty() ? "" : ", ") + GetString(hero->lowNameId);
    // The same order as for the picture, so that the words speak of the face above them. Two who
    // come home are both named, as "A, B", though the picture shows the first.
    SetLocalizedText(clearRewardText,
                     !met.empty() ? GetString(met.size() > 1 ? "GameUI_PrizeJoinAll" : "GameUI_PrizeJoins", names)
                     : actor      ? ChapterGoal::TellWhoWaits(*actor)
                                  : TellOfRoad());
}

/// Whoever has just found one like the prize would think that it is this one.
std::string BattleResultCanvas::TellGoalOfRoad() const {
    const StageManager& stage = StageManager::instance();
    std::string goal = ChapterGoal::Of(stage.playChapter, stage.playStage - 1);
    const EquipTableData* prize = DropManager::instance().PromisePrize(stage.playChapter);
    // Compared by name and not by row, because the name is what he reads in the sentence.
    const bool hasOne = prize && std::ranges::any_of(_listGrantItem, [&](const EquipDataPtr& tool) {
                            return tool->cachedEquipTableData()->nameId == prize->nameId;
                        });
    // hasOne is true only with a prize, so its name can be looked up here. A goal that does not
    // name the prize misleads nobody and stays as it is.
    if (!hasOne || goal.find(GetString(prize->nameId)) == std::string::npos) return goal;
    return GetString("GameUI_AnotherToolAtEnd");
}

/// What he can still reach on it or, when tools take the place of its story, which one comes next.
std::string BattleResultCanvas::TellOfRoad() const {
    const StageManager& stage = StageManager::instance();
    if (!ContentsManager::HasClearRoad(stage.playChapter)) return TellOfOpenWater();
    if (_currentChaosMode) return TellAfterFog();
    if (!_clear) return TellGoalOfRoad();
    return HasPrize() ? NameNextChapter() : "";
}

std::string BattleResultCanvas::TellOwnLight() {
    return GetString("GameUI_OpenWaterLight",
                     CharacterData::GetLowNameByActorId(BattleInstanceManager::instance().playerActor->actorId),
                     OpenWater::CountLights(), int(PlayerData::instance().listCharacterData.size()));
}

/// What this walk has changed there. Who was near the end wants to know how far it is next time.
std::string BattleResultCanvas::TellOfOpenWater() const {
    if (_bringsLight && !_winsSeaAgain) return TellOwnLight();
    const int known = OpenWater::LampsInPassing();
    // On a road of 20 posts 17 lit ones are near, 16 are not. A won walk is left out, since it has
    // no distance to make up.
    const bool wasNear = !_clear && CountLit() + kNear >= StageManager::instance().GetCurrentMaxStage();
    if (wasNear && known > 0) return GetString("GameUI_NextWalkPast", known);
    if (OpenWater::Wins() > 0) return ChapterGoal::Of(StageManager::instance().playChapter);
    const std::string errand = ChapterGoal::TellErrand();
    return errand.empty() ? OpenWater::TellGoal() : errand;
}

/// His reward, or the chapter that he has left behind the fog.
std::string BattleResultCanvas::TellAfterFog() const {
    const int walks = PlayerData::instance().purifyCount + 1;  // with this one
    if (walks >= GatePillar::WalksToPay()) return GatePillar::TellOfFog(walks);
    return GetString("GameUI_AfterFog", GetChapterNumber(StageManager::instance().playChapter));
}

/// The road that he has opened.
const ChapterTableData* BattleResultCanvas::FindNextChapter() const {
    const int chapter = StageManager::instance().playChapter;
    // Compares with the account as it was before the victory was booked: once highestPlayChapter
    // has been raised, the same win would open nothing. UnreadVictory therefore sets the account
    // back before it fills the page again.
    const bool opens = _clear && !_currentChaosMode && chapter == PlayerData::instance().highestPlayChapter;
    return opens ? TableDataManager::instance().FindChapterTableData(chapter + 1) : nullptr;
}

// _nextChapter must be set, for it is followed here without a check.
std::string BattleResultCanvas::NameNextChapter() const {
    return GetString("GameUI_NextChapter", GetString(_nextChapter->nameId));
}

std::string BattleResultCanvas::TellOfPeace() {
    const int chapter = StageManager::instance().playChapter;
    return GetString(ContentsManager::HasClearRoad(chapter) ? "ChapterLit_" + std::to_string(chapter)
                                                            : "GameUI_OpenWaterLit");
}

/// Else nobody believes that he goes on stronger than before.
std::string BattleResultCanvas::TellWhatStays() const {
    const PlayerData& player = PlayerData::instance();
    const int chapter = StageManager::instance().playChapter;
    // This walk may have gone further than the record in the account: 6 lit with a record of 4
    // make 6.
    const int crowns = std::max(CountLit(), player.highestClearStage);
    const bool triesAgain = !_clear && chapter > 0 && chapter == player.highestPlayChapter && !_currentChaosMode;
    if (!triesAgain) return "";
    // By now the fog has risen. Where a level can still lift it, nobody knows what the next walk will be like.
    const float more = LostTries::HelpOn(false);
    // HelpOn is asked for both cases: if the two agree, the promise holds either way. Otherwise a
    // number is named only when there is no fog now or he can lift it at home. A help of 0.25 is
    // told as 25.
    const bool isSure = !player.currentChaosMode() || LiftsFogAtHome() || more == LostTries::HelpOn(true);
    if (more > 0 && isSure) return GetString("GameUI_NextTry", StatusBase::Round(100 * more));
    if (crowns <= 0 || !EventManager::instance().IsNamed(EventManager::crowns)) return "";
    return GetString(crowns == 1 ? "GameUI_WhatStays_1" : "GameUI_WhatStays", crowns);
}

void BattleResultCanvas::ShowAdvice() {
    const std::string& actorId = BattleInstanceManager::instance().playerActor->actorId;
    const bool hasTools = !_listGrantItem.empty() || HasPrize();  // in the place of the words
    _advice = hasTools && _clear ? Advice::ToGrow(actorId) : Advice::After(_clear);
    if (_clear && StageManager::instance().playChapter == 0) _advice.button = nullptr;
    // Takes the place of what ShowLost has written; of that, just the record is carried over, in
    // front of the advice.
    if (hasTools && !_clear)  // how near he was the lamps below it show: both would not fit
        SetLocalizedText(lostText, (_isFurthest ? GetString("GameUI_ResultFurthest") + " " : "") + _advice.words);
    if (hasTools) return;
    // Free pearls replace the words of the advice only when it has no lead and the level goal is
    // short of pearls.
    if (!_advice.lead && levelGoal->lacksPearls())
        if (const FreePearls pearls = FreePearls::Find(); pearls.words) _advice.words = GetString(pearls.words);
    // The advice goes before the road just opened, and that before the peace of a won chapter. A
    // lost walk without advice starts empty and may still get the line about what stays.
    std::string text = !_advice.words.empty() ? _advice.words
                       : _nextChapter         ? NameNextChapter() + "\n" + GetString(_nextChapter->descriptionId)
                       : _clear               ? TellOfPeace()
                                              : "";
    if (const std::string stays = TellWhatStays(); !stays.empty())
        text += text.empty() ? stays : "\n<color=#B9C2F0>" + stays + "</color>";  // it asks nothing of him
    SetLocalizedText(adviceText, text);
    adviceObject->SetActive(!text.empty());
}
