/*
 * Draws health as a fill over a trail, with marks on top. `SetValue` collects the loss in
 * `damage`, `UpdateLerpDamage` lets it shrink when somebody calls it, and `Refresh` builds new
 * quads only if something it draws from has changed.
 */
#include "engine/ui/widgets/energy_bar.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"

namespace {

constexpr float kTrailSpeed = 4;
constexpr float kMarkWidth = 2;
constexpr float kNarrowest = 6;  // units between two marks; closer ones would be a grey bar
constexpr Color kMark = Color::Hex(0x12142B, 0.55f);

}  // namespace

void EnergyBar::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.AddOptional<&EnergyBar::fill, &EnergyBar::trail>();
    fields.Add<&EnergyBar::segment, &EnergyBar::_maxValue, &EnergyBar::_value>();
}

void EnergyBar::SetValue(float value) {
    // Losses add up: from 80 to 50 and then to 40 gives 40. The same value again changes nothing.
    damage = value < _value ? damage + _value - value : value > _value ? 0 : damage;
    _value = value;
}

void EnergyBar::UpdateLerpDamage() {
    if (IsDamageZero()) return;
    damage = Lerp(damage, 0.f, Time::delta() * kTrailSpeed);
    // The steps get ever smaller and would hardly reach 0, so the last hundredth of the maximum is
    // dropped.
    if (std::abs(damage) < _maxValue * 0.01f) damage = 0;
}

bool EnergyBar::Refresh() {
    const Drawn now{area(), _value, _maxValue, damage, segment};
    if (now == _drawn) return false;
    _drawn = now;
    _quads.clear();
    if (_maxValue <= 0) return true;
    const Area& whole = now.area;
    const auto part = [&](float value) {
        const float width = whole.size().x * Clamp01(value / _maxValue);
        // Not narrower than high, which leaves room for round ends.
        return Area{whole.min, {whole.min.x + std::max(width, whole.size().y), whole.max.y}};
    };
    // The trail starts at the left edge as well; the fill, added after it, covers all but the lost
    // part.
    if (trail && damage > 0) trail->AddQuads(part(_value + damage), 1, _quads);
    if (fill && _value > 0) fill->AddQuads(part(_value), 1, _quads);
    const float step = segment * whole.size().x / _maxValue;
    // Also ends here for a segment of 0, which would keep the loop below from advancing.
    if (step < kNarrowest) return true;
    // 200 units for 1000 health with a segment of 100 give a mark every 20 units, and none on the
    // right edge.
    for (float x = whole.min.x + step; x < whole.max.x - kMarkWidth; x += step) {
        UiQuad mark;
        mark.area = {{x - kMarkWidth / 2, whole.min.y}, {x + kMarkWidth / 2, whole.max.y}};
        mark.top = mark.bottom = kMark;
        _quads.push_back(mark);
    }
    return true;
}
