#pragma once
#include <string>

/// How far somebody has come on Open Water, which the account does not keep: this device does.
namespace OpenWater {

int Furthest();  ///< lamps lit in one walk
int Wins();
std::string TellRecord();  ///< empty before the first lamp

/// Whoever falls there has still won something by coming as far as ever.
bool IsStep(int lampsLit);
void Remember(int lampsLit, bool won);

}  // namespace OpenWater
