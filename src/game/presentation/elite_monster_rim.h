#pragma once
#include "engine/core/component.h"

/// The glowing edge of an elite monster.
class EliteMonsterRim final : public Component {
public:
    static void ShowRim(SceneObject& root);
};
