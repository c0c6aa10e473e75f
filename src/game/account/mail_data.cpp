/*
 * Holds the player's mails and, joined to them by id, the definitions of what each kind brings.
 * OnRecvMailData() fills both lists, and OnRecvRefreshMail() replaces the mails and, if new ones
 * came, the definitions. CheckAdd() and CheckRemove() change no list: they only find out whether a
 * renewal is worth asking for early. OnUpdate() drives the rest, sending the request once
 * mailRefreshTime has come and moving the maintenance notices on. Times are measured by ServerTime
 * throughout.
 */
#include "game/account/mail_data.h"

#include "data/game_rules.h"
#include "data/record_names.h"
#include "data/utc_time.h"
#include "game/account/account_news.h"
#include "game/account/account_records.h"
#include "game/account/connection_dialogs.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/basics/dialogs/maintenance_canvas.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr std::int64_t kMinute = 60 * kSecond;
constexpr float kNoticeAlpha = 0.8f;
constexpr const char* kDaily = "ev";
constexpr const char* kMaintenance = "un";

std::vector<MailCreateInfo> ReadCreateInfo(const std::string& text) {
    std::vector<MailCreateInfo> list;
    const Json json = Json::ParseOrNull(text);
    for (const Json& entry : json.elements()) {
        const auto whole = [&](const char* key) { return entry[key].ToInt(); };
        const auto word = [&](const char* key) { return entry[key].ToText(); };
        // These go in by position, so their order must be that of the fields in MailCreateInfo;
        // two swapped numbers would still compile.
        list.push_back({word("id"), whole("sy"), whole("sm"), whole("sd"), whole("ey"), whole("em"), whole("ed"),
                        word("tp"), word("vl"), whole("cn"), word("nm"), word("de"), whole("ti"), whole("cc"),
                        word("ci")});
    }
    return list;
}

std::vector<MyMailData> ReadMyMail(const std::string& text) {
    std::vector<MyMailData> list;
    const Json json = Json::ParseOrNull(text);
    for (const Json& entry : json.elements())
        list.push_back({entry["id"].ToText(), entry["rcvDat"].ToText(), entry["got"].ToInt()});
    return list;
}

std::int64_t FirstMoment(const MailCreateInfo& info) {
    return UtcMidnight({info.sy, info.sm, info.sd});
}
// The midnight at which the last day begins, so that day itself is already outside: with an end on
// the 31st the window closes at 0:00 on the 31st.
std::int64_t LastMoment(const MailCreateInfo& info) {
    return UtcMidnight({info.ey, info.em, info.ed});
}

}  // namespace

void MailData::OnRecvMailData(const Json& titleData, const Json& userReadOnlyData, const Json& playerStatistics,
                              bool newlyCreated) {
    int highestPlayChapter = 0;
    ReadStatistic(playerStatistics, Record::kHighestPlayChapter, highestPlayChapter);
    _listMailCreateInfo = ReadCreateInfo(titleData["mail"].ToText());
    listMyMailData = ReadMyMail(RecordText(userReadOnlyData, Record::kMails));
    CalcNextRefreshTime();
    // Has to follow CalcNextRefreshTime(), which would overwrite the earlier time set here. A
    // renewal is then due at once, or after a minute for a new player.
    if (CheckAdd(highestPlayChapter) || (!newlyCreated && CheckRemove()))
        mailRefreshTime = ServerTime::UtcNow() + (newlyCreated ? kMinute : 0);
    // Only noted here; UpdateServerMaintenance() looks into it once there are dialogs to show a
    // notice in.
    _checkMaintenance = true;
}

const MailCreateInfo* MailData::FindCreateMailInfo(const std::string& id) const {
    for (const MailCreateInfo& info : _listMailCreateInfo)
        if (info.id == id) return &info;
    return nullptr;
}

/// Every five minutes, and right after midnight, when the daily mail is due.
void MailData::CalcNextRefreshTime() {
    const std::int64_t now = ServerTime::UtcNow();
    const std::int64_t midnight = ServerTime::NextMidnight(now);
    // At 23:50 the next renewal is due at 23:55, at 23:57 it is due at 0:00:03.
    mailRefreshTime = now + 5 * kMinute >= midnight ? midnight + 3 * kSecond : now + 5 * kMinute;
}

