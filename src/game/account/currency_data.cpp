/*
 * Keeps the balances of the account and lets energy grow between the answers of the back end.
 * Answers replace the balances and set the time of the next unit; OnUpdate then adds units as they
 * fall due, until the maximum is reached. Spending and refilling first call OnUpdate, so both work
 * on a balance that is up to date. The recharge time means something only while the recharging
 * flag is set.
 */
#include "game/account/currency_data.h"

#include "data/utc_time.h"
#include "game/account/account_news.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"

namespace {

constexpr int kMostUnitsPerFrame = 120;  // after a long pause the rest follows in the next frames
constexpr int kManyUnits = 5;

struct Balance {
    const char* code;
    int CurrencyData::*field;
};
// Reading an answer and forgetting the account both walk this table, so a balance absent from it
// would neither be loaded nor cleared.
constexpr Balance kBalances[] = {{"GO", &CurrencyData::gold},         {"EN", &CurrencyData::energy},
                                 {"DI", &CurrencyData::dia},          {"LE", &CurrencyData::legendKey},
                                 {"EQ", &CurrencyData::equipBoxKey},  {"LQ", &CurrencyData::legendEquipKey},
                                 {"RE", &CurrencyData::returnScroll}, {"DA", &CurrencyData::dailyDiaRemainCount}};

std::int64_t TimeToGetOneEnergy() {
    // A unit that takes no time would fill the energy at once.
    return kSecond * std::max(1, TableDataManager::instance().GetGlobalConstantInt("TimeSecToGetOneEnergy"));
}

}  // namespace

int CurrencyReward::AmountOf(const std::string& code, int count) {
    return code == CurrencyData::GoldCode() ? PlayerData::instance().GoldOfToday(count) : count;
}

void CurrencyReward::Add(const std::string& code, int count) {
    // Any code other than gold, diamonds and energy is counted as a return scroll.
    int& amount = code == CurrencyData::GoldCode()      ? gold
                  : code == CurrencyData::DiamondCode() ? dia
                  : code == CurrencyData::EnergyCode()  ? energy
                                                        : returnScroll;
    amount += AmountOf(code, count);
}

void CurrencyData::OnRecvCurrencyData(const Json& userVirtualCurrency, const Json& userVirtualCurrencyRechargeTimes) {
    // The present balance is passed as the fallback for a code without a usable number.
    for (const Balance& balance : kBalances)
        this->*balance.field = userVirtualCurrency[balance.code].ToInt(this->*balance.field);
    const Json* recharge = userVirtualCurrencyRechargeTimes.Find(EnergyCode());
    if (!recharge) return;
    energyMax = (*recharge)["RechargeMax"].ToInt();
    if (energy >= energyMax) {
        _rechargingEnergy = false;
    } else if ((*recharge)["SecondsToRecharge"].ToInt() > 0) {
        _rechargingEnergy = ParseUtc((*recharge)["RechargeTime"].ToText(), _energyRechargeTime);
        _energyRechargeTime += kSecond;  // it is cut to seconds, and no unit may be here before the back end has it
    }
}

void CurrencyData::ForgetAccount() {
    if (energyMax > 0) CancelEnergyNotification();  // that of the last start may belong to whoever signs in now
    for (const Balance& balance : kBalances) this->*balance.field = 0;
    energyMax = 0;
    _rechargingEnergy = false;
}

void CurrencyData::OnUpdate() {
    if (!_rechargingEnergy || !TableDataManager::Exists()) return;
    const std::int64_t now = ServerTime::UtcNow();
    int added = 0;
    // With the next unit due at T and now at T plus 2.5 units, three are added and the next is due
    // at T plus 3 units. The time moves on by whole units, not from now, so the half unit is not
    // lost.
    while (_rechargingEnergy && now >= _energyRechargeTime && added < kMostUnitsPerFrame) {
        ++added;
        ++energy;
        _rechargingEnergy = energy < energyMax;
        _energyRechargeTime += TimeToGetOneEnergy();
    }
    if (added > kManyUnits) AccountNews::energyChanged();
}

std::int64_t CurrencyData::TimeUntilEnergy(int amount) const {
    if (energy >= amount) return 0;
    // With 3 units and 5 wanted, this is the wait for the next unit plus one full unit.
    return _energyRechargeTime - ServerTime::UtcNow() + (amount - energy - 1) * TimeToGetOneEnergy();
}

bool CurrencyData::UseEnergy(int amount) {
    OnUpdate();  // what is due has grown before, also on a device that has just woken up
    if (energy < amount) return false;
    const bool wasFull = energy >= energyMax;
    energy -= amount;
    if (energy >= energyMax) return true;
    // Only a balance that was full starts a new wait; otherwise the running one goes on. With a
    // maximum of 30, spending 5 of 35 leaves 30 and starts nothing, while 5 of 32 leaves 27 and
    // does.
    if (wasFull) {
        _energyRechargeTime = ServerTime::UtcNow() + TimeToGetOneEnergy();
        _rechargingEnergy = true;
    }
    RenewNotification();
    return true;
}

void CurrencyData::OnRecvRefillEnergy(int refillAmount) {
    // With 28 of 30, one unit due and a refill of 5, this gives 34. Without this step the refill
    // would stop the recharging at 33 and the due unit would be lost.
    OnUpdate();
    energy += refillAmount;
    if (energy >= energyMax) _rechargingEnergy = false;
    RenewNotification();
    AccountNews::energyChanged();
}

Routine CurrencyData::DelayedSyncEnergyRechargeTime(float delay) {
    co_await Seconds(delay);
    if (CurrentScene::IsInLobby()) co_return;
    PlayFabApiManager::instance().RequestSyncEnergyRechargeTime();
}
