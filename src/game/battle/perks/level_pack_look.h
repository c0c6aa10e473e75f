#pragma once
#include <string_view>

#include "engine/core/math.h"
#include "engine/core/ref.h"

class Gradient;
struct LevelPackTableData;

/// The ground behind a level pack's picture, on cards and in lists: of the colour of its kind, with gold below for the
/// special ones.
void ShowLevelPackColor(const Ref<Gradient>& gradient, std::string_view kind, bool colored);

constexpr const char* kSignOfDamage = "IconAttack";
/// The picture of what it is good for: foes fall sooner, or he later; few do something else.
const char* SignOf(const LevelPackTableData& row);
/// Nothing is seen of it but larger numbers.
bool IsOnlyFigure(const LevelPackTableData& row);
bool KeepsAlive(const LevelPackTableData& row);
