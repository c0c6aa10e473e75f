#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "engine/core/tween.h"
#include "engine/ui/events/pointer_event.h"

class ButtonFace;
class Grayscale;
class Image;
class Rect;
class Text;
class TweenAnimation;
struct ResearchTableData;

/// The pages of the Almanac: one level at a time, what it asks for and what it brings.
class ResearchInfoGrowthCanvas final : public SceneInstance<ResearchInfoGrowthCanvas> {
public:
    static void Describe(Fields& fields);

    /// Whether the player's characters are strong enough for that level, and with `checkPrice` his purse as well.
    static bool CheckResearch(int researchLevel, bool checkPrice);
    static int GetCurrentAccumulatedPowerLevel();
    static int GetCurrentConditionCharacterCount(int requiredCharacterPowerLevel);
};