// Each call moves the time on, so several in quick succession end in one request.
void MailData::RefreshMailListImmediate() {
    mailRefreshTime = ServerTime::UtcNow() + kSecond / 2;
}

// Both ends count as inside. Mails already taken count too, which keeps them from being delivered
// again; one with an unreadable date does not.
bool MailData::HasMailOf(const std::string& id, std::int64_t from, std::int64_t to) const {
    return std::any_of(listMyMailData.begin(), listMyMailData.end(), [&](const MyMailData& mail) {
        std::int64_t received = 0;
        return mail.id == id && ParseUtc(mail.rcvDat, received) && received >= from && received <= to;
    });
}

/// Whether the back end has something to deliver.
bool MailData::CheckAdd(int highestPlayChapter) const {
    const std::int64_t now = ServerTime::UtcNow();
    const std::int64_t today = UtcMidnight(UtcDateOf(now));
    return std::any_of(_listMailCreateInfo.begin(), _listMailCreateInfo.end(), [&](const MailCreateInfo& info) {
        const std::int64_t first = FirstMoment(info), last = LastMoment(info);
        if (now < first || now > last || highestPlayChapter < info.cc) return false;
        if (!info.ci.empty() && info.ci != PlayFabApiManager::instance().playFabId) return false;
        // The daily mail is due again each day, so only today's counts. Any other comes once in
        // its whole window, whenever in it that was.
        return info.id == kDaily ? !HasMailOf(kDaily, today, today + kDay) : !HasMailOf(info.id, first, last);
    });
}

/// Whether the back end has something to throw away.
bool MailData::CheckRemove() const {
    const std::int64_t now = ServerTime::UtcNow();
    return std::any_of(listMyMailData.begin(), listMyMailData.end(), [&](const MyMailData& mail) {
        const MailCreateInfo* info = FindCreateMailInfo(mail.id);
        std::int64_t received = 0;
        // Without a definition or a readable date nobody can tell how long it should stay, so it
        // goes.
        if (!info || !ParseUtc(mail.rcvDat, received)) return true;
        const std::int64_t end = received + info->ti * kDay + kLetterGraceMinutes * kMinute;
        // A lapsed mail other than the daily one stays until its window has closed, because
        // CheckAdd() would otherwise miss it and want it delivered again. One that is kept 3 days,
        // came on the 1st and has a window up to the 31st lies there until the 31st.
        return now > end && (mail.id == kDaily || now > LastMoment(*info));
    });
}

int MailData::GetReceivableMailPresentCount(const std::string& currency) const {
    const std::int64_t now = ServerTime::UtcNow();
    return int(std::count_if(listMyMailData.begin(), listMyMailData.end(), [&](const MyMailData& mail) {
        const MailCreateInfo* info = FindCreateMailInfo(mail.id);
        if (mail.id == kMaintenance || mail.got != 0 || !info || info->tp.empty()) return false;
        if (!currency.empty() && info->vl != currency) return false;
        std::int64_t received = 0;
        // The grace minutes are left out here but granted in OnRecvGetMail(), so a gift taken at
        // the last moment can still be marked when the answer comes late.
        return !ParseUtc(mail.rcvDat, received) || now <= received + info->ti * kDay;
    }));
}

bool MailData::IsWorthAVisit() const {
    constexpr int kSeveral = 3;
    return GetReceivableMailPresentCount() >= kSeveral ||
           std::ranges::any_of(listMyMailData,
                               [](const MyMailData& mail) { return mail.id == kDaily && mail.got == 0; });
}

