#include "game/lobby/mail_canvas.h"

#include "data/utc_time.h"
#include "game/account/mail_data.h"
#include "game/account/server_time.h"

void MailCanvas::Describe(Fields& fields) {
    LobbyScreen::Describe(fields);
    fields.Add<&MailCanvas::emptyMailObject, &MailCanvas::hintObject, &MailCanvas::contentItemPrefab,
               &MailCanvas::contentRootRectTransform>();
}

void MailCanvas::OnEnabled() {
    RefreshGrid();
    LobbyScreen::OnEnabled();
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
    const auto& items = _container.items();
    const bool isAny =
        std::any_of(items.begin(), items.end(), [](const auto& item) { return item->object().activeSelf(); });
    emptyMailObject->SetActive(!isAny);
    hintObject->SetActive(isAny);
}

void MailCanvas::AddLetter(const MyMailData& mail, bool withReward) {
    const MailCreateInfo* info = MailData::instance().FindCreateMailInfo(mail.id);
    if (mail.id == "un" || mail.got != 0 || !info || info->tp.empty() == withReward) return;
    std::int64_t received = 0, validTime = 1;
    int receiveDay = 0;
    if (ParseUtc(mail.rcvDat, received)) {
        receiveDay = UtcDateOf(received).day;
        validTime = received + info->ti * kDay;
    }
    if (withReward && validTime <= ServerTime::UtcNow()) return;
    _container.GetCachedItem(contentItemPrefab, contentRootRectTransform)->Initialize(*info, receiveDay, validTime);
}

void MailCanvas::OnClickListItem(const std::string& id, int receiveDay) {
    for (const Ref<MailCanvasListItem>& item : _container.items())
        item->ShowSelectObject(item->id == id && item->receiveDay == receiveDay && !item->IsSelected());
}
