#pragma once

/// How far somebody has come on Open Water, which the account does not keep: this device does.
namespace OpenWater {

int Furthest();  ///< lamps lit in one walk
int Wins();

void Remember(int lampsLit, bool won);

}  // namespace OpenWater
