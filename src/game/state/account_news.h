#pragma once
#include <string>
#include <vector>

#include "data/json.h"

// Who else wants to know when the account changes. Models and screens of other features are told from here, so that the
// player's state itself knows none of them.

/// `payload` is the login reply.
void TellLogin(const Json& payload, bool newlyCreated);
/// Events of the lobby that the account has seen or has still to see, as JSON.
void TellServerEvents(const std::string& json);
void TellNewDay();
void TellDailyShopBought(const std::string& date, int slotId);
void TellDailyShopSlotUnlocked();
void TellDailyFreeItemTaken(const std::string& date);

// Screens that show what has changed, where they are open.
void TellEnergyChanged();
void TellBalanceChanged();
void TellMailChanged(bool added);
void TellInquiriesChanged();
void TellFreePurifyLapsed();
/// With a quest that is done and waits for its reward.
void TellQuestListArrived();
void TellQuestDayEnded();
void TellNewEquipSeen();
/// Items were put on of themselves; the sums are of their main values before and now.
void TellAutoEquipped(const std::vector<int>& slotTypes, float sumPrevValue, float sumNextValue);
void TellNothingToEquip();
/// A slot that was empty has its first item.
void TellEmptySlotEquipped();
/// The diamond for trying out a character; `later` when it had been played before there was one.
void TellExperienceRewarded(bool later);
/// `minutes` before a maintenance; 0 when it is about to begin, -1 when there is none.
void TellMaintenance(int minutes);
