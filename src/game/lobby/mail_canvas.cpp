/*
 * Lists the letters of the account and hands out their rewards, singly or all with one touch.
 * Taking all is a chain: TakeNext clicks a letter, and OnTaken books its reward into the sum,
 * rebuilds the list and calls TakeNext again until nothing more fits. _takesAll says that the
 * chain is running, _came holds what it has brought, and _rest starts the short wait after which
 * OnUpdate goes home. Items are reused by each RefreshGrid, so a list from Letters is good only
 * until then.
 */
#include "game/lobby/mail_canvas.h"

#include <utility>

#include "data/shop_rows.h"
#include "data/utc_time.h"
#include "engine/core/remaining_time.h"
#include "engine/ui/layout/boxes.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/rect.h"
#include "game/account/mail_data.h"
#include "game/account/server_time.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/sure_hero.h"
#include "game/lobby/introductions.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_free_item.h"
#include "game/shop/daily_shop/daily_shop_data.h"

namespace {

constexpr float kReadSeconds = 2.5f, kRestSeconds = 1;  // the note stays when he is home again

}  // namespace

void MailCanvas::Describe(Fields& fields) {
    LobbyScreen::Describe(fields);
    fields.Add<&MailCanvas::emptyMailObject, &MailCanvas::takeButtonObject, &MailCanvas::boxButtonObject,
               &MailCanvas::currencySmallInfo, &MailCanvas::contentItemPrefab, &MailCanvas::contentRootRectTransform,
               &MailCanvas::OnClickTakeButton, &MailCanvas::OnClickBoxButton>();
}

void MailCanvas::OnEnabled() {
    _rest = 0;
    _isPassing = false;
    // Still set if the screen was switched off in the middle of taking all. The chain does not go
    // on after that, but the sum so far is told.
    const bool hasOpenedBox = std::exchange(_takesAll, false);
    RefreshGrid();
    LobbyScreen::OnEnabled();
    if (hasOpenedBox) TellWhatCame();
}

/// Whoever has taken the last one has nothing left to do here.
void MailCanvas::OnUpdate() {
    if (IsDue(_rest)) OnClickHomeButton();
}

/// Notices stand above letters with a reward.
void MailCanvas::RefreshGrid() {
    _container.HideAll();
    const std::vector<MyMailData>& mails = MailData::instance().listMyMailData;
    for (const bool withReward : {false, true})
        for (const MyMailData& mail : mails) AddLetter(mail, withReward);
    ShowWhetherEmpty();
}

void MailCanvas::ShowWhetherEmpty() {
    const std::vector<MailCanvasListItem*> letters = Letters();
    emptyMailObject->SetActive(letters.empty());
    const bool hasGifts = std::ranges::any_of(letters, &MailCanvasListItem::HasReward);
    takeButtonObject->SetActive(hasGifts);
    // The box button takes the place of the take button, so the two are never shown together.
    boxButtonObject->SetActive(!hasGifts && CashShopCanvas::IsBoxForBeginner());
}

std::vector<MailCanvasListItem*> MailCanvas::Letters() const {
    std::vector<MailCanvasListItem*> letters;
    for (const Ref<MailCanvasListItem>& item : _container.items())
        if (item->object().activeSelf()) letters.push_back(item.Get());
    return letters;
}

void MailCanvas::AddLetter(const MyMailData& mail, bool withReward) {
    const MailCreateInfo* info = MailData::instance().FindCreateMailInfo(mail.id);
    // Each letter passes in only one of the two rounds of RefreshGrid: without a type it is a
    // notice, with one it has a reward.
    if (mail.id == "un" || mail.got != 0 || !info || info->tp.empty() == withReward) return;
    // These values stand if the date cannot be read. A validTime of 1 lies long in the past, so a
    // reward letter is then left out, while a notice still appears with day 0.
    std::int64_t received = 0, validTime = 1;
    int receiveDay = 0;
    if (ParseUtc(mail.rcvDat, received)) {
        receiveDay = UtcDateOf(received).day;
        // Counted from the moment of receipt, not from midnight: with ti 7 the letter ends exactly
        // seven days later.
        validTime = received + info->ti * kDay;
    }
    if (withReward && validTime <= ServerTime::UtcNow()) return;
    _container.GetCachedItem(contentItemPrefab, contentRootRectTransform)->Initialize(*info, receiveDay, validTime);
}

void MailCanvas::OnClickListItem(const std::string& id, int receiveDay) {
    // Touching the selected letter again closes it, and touching another one moves the selection
    // there. The day is compared too, because the same id can arrive on several days.
    for (const Ref<MailCanvasListItem>& item : _container.items())
        item->ShowSelectObject(item->id == id && item->receiveDay == receiveDay && !item->IsSelected());
}

