#pragma once
#include "engine/core/component.h"
#include "game/account/equip_data.h"

/// One of the pages on which a tool grows. The screen around them has the materials.
class EquipGrowthPage : public Component {
public:
    /// For a tool that has just been opened.
    virtual void RefreshInfo(const EquipDataPtr& equipData) = 0;
    /// Seen again after a confirmation: stays as it was, as far as that is still possible.
    virtual void RestoreInfo(const EquipDataPtr& equipData) = 0;
    virtual void OnChangedMaterial() = 0;
    /// Refuses a material in its own words.
    virtual bool CanUse(const EquipDataPtr&) const { return true; }
};
