#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class ObjectIndicatorCanvas;

/// A sign at the road that tells a beginner something.
class RoadSign final : public Component {
public:
    static void Describe(Fields& fields);

    std::string uiStringKey;

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override { HideIndicator(); }

private:
    void ShowIndicator();
    void HideIndicator();

    float _indicatorShowRemainTime = 0;
    Ref<ObjectIndicatorCanvas> _objectIndicatorCanvas;
};
