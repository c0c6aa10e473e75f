#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/equip_data.h"

class StatusGauge;
class Text;

/// One value of a tool: what it is, what it brings, how good that is.
class EquipOptionRow final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> nameText;
    Ref<Text> valueText;
    Ref<StatusGauge> gauge;
    // The limits; may be missing.
    Ref<Text> minText, maxText;

    /// A random option. Without one it hides itself.
    void Show(const EquipData::RandomOptionInfo* option, bool round = false);
    /// The main value.
    void ShowMain(const EquipData& equipData);

private:
    void ShowLimits(eActorStatus status, float min, float max);
};
