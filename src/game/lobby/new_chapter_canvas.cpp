/*
 * Shows a banner with a chapter's number, name, story and advice, and hides it again by itself.
 * RefreshChapterInfo fills the texts, OnEnabled starts the clocks, and OnUpdate keeps the advice
 * current, places it and decides when to close. The level and gold at the last telling are kept,
 * so that OnUpdate asks for new advice only when one of them differs. A waiting tool result
 * interrupts the banner, and ComeBack may show it again.
 */
#include "game/lobby/new_chapter_canvas.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/holds_player.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/object_indicator_canvas.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/run/gate_pillar.h"
#include "game/run/swap_canvas.h"

void NewChapterCanvas::Describe(Fields& fields) {
    fields.Add<&NewChapterCanvas::chapterRomanNumberText, &NewChapterCanvas::chapterNameText,
               &NewChapterCanvas::storyText, &NewChapterCanvas::adviceText>();
}

void NewChapterCanvas::RefreshChapterInfo(int chapter) {
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    // An unknown chapter leaves the old texts and _chapter as they were.
    if (!row) return;
    SetLocalizedText(chapterRomanNumberText, SwapCanvas::GetChapterRomanNumberString(chapter));
    SetLocalizedText(chapterNameText, GetString(row->nameId));
    // Set before TellWhatItTakes, which reads it.
    _chapter = chapter;
    // As long as no tools took its place, he has read the story when the last road ended.
    SetLocalizedText(storyText,
                     ContentsManager::IsOpen(ContentsManager::TimeSpace) ? GetString(row->descriptionId) : "");
    storyText->object().parent()->SetActive(!storyText->text.empty());
    TellWhatItTakes();
}

/// Whoever sets out at once meets no other sign.
void NewChapterCanvas::TellWhatItTakes() {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    // Without a leader 0 is kept, and OnUpdate skips its comparison until there is one.
    _levelTold = leader ? leader->powerLevel : 0;
    _goldTold = CurrencyData::instance().gold;
    SetLocalizedText(adviceText, GatePillar::TellWhatItTakes(_chapter));
    adviceText->object().parent()->SetActive(!adviceText->text.empty());
}

bool NewChapterCanvas::IsAdvising() {
    // The parent plate is what gets switched off, so the text has to be asked about the whole
    // hierarchy.
    return IsShown() && instance().adviceText->object().activeInHierarchy();
}

void NewChapterCanvas::KeepAboveOffers() {
    constexpr float kGap = 12;
    Rect& plate = adviceText->object().parent()->Need<Rect>();
    const Rect& banner = *Rect::Around(*plate.object().parent());
    const float taken = banner.FromScreen({0, ObjectIndicatorCanvas::takenBelow}).y - banner.area().min.y;
    // Never below the banner's own lower edge: taken 100 gives 112, while taken -30 gives -18 and
    // so 0.
    const float bottom = std::max(taken + kGap, 0.0f);
    plate.SetOffsets({plate.offsetMin().x, bottom}, {plate.offsetMax().x, bottom + plate.height()});
}

void NewChapterCanvas::OnEnabled() {
    CurrentScene::instance().notice = object();
    _remainTime = kTitleSeconds;
    _shownAt = Time::now();
    if (_chapter > 0) TellWhatItTakes();  // what he has just gained may have been its advice
}

Routine NewChapterCanvas::ComeBack(Ref<NewChapterCanvas> self) {
    // The banner may be destroyed during this wait, hence the check of self below.
    co_await Until([] { return !AutoEquipResultCanvas::IsWaiting() && !CurrentScene::HasNotice(); });
    if (self) self->object().SetActive(true);
}

/// It is the name of what lies outside, and no heading of a page.
void NewChapterCanvas::OnUpdate() {
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    if (leader && (leader->powerLevel != _levelTold || CurrencyData::instance().gold != _goldTold)) TellWhatItTakes();
    KeepAboveOffers();
    constexpr double kEnough = 6;  // seconds, with the story
    if (AutoEquipResultCanvas::IsWaiting()) {
        // Interrupted after 4 seconds it comes back, after 7 it does not. The tool result is still
        // waiting here, so the routine cannot show the banner again before it is hidden.
        if (Time::now() - _shownAt < kEnough) Scheduler::Run(ComeBack(this));
        return object().SetActive(false);
    }
    // With a story the time alone never closes the banner; only one of the three conditions below
    // does.
    const bool isRead = IsDue(_remainTime) && storyText->text.empty();
    if (isRead || TimeSpaceGround::IsShown() || StackCanvas::IsStacked() || HoldsPlayer::IsAny())
        object().SetActive(false);
}
