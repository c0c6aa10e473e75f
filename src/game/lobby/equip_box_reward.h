#pragma once
#include <string>
#include <vector>

#include "engine/core/ref.h"

class DropProcessor;

/// An equipment box that comes with a letter or a gift: rolled on the device, booked by the back end, then revealed.
struct EquipBoxReward {
    Ref<DropProcessor> dropProcessor;
    std::vector<std::string> listEquipId;

    /// Of that grade, with so many tools. Without tools when there is no such box.
    static EquipBoxReward Roll(const std::string& grade, int count);
    /// The tools of the reply go into the inventory and are shown.
    void Reveal(const std::string& itmRet) const;
};