void MailCanvas::TakeIfShown() {
    if (!IsShown()) return;
    instance()._isPassing = true;
    instance().OnClickTakeButton();
}

void MailCanvas::OnClickTakeButton() {
    _came = {};
    TakeNext();
}

void MailCanvas::TakeNext() {
    MailCanvasListItem* next = nullptr;
    // The first letter with room wins. If none has room, the last one with a reward remains; it is
    // clicked too, but _takesAll is then false and the chain ends.
    for (MailCanvasListItem* letter : Letters())
        if (letter->HasReward() && (!next || next->LacksRoom())) next = letter;
    // Must be set before the click, because OnTaken reads it to tell the chain from a single
    // touch.
    _takesAll = next && !next->LacksRoom();
    if (next) next->OnClickRewardButton();
}

void MailCanvas::OnClickBoxButton() {
    OnClickHomeButton();
    CashShopCanvas::ShowForBox();
}

/// All that one touch has brought, in one sum, and what the Pearls are for.
void MailCanvas::TellWhatCame() const {
    const std::string sum = TellReward(_came);
    if (sum.empty()) return;
    std::string words = GetString("MailUI_YouGet", sum);
    if (_came.dia > 0 && SureHero::PearlsLackingAfter(0) > 0)
        words += '\n' + GetString("GameUI_BoxGoal", CurrencyData::instance().dia,
                                  CashShopCanvas::CharacterBox().requiredDiamond);
    ToastCanvas::instance().ShowToast(words, kReadSeconds);
}

/// All that is free today comes with one touch, once he knows that the shop gives something away.
void MailCanvas::TakeFromShop() {
    const DailyShopData& shop = DailyShopData::instance();
    if (!shop.IsFreeItemWaiting() || !Introductions::IsKnown(Introductions::Shop)) return;
    // Copied before the request and captured by value, so the sum gets what was offered even if
    // the shop has moved on when the answer comes.
    const DailyFreeItemInfo gift = *shop.GetTodayFreeItemData();
    DailyFreeItem::Take(Bind([this, gift] {
        currencySmallInfo->RefreshInfo();
        // The letters are still in _came, so this second note names them and the gift together.
        _came.Add(gift.cd, gift.cn);
        TellWhatCame();
    }));
}

void MailCanvas::OnTaken(const std::string& id, int receiveDay, const CurrencyReward& reward) {
    // A letter touched by itself starts a new sum. In the chain the sum grows: letters of 100 and
    // 50 gold are told as 150.
    if (!_takesAll) _came = {};
    _came.gold += reward.gold, _came.dia += reward.dia;
    _came.energy += reward.energy, _came.returnScroll += reward.returnScroll;
    const auto isTaken = [&](const MailCanvasListItem* letter) {
        return letter->id == id && letter->receiveDay == receiveDay;
    };
    // Place and heights must be taken before RefreshGrid, which removes the taken letter from the
    // list.
    const std::vector<MailCanvasListItem*> before = Letters();
    const std::ptrdiff_t place = std::ranges::find_if(before, isTaken) - before.begin();
    const Rect* list = Rect::Around(*contentRootRectTransform);
    const float row =
        contentItemPrefab->Get<LayoutElement>()->minHeight + contentRootRectTransform->Get<Grid>()->spacing.y;
    // A long list moves up from below, a short one stands on the ground and sinks.
    const float up = std::clamp(list->height() - Rect::Around(*contentRootRectTransform->parent())->height(), 0.f, row);
    RefreshGrid();
    // Read before TakeNext, which clears _takesAll when it finds nothing. Letters left for lack of
    // room keep the take button shown, so the shop's gift then waits.
    const bool tookAll = _takesAll && !takeButtonObject->activeSelf();
    if (_takesAll) TakeNext();
    if (_takesAll) return;  // the next one is on its way
    TellWhatCame();
    if (tookAll) TakeFromShop();
    currencySmallInfo->RefreshInfo();
    const std::vector<MailCanvasListItem*> now = Letters();
    if (_isPassing || (now.empty() && !boxButtonObject->activeSelf())) _rest = kRestSeconds;
    // Rows before and after the gap start one row height apart, which closes it. With a row of 120
    // and up 80, those above come from 40 and those below from -80; with up 0 it is 120 and 0.
    for (std::ptrdiff_t i = 0; i < std::ssize(now); ++i) now[std::size_t(i)]->ComeFrom(i < place ? row - up : -up);
}
