#include "game/battle/cooltime_processor.h"

#include <fmt/format.h>

#include "engine/core/game_time.h"

void Cooltime::ApplyCooltime() {
    cooltime = maxCooltime;
    if (cooltimeStartAction) cooltimeStartAction();
}

void Cooltime::UpdateCooltime() {
    if (cooltime <= 0) return;
    cooltime -= useUnscaledTime ? Time::unscaledDelta() : Time::delta();
    if (cooltime >= 0) return;
    cooltime = 0;
    if (cooltimeEndAction) cooltimeEndAction();
}

std::string Cooltime::cooltimeRatioText() const {
    return cooltime > 1 ? fmt::format("{}", int(cooltime) + 1) : fmt::format("{:.1f}", cooltime);
}

Cooltime& CooltimeProcessor::ApplyCooltime(const std::string& cooltimeId, float maxCooltime) {
    Cooltime& cooltime = _dicCooltimeInfo[cooltimeId];
    cooltime.maxCooltime = maxCooltime;
    cooltime.ApplyCooltime();
    return cooltime;
}

bool CooltimeProcessor::CheckCooltime(const std::string& cooltimeId) const {
    const auto found = _dicCooltimeInfo.find(cooltimeId);
    return found != _dicCooltimeInfo.end() && found->second.CheckCooltime();
}

Cooltime* CooltimeProcessor::GetCooltime(const std::string& cooltimeId) {
    const auto found = _dicCooltimeInfo.find(cooltimeId);
    return found == _dicCooltimeInfo.end() ? nullptr : &found->second;
}

void CooltimeProcessor::OnEnabled() {
    for (auto& [id, cooltime] : _dicCooltimeInfo) cooltime.cooltime = 0;
}

void CooltimeProcessor::OnUpdate() {
    for (auto& [id, cooltime] : _dicCooltimeInfo) cooltime.UpdateCooltime();
}
