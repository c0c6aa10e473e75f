#pragma once
#include <cstdint>
#include <string>

#include "data/json.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// What a reward adds to the wallet.
struct CurrencyReward {
    int gold = 0, dia = 0, energy = 0, returnScroll = 0;

    /// By the codes of rewards.
    void Add(const std::string& code, int count);
    /// Gold counts as much as it is worth to who has come so far.
    static int AmountOf(const std::string& code, int count);
};

/// The wallet. Whoever sends a request books its amounts here once the back end has accepted. Energy grows by itself.
class CurrencyData final : public ProcessInstance<CurrencyData> {
public:
    enum eCurrencyType { Diamond, Gold };
    static constexpr int EnergyNotificationId = 10001;

    static const char* GoldCode() { return "GO"; }
    static const char* DiamondCode() { return "DI"; }
    static const char* EnergyCode() { return "EN"; }

    int gold = 0;
    int energy = 0;
    int energyMax = 0;  ///< it may stand higher, but does not grow there by itself
    int dia = 0;
    int legendKey = 0;
    int returnScroll = 0;
    int equipBoxKey = 0;
    int legendEquipKey = 0;
    int GetAmount(eCurrencyType currencyType) const { return currencyType == Gold ? gold : dia; }
    int dailyDiaRemainCount = 0;  ///< days on which the daily package still pays

    /// Balances by code, and {"EN": {RechargeMax, SecondsToRecharge, RechargeTime}}.
    void OnRecvCurrencyData(const Json& userVirtualCurrency, const Json& userVirtualCurrencyRechargeTimes);
    void ForgetAccount();

    /// For a run that starts; false when there is too little.
    bool UseEnergy(int amount);
    void OnRecvRefillEnergy(int refillAmount);
    /// When the next unit comes.
    std::int64_t energyRechargeTime() const { return _energyRechargeTime; }
    /// How long it takes until there is so much by itself; 0: it is there.
    std::int64_t TimeUntilEnergy(int amount) const;

    void ReserveEnergyNotification();
    void CancelEnergyNotification();
    /// Another device may have used some, and the player have chosen another language.
    void RenewNotification();
    /// Takes the balances from the back end again, some time after a run has begun.
    static Routine DelayedSyncEnergyRechargeTime(float delay);

    void OnUpdate() override;

private:
    bool _rechargingEnergy = false;
    std::int64_t _energyRechargeTime = 0;
};
