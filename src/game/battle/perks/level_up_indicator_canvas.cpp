#include "game/battle/perks/level_up_indicator_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/settings.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/character_data.h"
#include "game/account/client_save_data.h"
#include "game/account/own_records.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/perks/level_pack_cause.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/perks/level_pack_numbers.h"
#include "game/battle/perks/level_up_indicator_button.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

namespace {

constexpr float kFadeSpeed = 4;  // the lamp post and the card of the next boss lie behind it
/// Seconds from the last blow to the choice. On Open Water each boss leaves a prize, and its name is read first.
constexpr float kMoment = 0.4f, kBossMoment = 2.9f, kPrizeMoment = 4;

PlayerActor& Player() {
    return *BattleInstanceManager::instance().playerActor;
}

void PlayGainEffect() {
    BattleInstanceManager::instance().GetCachedObject(BattleManager::instance().levelPackGainEffectPrefab,
                                                      Player().transform().position(), kNoRotation, &Player().object());
}

/// What he has chosen is seen in the next fight: an ultimate is ready, and what waits for the third kill or a critical
/// hit comes with the first blow.
void ShowSoon(const LevelPackTableData& row) {
    switch (CauseOf(row)) {
        case eLevelPackCause::Ultimate:
            return Player().actorStatus->AddSP(Player().actorStatus->GetValue(eActorStatus::MaxSp));
        case eLevelPackCause::Strike:
        case eLevelPackCause::Critical:
        case eLevelPackCause::Kill:
        case eLevelPackCause::Hurt:
            return CallAffectorValueAffector::ShowWithNextHit(
                Player().skillProcessor->dicLevelPack().at(row.levelPackId).listAffector);
        default:
            return;
    }
}

/// What circles him does so at once, and not only from the next fight on. It is loaded with the choice.
Routine BeginToCircle(Ref<PlayerActor> player, const LevelPackTableData* row) {
    for (const std::string& address : row->effectAddress) {
        auto load = AddressableAssetLoadManager::GetAddressableGameObject(address);
        co_await load;
    }
    co_await NextFrame();
    if (!player || !player->object().activeInHierarchy()) co_return;
    const auto& packs = player->skillProcessor->dicLevelPack();
    if (const auto own = packs.find(row->levelPackId); own != packs.end())
        CallAffectorValueAffector::OnEvent(own->second.listAffector, CallAffectorValueAffector::OnStartStage);
}

void LowerRemainCount(int levelUpType) {
    ClientSaveData& save = ClientSaveData::instance();
    if (levelUpType == LevelUpIndicatorCanvas::NoHitLevelPack)
        save.remainNoHitLevelPackCount += -1;
    else if (levelUpType == LevelUpIndicatorCanvas::LevelPack)
        save.remainLevelPackCount += -1;
    else
        save.remainLevelUpCount += -1;
}

}  // namespace

void LevelUpIndicatorCanvas::Describe(Fields& fields) {
    using L = LevelUpIndicatorCanvas;
    fields.Add<&L::canvasGroup, &L::buttonRootObject, &L::buttonList, &L::line, &L::titleTextObject, &L::titleText,
               &L::nextCards, &L::ownPackObject, &L::ownPackText, &L::noteTextObject, &L::noteText,
               &L::currentClearPointGroupObject, &L::currentClearPointText, &L::refreshButtonGroupObject,
               &L::refreshIconImage, &L::refreshPriceImage, &L::refreshPriceText, &L::OnClickRefreshButton,
               &L::OnCompleteLineAnimation>();
}

// ---- What was won

void LevelUpIndicatorCanvas::Show(bool show, int levelUpCount, int levelPackCount, int noHitLevelPackCount) {
    if (!show) {
        if (Exists()) instance().object().SetActive(false);
        return;
    }
    if (Player().actorStatus->IsDie()) return;  // what his last shots have won comes too late
    LevelUpIndicatorCanvas& self = instance();
    std::deque<int>& reserved = self._listReservedLevelUpType;
    reserved.insert(reserved.end(), std::size_t(std::max(levelUpCount, 0)), LevelUp);
    reserved.insert(reserved.end(), std::size_t(std::max(levelPackCount, 0)), LevelPack);
    reserved.insert(reserved.end(), std::size_t(std::max(noHitLevelPackCount, 0)), NoHitLevelPack);
    if (!IsShow()) return self.Open();
    self.ShowTitle();
}

void LevelUpIndicatorCanvas::ShowExclusive(bool show, const std::string& exclusivePackId) {
    if (!show) return Show(false, 0, 0, 0);
    const LevelPackTableData* row = TableDataManager::instance().FindLevelPackTableData(exclusivePackId);
    constexpr int kTimesUntilKnown = 2;
    if (!row || !Settings::CountUpTo(kTimesUntilKnown, "_Told" + exclusivePackId)) return;
    LevelUpIndicatorCanvas& self = instance();
    SetLocalizedText(self.ownPackText, TellOfOwn(*row));
    self._tellsOfOwnPack = true;
}

std::string LevelUpIndicatorCanvas::TellOfOwn(const LevelPackTableData& row) {
    const std::string whose =
        GetString("GameUI_GetExclusiveLevelPack", CharacterData::GetLowNameByActorId(Player().actorId));
    return "<color=#CDF59A>" + whose + "</color>\n" + DescribeLevelPack(row);
}

