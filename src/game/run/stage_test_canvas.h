#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Text;

/// For developers: tells on a picture which map it shows and how the player is. The game itself never shows it.
class StageTestCanvas final : public SceneInstance<StageTestCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> currentMapText;
    Ref<Text> currentStatText;

    void RefreshCurrentMapText(int chapter, int stage, const std::string& map);
    void RefreshCurrentStatText(float hp, float sp);

    void OnCreated() override;
};
