#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// The Scales: practice that belongs to nobody is given to a character who fell behind.
class BalanceCanvas final : public SceneInstance<BalanceCanvas> {
public:
    static void Describe(Fields& fields);

    /// To be called whenever it has been opened; without an id nobody is chosen yet.
    void RefreshInfo(const std::string& targetActorId);
};
