#pragma once
#include <string>

#include "engine/core/component.h"

/// Spills what a monster or a box leaves behind.
class DropProcessor final : public Component {
public:
    bool onAfterBattle = false;  // the last drop of its stage

    static Ref<DropProcessor> Drop(Transform& rootTransform, const std::string& dropId, const std::string& addDropId,
                                   bool onAfterBattle, bool ignoreStartDrop);
    static void DropSp(float dropSpValue);
};
