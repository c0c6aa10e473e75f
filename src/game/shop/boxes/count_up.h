#pragma once
#include <functional>

#include "engine/core/ref.h"

class SceneObject;
class Text;

/// "+0" runs up to what a box has held, and `also` hears of each step; where that is nothing, the group is hidden.
void CountUp(const Ref<SceneObject>& group, const Ref<Text>& text, int amount, std::function<void(int)> also = {});
