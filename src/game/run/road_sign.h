#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class ObjectIndicatorCanvas;

/// A sign at the road that tells something: a lesson, a story, or else the rule of its room. Whatever matters more at
/// the moment is said alone: the sign waits while something else is told, and is over when another one speaks. All but
/// a rule also wait while the ground under him is red: where foes never rest nobody would ever read what to do.
class RoadSign final : public Component {
public:
    static void Describe(Fields& fields);

    std::string uiStringKey;
    bool untilHeStrikes = false;  ///< says it again and again
    bool isStory = false;         ///< asks for nothing, and doesn't look as if it did

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override { HideIndicator(); }

private:
    void ShowIndicator();
    void End();
    void HideIndicator();

    inline static Ref<RoadSign> s_lastShown;
    float _indicatorShowRemainTime = 0;
    float _shownFor = 0;
    bool _hasStruck = false;
    Ref<ObjectIndicatorCanvas> _objectIndicatorCanvas;
};
