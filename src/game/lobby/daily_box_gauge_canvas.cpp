/*
 * Shows the seals collected for the daily chest, a second row of boxes leading to a big one, and
 * the time left once the chest is open. RefreshGauge redraws it all from the account's counts; the
 * one on start may hold back the seals of the last run. OnUpdate then waits until the lobby is
 * clear and sends them off, and FillGauge adds a cell for each that arrives. ReserveGain hands its
 * results to these later steps through members, so it has to run first.
 */
#include "game/lobby/daily_box_gauge_canvas.h"

#include "engine/core/random.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/drops/drop_object_group.h"
#include "game/lobby/open_chaos_event_gate_pillar.h"
#include "game/lobby/start/loading_canvas.h"
#include "game/lobby/treasure_chest.h"
#include "game/run/gate_pillar.h"
#include "game/run/told_nearby.h"

void DailyBoxGaugeCanvas::Describe(Fields& fields) {
    using D = DailyBoxGaugeCanvas;
    fields.Add<&D::gaugeRootObject, &D::sealsObject, &D::gaugeList, &D::needText, &D::note, &D::secondGaugeNote,
               &D::secondGaugeRootObject, &D::secondGaugeList, &D::remainTimeText, &D::remainTimeTransform,
               &D::remainTimeSubTransform, &D::sealImageTransform, &D::fillSprite, &D::sealImageGainEffectObject,
               &D::strokeSprite, &D::normalColor, &D::highlightColor, &D::disableColor>();
}

void DailyBoxGaugeCanvas::OnCreated() {
    // Kept before RefreshSecondGauge can move the text, which would otherwise have no way back to
    // its place in the full layout.
    _defaultRemainTimeAnchoredPosition = remainTimeTransform->anchoredPosition();
}

void DailyBoxGaugeCanvas::OnStart() {
    if (TreasureChest::Exists()) transform().SetPosition(TreasureChest::instance().transform().position());
    RefreshGauge(true);
}

void DailyBoxGaugeCanvas::RefreshGauge(bool applyGainProcess) {
    const PlayerData& player = PlayerData::instance();
    const EventManager& events = EventManager::instance();
    // While one of these two events stands by, nothing is reserved: all seals are drawn at once
    // and the gain count of the account stays as it is.
    const bool showsGain = applyGainProcess && !events.IsStandbyServerEvent(EventManager::bigChest) &&
                           !events.IsStandbyServerEvent(EventManager::chaos);
    const int count = showsGain ? ReserveGain(player.sealCount) : player.sealCount;
    sealsObject->SetActive(!player.sharedDailyBoxOpened);
    DrawSeals(count);
    // Places for seals tell nothing to somebody who has never seen what they open.
    gaugeRootObject->SetActive(player.originOpenCount > 0 || player.sharedDailyBoxOpened);
    // Takes the reduced count, so the words agree with the cells drawn and not with seals still on
    // their way.
    ShowNeed(count);
    RefreshSecondGauge();
    if (!applyGainProcess) ShowNews();
    RefreshRemainTime();
}

/// How long an open chest stays empty is read by whoever goes there for it.
void DailyBoxGaugeCanvas::ShowNews() {
    secondGaugeNote->Tell();
    PlayerData::instance().sharedDailyBoxOpened ? note->Rest() : note->Tell();
}

/// A full row needs no words: the button at the chest says what to do.
void DailyBoxGaugeCanvas::ShowNeed(int sealCount) {
    const PlayerData& player = PlayerData::instance();
    const int missing = int(gaugeList.size()) - sealCount;
    // The count leaves out the box being worked on. With 5 cells and 4 boxes done, 4 + 1 == 5, so
    // the next one is the big one.
    const bool isBigNext = HasSecondGauge() && player.secondDailyBoxFillCount + 1 == int(secondGaugeList.size());
    std::string need;
    if (player.sharedDailyBoxOpened)
        need = GetString(isBigNext ? "GameUI_NextBigChest" : "GameUI_NextChest");
    else if (missing > 0)
        need = GetString(isBigNext      ? "GameUI_BigChestNeeds"
                         : missing == 1 ? "GameUI_SealNeeded"
                                        : "GameUI_SealsNeeded",
                         missing);
    // With a full row and a closed chest `need` is still empty here, which clears the words of an
    // earlier refresh.
    SetLocalizedText(needText, need);
}

/// The seals that count already. A full gauge is shown full at once.
int DailyBoxGaugeCanvas::ReserveGain(int sealCount) {
    PlayerData& player = PlayerData::instance();
    // A gain larger than the total would give a negative number of cells, so such counts are
    // ignored and all seals are drawn.
    if (player.sealGainCount < 1 || player.sealGainCount > sealCount || player.sharedDailyBoxOpened) return sealCount;
    // Taking the count out of the account keeps the same seals from flying again on the next
    // visit.
    _reservedGainCount = std::exchange(player.sealGainCount, 0);
    _onlyDropEffect = sealCount >= int(gaugeList.size());
    if (_onlyDropEffect) return sealCount;
    // One below the first empty cell, because FillGauge counts up before it fills. With 5 seals, 2
    // of them new, 3 cells are drawn and the index is 2; the first arrival fills cell 3, the
    // second cell 4.
    _gainStartIndex = sealCount - _reservedGainCount - 1;
    return sealCount - _reservedGainCount;
}

