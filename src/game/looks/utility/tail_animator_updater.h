#pragma once
#include <vector>

#include "engine/core/component.h"

class SoftTail;

/// Lets capes, hair and tails catch up after somebody was put somewhere else.
class TailAnimatorUpdater final : public Component {
public:
    static void UpdateAnimator(SceneObject& root, int updateCount);

private:
    std::vector<Ref<SoftTail>> _tailAnimatorList;
};
