#include "game/battle/held_affectors.h"

#include "engine/core/log.h"
#include "game/battle/affector/affector_processor.h"

void ReplaceHeldAffectors(HeldAffectors& held, AffectorProcessor& affectorProcessor,
                          const std::vector<std::string>& affectorValueIds, const HitParameter& hitParameter,
                          const std::string& holder) {
    for (const auto& affector : held) affector->SetFinalized();
    held.clear();
    for (const std::string& id : affectorValueIds) {
        const auto affector = affectorProcessor.ApplyAffectorValue(id, hitParameter, true);
        if (!affector) continue;
        if (AffectorCustomCreator::IsContinuousAffector(affector->affectorType()))
            held.push_back(affector);
        else
            Log::Error("Non-continuous affector in a {} / AffectorValueId = {}", holder, id);
    }
}