bool DailyBoxGaugeCanvas::HasSecondGauge() {
    return ContentsManager::IsKnown(ContentsManager::SecondDailyBox);
}

void DailyBoxGaugeCanvas::RefreshSecondGauge() {
    const bool shown = HasSecondGauge();
    secondGaugeRootObject->SetActive(shown);
    remainTimeTransform->SetAnchoredPosition(shown ? _defaultRemainTimeAnchoredPosition
                                                   : remainTimeSubTransform->anchoredPosition());
    if (!shown) return;
    const PlayerData& player = PlayerData::instance();
    const bool opened = player.sharedDailyBoxOpened;
    const bool isFull = player.sealCount >= int(gaugeList.size());
    const int cells = int(secondGaugeList.size());
    int boxes = player.secondDailyBoxFillCount;
    if (!opened && isFull) ++boxes;           // the one that waits counts already
    // A count of zero with an open chest means that the row has just been completed, so it is
    // shown full for the rest of the day instead of empty.
    if (opened && boxes == 0) boxes = cells;  // the big one was today's
    // An open chest greys the boxes whatever their number. The highlight needs the big box to be
    // the one that waits: with 5 cells, 4 boxes done and all seals there, `boxes` has become 5.
    const Color color = opened ? disableColor : boxes >= cells && isFull ? highlightColor : normalColor;
    constexpr Color kToCome = Color::Hex(0x6A75B0);
    for (int i = 0; i < cells; ++i) secondGaugeList[std::size_t(i)]->color = i < boxes ? color : kToCome;
}

void DailyBoxGaugeCanvas::DrawSeals(int filled) const {
    const bool isFull = filled >= int(gaugeList.size());
    for (int i = 0; i < int(gaugeList.size()); ++i) {
        gaugeList[std::size_t(i)]->sprite = i < filled ? fillSprite : strokeSprite;
        // The colour goes by the whole row, not by the cell. FillGauge can leave it alone, since
        // seals are only held back from a row that stays incomplete.
        gaugeList[std::size_t(i)]->color = isFull ? highlightColor : normalColor;
    }
}

// ---- Until the next day

void DailyBoxGaugeCanvas::RefreshRemainTime() {
    constexpr float kFromTheRoad = 2.5f, kAtTheChest = 1.9f;
    const PlayerData& player = PlayerData::instance();
    note->distance = player.sharedDailyBoxOpened ? kAtTheChest : kFromTheRoad;
    remainTimeTransform->object().SetActive(player.sharedDailyBoxOpened);
    if (player.sharedDailyBoxOpened) _countdown.StartQuietly(player.dailyBoxResetTime, "GameUI_Tomorrow");
}

void DailyBoxGaugeCanvas::OnUpdate() {
    const PlayerData& player = PlayerData::instance();
    if (player.clientOnly) return;
    // The end of the countdown does not close the chest by itself. The flag stays up until the
    // account says that the chest is closed, and only then is the gauge redrawn.
    if (player.sharedDailyBoxOpened && _countdown.Update(remainTimeText)) _needRefresh = true;
    if (_needRefresh && !player.sharedDailyBoxOpened) {
        _needRefresh = false;
        RefreshGauge(false);
    }
    UpdateGainEffect();
}

// ---- Seals of the last run

void DailyBoxGaugeCanvas::UpdateGainEffect() {
    // Asked each frame until the post is in view and nothing covers it; until then the reserved
    // seals simply wait.
    if (_reservedGainCount == 0 || OpenChaosEventGatePillar::IsShown() || !GatePillar::IsShown() ||
        !DropObjectGroup::Exists() || !LoadingCanvas::Exists() || LoadingCanvas::IsShown())
        return;
    // Set to zero as the routine starts, so that the next frame does not start a second one.
    Scheduler::Run(DropProcess(this, std::exchange(_reservedGainCount, 0)));
}

Routine DailyBoxGaugeCanvas::DropProcess(Ref<DailyBoxGaugeCanvas> self, int dropCount) {
    constexpr float kBetweenTwo = 0.2f;
    // The canvas or the post may go away during a pause, so both are looked for again before each
    // seal.
    for (int i = 0; i < dropCount && self && GatePillar::Exists(); ++i) {
        // A spot on the ground 0.7 to 1.4 away from the post, in any direction; the second
        // coordinate becomes z.
        const Vec2 direction = Random::looks().OnCircle() * Random::looks().Range(0.7f, 1.4f);
        BattleInstanceManager::instance().GetCachedObject(
            DropObjectGroup::instance().dropSealGainPrefab,
            GatePillar::instance().transform().position() + Vec3(direction.x, 0, direction.y), kNoRotation);
        if (i + 1 < dropCount) co_await Seconds(kBetweenTwo);
    }
}

void DailyBoxGaugeCanvas::FillGauge() {
    // Off and on again restarts the effect when the seal before has left it running.
    sealImageGainEffectObject->SetActive(false);
    sealImageGainEffectObject->SetActive(true);
    // In a row that was full already the index is not even advanced: only the effect is played.
    if (_onlyDropEffect || ++_gainStartIndex >= int(gaugeList.size())) return;
    gaugeList[std::size_t(_gainStartIndex)]->sprite = fillSprite;
    ShowNeed(_gainStartIndex + 1);
    note->Tell();
}
