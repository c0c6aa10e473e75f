#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// Introduces a character who has just joined. It leads to the lobby.
class RecruitCanvas final : public SceneInstance<RecruitCanvas> {
public:
    static void Describe(Fields& fields);

    void ShowCanvas(const std::string& actorId);
};
