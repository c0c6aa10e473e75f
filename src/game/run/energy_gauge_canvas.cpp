/*
 * Shows the player's energy as a bar, a number and a countdown to the next refill, placed where
 * the gate pillar stands. RefreshEnergy copies the wallet into the widgets and starts the
 * countdown if the energy is not full. OnUpdate then runs that countdown, and once it has ended
 * waits for the wallet's number to change before it refreshes again. SlideAside follows from
 * whether the countdown text is empty.
 */
#include "game/run/energy_gauge_canvas.h"

#include <fmt/format.h>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/basics/table_data_manager.h"
#include "game/run/gate_pillar.h"
#include "game/run/told_nearby.h"

namespace {

constexpr const char* kMattered = "_OilMattered";

}  // namespace

bool EnergyGaugeCanvas::HasMattered() {
    // Asking also records: once the energy was seen below two walks, the answer stays true, even
    // after a refill.
    const int twoWalks = 2 * TableDataManager::instance().GetGlobalConstantInt("RequiredEnergyToPlay");
    if (CurrencyData::instance().energy < twoWalks) OwnRecords::Set(kMattered, 1);
    return OwnRecords::Get(kMattered) > 0;
}

void EnergyGaugeCanvas::Describe(Fields& fields) {
    using E = EnergyGaugeCanvas;
    fields.Add<&E::offsetRootTransform, &E::energyRatioSlider, &E::energyText, &E::fillRemainTimeText, &E::note>();
}

void EnergyGaugeCanvas::OnCreated() {
    _defaultOffsetX = offsetRootTransform->transform.localPosition().x;
}

void EnergyGaugeCanvas::OnStart() {
    transform().SetPosition(GatePillar::instance().transform().position());
    RefreshEnergy();
}

void EnergyGaugeCanvas::RefreshEnergy() {
    if (PlayerData::instance().clientOnly) return;
    const CurrencyData& wallet = CurrencyData::instance();
    energyRatioSlider->SetValue(wallet.energyMax > 0 ? float(wallet.energy) / float(wallet.energyMax) : 0);
    energyText->text = fmt::format("{}/{}", wallet.energy, wallet.energyMax);
    if (!HasMattered()) note->distance = 0;
    note->isUrgent = wallet.energy < 2 * TableDataManager::instance().GetGlobalConstantInt("RequiredEnergyToPlay");
    _lastCurrent = wallet.energy;
    _needUpdate = wallet.energy < wallet.energyMax;
    _needRefresh = false;
    _nextFillDateTime = wallet.energyRechargeTime();
    // No count of seconds is -1, so the next UpdateRemainTime writes its text even if the number
    // is the same as before.
    _lastRemainTimeSecond = -1;
    if (!_needUpdate) fillRemainTimeText->text = "";
}

void EnergyGaugeCanvas::OnUpdate() {
    if (PlayerData::instance().clientOnly) return;
    if (_needUpdate) UpdateRemainTime();
    if (_needRefresh && CurrencyData::instance().energy != _lastCurrent) RefreshEnergy();
    SlideAside();
}

void EnergyGaugeCanvas::UpdateRemainTime() {
    // Rounds up: 1 ms left gives 1000 / 1000 = 1 and shows 0:01, so 0:00 appears only when the
    // time has come.
    const int seconds = int((_nextFillDateTime - ServerTime::UtcNow() + 999) / 1000);
    if (seconds <= 0) {
        _needUpdate = false;
        _needRefresh = true;  // the wallet counts for itself
        fillRemainTimeText->text = "0:00";
    } else if (std::exchange(_lastRemainTimeSecond, seconds) != seconds) {
        fillRemainTimeText->text = TellTime(seconds);
    }
}

std::string EnergyGaugeCanvas::TellTime(int seconds) {
    return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}

void EnergyGaugeCanvas::SlideAside() {
    constexpr float kForTime = -0.12f;
    Vec3 position = offsetRootTransform->transform.localPosition();
    const float wanted = _defaultOffsetX + (fillRemainTimeText->text.empty() ? 0 : kForTime);
    // Close enough counts as there; Lerp covers a share of the rest each frame and would creep on.
    if (std::fabs(position.x - wanted) < 0.005f) return;
    position.x = Lerp(position.x, wanted, 4 * Time::delta());
    offsetRootTransform->transform.SetLocalPosition(position);
}
