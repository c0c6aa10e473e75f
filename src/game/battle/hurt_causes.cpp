#include "game/battle/hurt_causes.h"

#include <algorithm>

#include "game/battle/field/stage_manager.h"

void HurtCauses::Add(eHurtBy cause) {
    const int stage = StageManager::Exists() ? StageManager::instance().playStage : 0;
    if (std::exchange(_stage, stage) != stage) _counts = {};
    ++_counts[std::size_t(cause)];
}

eHurtBy HurtCauses::Most() const {
    return eHurtBy(std::max_element(_counts.begin(), _counts.end()) - _counts.begin());
}
