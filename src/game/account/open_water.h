#pragma once

/// How far somebody has come on Open Water, which the account does not keep: this device does.
namespace OpenWater {

int Furthest();  ///< lamps lit in one walk
int Wins();

/// Whoever falls there has still won something by coming further than ever, or half way.
bool IsStep(int lampsLit);
void Remember(int lampsLit, bool won);

/// Each crossing is followed by a harder one: times as strong as its stages say, and times as much gold. 1 on all roads.
float Swell(int chapter);
float Pay(int chapter);

}  // namespace OpenWater
