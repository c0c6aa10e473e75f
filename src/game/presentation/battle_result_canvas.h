#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// What a run has brought. It leads back to the lobby.
class BattleResultCanvas final : public SceneService<BattleResultCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    /// Before the player's data know of it. Shows itself.
    void RefreshChapterInfo(const std::string& jsonItemGrantResults);
};
