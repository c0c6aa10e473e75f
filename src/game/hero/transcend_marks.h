#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

/// The marks of mastery, one for each level.
class TranscendMarks final : public Component {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> fillImageObjectList;
    std::vector<Ref<SceneObject>> tweenAnimationObjectList;  ///< the one that can be had, or has just come

    static constexpr int kNone = -1;
    void Show(int transcendLevel, int animatedIndex);
};
