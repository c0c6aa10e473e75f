#pragma once
#include <string>

/// What a run has brought, as the back end has accepted it.
struct RunOutcome {
    bool clear = false;  ///< the chapter's last boss fell
    int clearedStage = 0;
    int gold = 0;
    int seals = 0;
    std::string newCharacterId;   ///< of the one who joins with the chapter
    std::string itemGrantString;  ///< as the back end names the items

    /// Books it on the device by the back end's rule.
    void Apply() const;
};

/// Reports a run that is over and whose program ended before the report was answered. False when there is none.
///
/// `reportedLate` of ClientSaveData says when that is done. Whether the account was read before or after the back end
/// had booked the run is not known: it has to be read again.
bool ReportLateRun();
