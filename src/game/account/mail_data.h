#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/json.h"
#include "engine/core/instances.h"

/// What a kind of mail brings, to whom and when.
struct MailCreateInfo {
    std::string id;  ///< "ev" is the daily mail, "un" announces a maintenance
    int sy = 0, sm = 0, sd = 0;
    int ey = 0, em = 0, ed = 0;
    std::string tp;  ///< "cu" currency, "be" equipment, empty for nothing
    std::string vl;  ///< currency code, or the grade of the equipment box
    int cn = 0;      ///< amount; for "un" the minutes from the last day's start to the maintenance
    std::string nm;  ///< string ids of name and description
    std::string de;
    int ti = 0;      ///< days for which a mail is kept
    int cc = 0;      ///< highest chapter that it takes
    std::string ci;  ///< the one player who gets it; empty for everybody
};

/// A mail that the player has got.
struct MyMailData {
    std::string id;
    std::string rcvDat;  ///< when it came
    int got = 0;         ///< 1: the reward has been taken
};

/// The mailbox. It is renewed every five minutes, and announces a maintenance while it comes closer.
class MailData final : public ProcessInstance<MailData> {
public:
    std::vector<MyMailData> listMyMailData;
    std::int64_t mailRefreshTime = 0;

    void OnRecvMailData(const Json& titleData, const Json& userReadOnlyData, const Json& playerStatistics,
                        bool newlyCreated);
    const MailCreateInfo* FindCreateMailInfo(const std::string& id) const;
    /// Gifts that wait, all of them or those of one currency.
    int GetReceivableMailPresentCount(const std::string& currency = "") const;
    /// Today's letter waits, or several do. One from the road can wait for company.
    bool IsWorthAVisit() const;
    /// Marks it as taken; false when there is no such mail to take. `receiveDay` is the day of the month.
    bool OnRecvGetMail(const std::string& id, int receiveDay, const std::string& tp);
    void RefreshMailListImmediate();
    void OnRecvRefreshMail(bool deleted, bool added, bool modified, const std::string& dat, const std::string& mtd);

    void OnUpdate() override;

private:
    void CalcNextRefreshTime();
    bool CheckAdd(int highestPlayChapter) const;
    bool CheckRemove() const;
    bool HasMailOf(const std::string& id, std::int64_t from, std::int64_t to) const;
    void CheckServerMaintenance();
    void UpdateServerMaintenance(std::int64_t now);

    std::vector<MailCreateInfo> _listMailCreateInfo;
    bool _checkMaintenance = false;
    // A maintenance that comes closer; 0 when there is nothing to wait for.
    std::int64_t _maintenanceAlarmTime = 0;
    int _maintenanceAlarmMinutes = 0;
    std::int64_t _maintenanceTime = 0;
};
