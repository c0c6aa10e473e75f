#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/hero/growth_step.h"
#include "game/hero/power_level_cost.h"

class LevelGoal;
class Text;

/// Words beside the button of the menu: what makes whoever walks next stronger at once, one thing at a time, or how far
/// it is until then.
class LevelSign final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> plate;
    Ref<Text> nameText;
    Ref<LevelGoal> goal;  ///< in the place of the plate

    /// Better tools are put up on the spot. All else leads to where it is had, and from there back to the Landing.
    void OnClickPlate();

    bool waits = false;  ///< something else has its turn before it
    /// Something can be done at once.
    bool calls() const { return _calls; }

    void OnUpdate() override;

private:
    void Refresh();
    bool HasNewTools();

    std::string _leader;  // whose name stands there
    PowerLevelCost _cost;
    GrowthStep _nearest;
    bool _calls = false;
    bool _hasGoal = false;
    bool _isForBox = false;
    bool _isForTools = false;
    bool _isWorthATap = false;
    double _weighAgainAt = 0;
    int _gold = -1;
    int _pearls = -1;
};
