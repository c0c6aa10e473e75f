#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

/// Everything about one tool.
class EquipListStatusInfo final : public Component {
public:
    /// In which the name of a tool of that grade is written.
    static Color GetGradeDropObjectNameColor(int grade) {
        static constexpr Color kColors[] = {Color::Hex(0xC3CBF2), Color::Hex(0xE8A273), Color::Hex(0xC9DCF8),
                                            Color::Hex(0xFFCB52), Color::Hex(0xFF8FA8)};
        return grade >= 0 && grade < 5 ? kColors[grade] : Color();
    }
};