bool MailData::OnRecvGetMail(const std::string& id, int receiveDay, const std::string& tp) {
    for (MyMailData& mail : listMyMailData) {
        const MailCreateInfo* info = FindCreateMailInfo(id);
        if (mail.id != id || mail.got == 1 || !info || info->tp != tp) continue;
        std::int64_t received = 0;
        if (ParseUtc(mail.rcvDat, received)) {
            // Daily mails of several days lie side by side under one id, and only the day tells
            // them apart. For other mails `receiveDay` is not looked at.
            if (id == kDaily && UtcDateOf(received).day != receiveDay) continue;
            // One of last month may still lie beside this month's.
            if (ServerTime::UtcNow() > received + info->ti * kDay + kLetterGraceMinutes * kMinute) continue;
        }
        mail.got = 1;
        return true;
    }
    return false;
}

void MailData::OnRecvRefreshMail(bool deleted, bool added, bool modified, const std::string& dat,
                                 const std::string& mtd) {
    listMyMailData = ReadMyMail(dat);
    // An empty `mtd` leaves the known definitions in place. New ones must be in before
    // CheckServerMaintenance(), which reads the start from them.
    if (!mtd.empty()) _listMailCreateInfo = ReadCreateInfo(mtd);
    if (!deleted && !added && !modified) return;
    CheckServerMaintenance();
    AccountNews::mailChanged(added);
}

void MailData::OnUpdate() {
    const std::int64_t now = ServerTime::UtcNow();
    if (mailRefreshTime != 0 && now >= mailRefreshTime) {
        // Set before the request goes out, or every update until the answer would send another.
        CalcNextRefreshTime();
        PlayFabApiManager::instance().RequestRefreshMailList(
            int(_listMailCreateInfo.size()),
            Bind([this](bool deleted, bool added, bool modified, const std::string& dat, const std::string& mtd) {
                OnRecvRefreshMail(deleted, added, modified, dat, mtd);
            }));
    }
    UpdateServerMaintenance(now);
}

/// Finds the next maintenance that a mail announces, and what is to be said about it next.
void MailData::CheckServerMaintenance() {
    // Must fall from large to small, as the first mark still ahead is taken. For a start at 12:00
    // and now 11:40, the marks at 11:00 and 11:30 are past, so the alarm is set to 11:45 and says
    // 15.
    constexpr int kAnnouncedMinutes[] = {60, 30, 15, 10, 5, 3, 2};
    const std::int64_t now = ServerTime::UtcNow();
    _maintenanceAlarmTime = _maintenanceTime = 0;
    for (const MyMailData& mail : listMyMailData) {
        const MailCreateInfo* info = mail.id == kMaintenance ? FindCreateMailInfo(mail.id) : nullptr;
        // A last day of the 10th and `cn` = 840 give 14:00 on the 10th. Other mails get 0, which
        // is past and so skipped.
        const std::int64_t start = info ? LastMoment(*info) + info->cn * kMinute : 0;
        if (start <= now) continue;
        for (const int minutes : kAnnouncedMinutes) {
            if (now >= start - minutes * kMinute) continue;
            _maintenanceAlarmTime = start - minutes * kMinute;
            _maintenanceAlarmMinutes = minutes;
            return;
        }
        // All marks are past, so less than two minutes are left: the last notice goes up now, and
        // the connection is dealt with 3 seconds after the start.
        _maintenanceTime = start + 3 * kSecond;
        return MaintenanceCanvas::Show(true, GetString("GameUI_MaintenanceReached"), 180, kNoticeAlpha);
    }
    MaintenanceCanvas::Show(false);
}

void MailData::UpdateServerMaintenance(std::int64_t now) {
    if (!HasDialogs()) return;
    // Stands after the check for dialogs, so that the note is kept until there are some.
    if (std::exchange(_checkMaintenance, false)) CheckServerMaintenance();
    if (_maintenanceAlarmTime != 0 && now > _maintenanceAlarmTime) {
        MaintenanceCanvas::Show(true, GetString("GameUI_Maintenance", _maintenanceAlarmMinutes), 10, kNoticeAlpha);
        // The mark just announced is past by now, so this finds the next one, or after the last of
        // them puts up the final notice.
        CheckServerMaintenance();
    }
    if (_maintenanceTime != 0 && now > _maintenanceTime) {
        // Cleared first, so that the error is handled once and not at each update.
        _maintenanceTime = 0;
        PlayFabApiManager::instance().HandleCommonError();
    }
}
