/*
 * Draws one card of the chapter list: its number, name, progress, boss and colours. Initialize
 * sets the card up from the player's frontier and the tables, calls ShowBoss for the end of the
 * chapter and then, where an open chapter has no clear road, lets ShowRecord write over part of
 * it. The boss picture arrives later through a callback, so the card may already stand for another
 * chapter by then. Touches on the card are passed on to ChapterCanvas, which decides whether the
 * chapter can be chosen.
 */
#include "engine/render/scene/screen.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/lobby/chapter_canvas.h"

namespace {

constexpr Color kWhite{1, 1, 1, 1}, kBlack{0, 0, 0, 1}, kLight{0.8f, 0.8f, 0.8f, 1};
constexpr Color kShape = Color::Hex(0x14172F), kWon = Color::Hex(0x7FF0A0), kLamp = Color::Hex(0xFFE9B8);

}  // namespace

void ChapterCanvasListItem::Describe(Fields& fields) {
    using C = ChapterCanvasListItem;
    SelectableListItem::Describe(fields);
    fields.Add<&C::chapterText, &C::stageText, &C::unknownMark, &C::clearObject, &C::blackObject, &C::storyButton,
               &C::OnClickButton, &C::OnClickStoryButton, &C::nameText, &C::bossText, &C::bossMark, &C::litGauge,
               &C::bossImage, &C::lightImage, &C::airImage, &C::lightList>();
}

void ChapterCanvasListItem::Initialize(int newChapter) {
    chapter = newChapter;
    ShowSelectObject(false);
    const PlayerData& player = PlayerData::instance();
    const int frontier = player.highestPlayChapter;
    const bool locked = chapter > frontier;
    SetLocalizedText(chapterText, GetString("GameUI_MenuChapter", GetChapterNumber(chapter)));
    clearObject->SetActive(chapter < frontier);
    blackObject->SetActive(locked);

    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    stageText->object().SetActive(chapter >= frontier);
    // A missing row counts as unknown, and this is what allows row->maxStage to be read in the
    // other branch below.
    const bool isUnknown = locked || !row || !ContentsManager::HasClearRoad(chapter);
    unknownMark->SetActive(isUnknown);
    // At the frontier with 7 stages cleared of 50, the words get 7 and 50. A chapter already
    // passed gets 0, but its stage text was hidden just above.
    SetLocalizedText(stageText, isUnknown
                                    ? "???"
                                    : GetString("GameUI_StageFraction",
                                                chapter == frontier ? player.highestClearStage : 0, row->maxStage));
    SetLocalizedText(nameText, row ? GetString(row->nameId) : "");
    // ShowRecord alone turns the gauge on, so it is put out here in case the card showed a record
    // before.
    litGauge->object().SetActive(false);
    // The lights repeat when there are more chapters than lights: with 5 of them, chapter 7 takes
    // index 2. The list must not be empty, since its size is the divisor.
    lightImage->surface = airImage->surface = lightList.at(std::size_t(chapter) % lightList.size());
    const StageTableData* end =
        row ? BattleInstanceManager::instance().GetCachedStageTableData(chapter, row->maxStage, false) : nullptr;
    ShowBoss(end ? BattleInstanceManager::instance().GetCachedMapTableData(end->firstFixedMap) : nullptr, !locked);
    // This must come after ShowBoss, which writes the boss text that a record replaces.
    if (!locked && row && !ContentsManager::HasClearRoad(chapter)) ShowRecord();

    // Chapter 0 is tested first and so keeps its own colours, whether it is the frontier or long
    // passed.
    if (chapter == 0)
        SetColors({0.623f, 0.623f, 0.443f, 0}, {0.411f, 0.411f, 0.094f, 1}, kLight);
    else if (locked)
        SetColors({0.5f, 0.5f, 0.5f, 0}, kWhite, kBlack);
    else if (chapter < frontier)
        SetColors({0.192f, 0.866f, 0.819f, 0}, {0.117f, 0.914f, 0.914f, 1}, kLight);
    else
        SetColors({0.792f, 0.776f, 0.615f, 0}, {1, 0, 0, 1}, kLight);
}

void ChapterCanvasListItem::ShowBoss(const MapTableData* lastMap, bool known) {
    // What follows the first underscore names the picture: "Boss_Crab" gives "Crab" and the
    // address "PictureCrab". Without an underscore, find returns npos, adding 1 wraps to 0, and
    // the whole id is kept.
    const std::string name = lastMap ? lastMap->nameId.substr(lastMap->nameId.find('_') + 1) : "";
    bossText->object().SetActive(known);
    SetLocalizedText(bossText, GetString(lastMap ? lastMap->nameId : "GameUI_ChapterFogBoss"));
    // The old picture goes at once, or a reused card would show the former boss until the new one
    // is loaded.
    bossImage->sprite = {};
    bossImage->color = known ? kWhite : kShape;
    AddressableAssetLoadManager::GetAddressableSprite(lastMap ? "Picture" + name : "IconLamp",
                                                      Bind([this, wanted = chapter](const Asset<Sprite>& sprite) {
                                                          // wanted holds the chapter at the time of the
                                                          // request. If the card has been given another one
                                                          // since, the late picture is dropped.
                                                          if (chapter == wanted) bossImage->sprite = sprite;
                                                      }));
}

void ChapterCanvasListItem::ShowRecord() {
    const std::string record = OpenWater::TellRecord();
    // Without a record the question marks and the words of ShowBoss stay as they are.
    if (record.empty()) return;
    const bool won = OpenWater::Wins() > 0;
    stageText->object().SetActive(false);  // it knows no road, but he knows how far he has come
    unknownMark->SetActive(false);
    bossMark->sprite = LoadNow<Sprite>(won ? "IconCheck" : "IconLamp");
    bossMark->color = won ? kWon : kLamp;
    litGauge->object().SetActive(true);
    litGauge->SetValue(OpenWater::ShareLit());
    SetLocalizedText(bossText, record);
}

void ChapterCanvasListItem::OnClickButton() {
    // The sound comes even when the canvas answers with a toast and refuses the chapter.
    ChapterCanvas::instance().OnClickListItem(chapter);
    SoundManager::instance().PlaySFX("GridOn");
}

void ChapterCanvasListItem::OnClickStoryButton() {
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    if (!row) return;
    // The tooltip opens toward the middle of the screen: at y 300 of 1000 it goes above the button
    // and is moved up by 26, at y 700 below it and down by 26.
    const bool isLow = transform().position().y < float(Screen::size().y) / 2;
    TooltipCanvas::Show(true, isLow ? TooltipCanvas::Top : TooltipCanvas::Bottom,
                        "<b>" + GetString(row->nameId) + "</b>\n" + GetString(row->descriptionId), 400, storyButton,
                        {0, isLow ? 26 : -26});
}
