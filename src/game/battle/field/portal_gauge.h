#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class Slider;
class Text;

/// How far a portal has opened, on the near rim of its ring: over a head it would be somebody's health. Pooled.
class PortalGauge final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Slider> ratioSlider;
    Ref<Text> wordsText;  ///< below it

    void InitializeGauge(const Vec3& targetPosition, const std::string& words = "");
    void OnChanged(float value);

    void OnLateUpdate() override;

private:
    Vec3 _position{0};
};