void LevelUpIndicatorCanvas::SetTargetLevelUpCount(int targetCount) {
    LevelUpIndicatorCanvas& self = instance();
    if (self._targetLevelUpCount != 0)
        return Log::Error("Invalid call. _targetLevelUpCount is not zero. {} {}", self._targetLevelUpCount,
                          targetCount);
    self._targetLevelUpCount = targetCount;
    // Everything may have been chosen before the last monster fell.
    if (!IsShow()) self.CheckClearStage();
}

void LevelUpIndicatorCanvas::CheckClearStage() {
    if (_targetLevelUpCount == 0 || _selectCount < _targetLevelUpCount) return;
    _targetLevelUpCount = 0;
    _selectCount = 0;
    BattleManager::instance().OnClearStage();
}

// ---- One after the other

/// Also while it fades out: then it is simply filled anew.
void LevelUpIndicatorCanvas::Open() {
    const bool isFading = object().activeSelf();
    _close = false;
    _choice = 0;
    canvasGroup->alpha = 1;
    canvasGroup->interactable = true;
    if (!TakeNext()) return FadeOut();
    line->delay = MomentOfVictory();
    object().SetActive(true);
    if (isFading) StartAppearing(false);
}

/// A level comes with the last blow of a stage. Whoever fell of it is seen to fall before the choice covers him.
float LevelUpIndicatorCanvas::MomentOfVictory() const {
    if (ClientSaveData::instance().IsLoadingInProgressGame()) return 0;
    const StageManager& stage = StageManager::instance();
    const bool leavesPrize = stage.bossStage() && StageManager::IsOpenWater(stage.playChapter);
    if (_levelUpType != LevelUp)
        return leavesPrize ? kPrizeMoment - kBossMoment : 0;  // it has been picked up meanwhile
    return leavesPrize ? kPrizeMoment : stage.bossStage() ? kBossMoment : kMoment;
}

/// False when nothing waits any more.
bool LevelUpIndicatorCanvas::TakeNext() {
    while (!_listReservedLevelUpType.empty()) {
        _levelUpType = _listReservedLevelUpType.front();
        _listReservedLevelUpType.pop_front();
        if (RefreshLevelPackList()) return true;
        ++_selectCount;  // nothing is left to choose from, and the stage must not wait for ever
        LowerRemainCount(_levelUpType);
    }
    return false;
}

void LevelUpIndicatorCanvas::OnSelectLevelPack(const std::string& levelPackId) {
    if (!IsShow()) return;
    LevelUpIndicatorCanvas& self = instance();
    ++self._selectCount;
    OwnRecords::Set(kPerkChoices, OwnRecords::Get(kPerkChoices) + 1);
    PlayerActor& player = Player();
    const LevelPackTableData* row = TableDataManager::instance().FindLevelPackTableData(levelPackId);
    const int have = player.skillProcessor->GetLevelPackStackCount(levelPackId);
    for (int steps = row ? StepsOf(*row, have) : 1; steps > 0; --steps) {
        LevelPackDataManager::instance().AddLevelPack(player.actorId, levelPackId);
        player.skillProcessor->AddLevelPack(levelPackId, false, 0);
    }
    if (row) ShowSoon(*row);
    if (row && row->kind == "Stand") Scheduler::Run(BeginToCircle(&player, row));
    PlayGainEffect();
    ClientSaveData& save = ClientSaveData::instance();
    save.levelPackData = LevelPackDataManager::instance().GetCachedLevelPackData();
    LowerRemainCount(self._levelUpType);
    self._refreshStackCount = 0;
    save.refreshStackCount = 0;
    if (self.TakeNext()) return self.ShowNext();
    save.randomLevelPackData = "";
    self.FadeOut();
    self.CheckClearStage();
}

void LevelUpIndicatorCanvas::FadeOut() {
    CustomFollowCamera::instance().isCoveredBelow = false;
    _close = true;
    _appearing.Stop();  // the crowns may still be on their way
    canvasGroup->interactable = false;
}

/// The window may get another size meanwhile.
void LevelUpIndicatorCanvas::PlaceCards() {
    const bool isSpread = Need<Canvas>().isSpread();
    if (_isSpread == isSpread) return;
    _isSpread = isSpread;
    for (std::size_t i = 0; i < buttonList.size(); ++i) buttonList[i]->Place(int(i), isSpread);
}

// In real time: a choice has to be possible whatever slows the fight down.
void LevelUpIndicatorCanvas::OnUpdate() {
    PlaceCards();
    if (!_close) return;
    canvasGroup->alpha -= Time::unscaledDelta() * kFadeSpeed;
    if (canvasGroup->alpha > 0) return;
    _close = false;
    object().SetActive(false);
}

void LevelUpIndicatorCanvas::OnDisabled() {
    if (CustomFollowCamera::Exists()) CustomFollowCamera::instance().isCoveredBelow = false;
    titleTextObject->SetActive(false);
    ownPackObject->SetActive(false);
    _tellsOfOwnPack = false;
    noteTextObject->SetActive(false);
    buttonRootObject->SetActive(false);
    HideButtons();
    HideClearPoint();
}
