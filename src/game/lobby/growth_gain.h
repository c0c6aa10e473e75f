#pragma once
#include <string>

#include "game/battle/growth_promise.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/lobby/growth_offer.h"
#include "game/showcase/hero_score.h"

/// What an offer makes of whoever leads.
class GrowthGain {
public:
    explicit GrowthGain(const GrowthOffer& offer);

    const HeroGrowth& growth() const { return _growth; }
    /// What comes of it on the next walk.
    GrowthPromise::Words FindPromise() const;
    /// What he reads when he has it. Tools tell of themselves, as soon as they are put to use.
    AutoEquipResultCanvas::Gain Describe(const GrowthOffer& offer) const;

private:
    HeroGrowth _growth;
    int _levelBefore = 0, _level = 0;
};
