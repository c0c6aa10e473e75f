#pragma once
#include <string>

/// What a run has brought, as the back end has accepted it.
struct RunOutcome {
    bool clear = false;  ///< the chapter's last boss fell
    int clearedStage = 0;
    int gold = 0;
    int seals = 0;
    std::string newCharacterId;   ///< of the one who joins with the chapter; of all who waited at lamps, by actor
    std::string itemGrantString;  ///< as the back end names the items

    /// Until the chest of the day opens: whatever else a run brings is worth nothing today.
    static int SealsMissing();
    /// Books it on the device by the back end's rule.
    void Apply() const;
};

/// Settles a run that is over and whose program ended before that was answered: reports it, or pulls the player back to
/// the well to which he had tied a line. False when there is none.
///
/// It is done when the save is that of a run that is over no more. Whether the account was read before or after the
/// back end had booked it is not known: it has to be read again.
bool SettleLateRun();
