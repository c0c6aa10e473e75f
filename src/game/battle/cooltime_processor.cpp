/*
 * Counts named timers down frame by frame and runs actions at their start and end. Applying one
 * fills it up, each update takes the frame's time off, and the update that reaches zero runs the
 * end action. Entries stay in the map once made, so their actions and clock setting carry over to
 * later rounds.
 */
#include "game/battle/cooltime_processor.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "engine/core/game_time.h"

void Cooltime::ApplyCooltime() {
    // The surplus is used up here: 0.01 s too long turns a round of 0.41 into 0.40.
    cooltime = std::max(maxCooltime - std::exchange(_overshoot, 0.f), 0.f);
    if (cooltimeStartAction) cooltimeStartAction();
}

void Cooltime::UpdateCooltime() {
    // Surplus lasts until the next update, so a round begun later runs in full.
    _overshoot = 0;
    if (cooltime <= 0) return;
    cooltime -= useUnscaledTime ? Time::unscaledDelta() : Time::delta();
    if (cooltime > 0) return;
    // Zeroed before the action runs, so that the action itself may begin the next round.
    _overshoot = -std::exchange(cooltime, 0.f);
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

void CooltimeProcessor::Clear() {
    for (auto& [id, cooltime] : _dicCooltimeInfo) cooltime.Clear();
}

void CooltimeProcessor::OnUpdate() {
    for (auto& [id, cooltime] : _dicCooltimeInfo) cooltime.UpdateCooltime();
}
