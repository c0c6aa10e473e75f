#pragma once
#include <string>

class CharacterData;

/// How far somebody has come on Open Water, which the account does not keep: this device does.
namespace OpenWater {

bool IsReached();  ///< all roads are lit
int LastLamp();
int Furthest();  ///< lamps lit in one walk
int Wins();
bool HasLitTheLast(const CharacterData& hero);
bool CanLightTheLast(const CharacterData& hero);  ///< by his level
int CountWinners();                               ///< heroes who have lit the last lamp
std::string TellRecord();                         ///< empty before the first lamp
float ShareLit();                                 ///< of the lamps, then of the heroes: what the record counts

/// Each hero can light the last lamp once: first the others who are strong. Null when nobody is left.
const CharacterData* WhoseTurn();
/// What to want there: the next prize or, once the last lamp has burned, the next hero who lights it.
std::string TellGoal();

std::string TellPrize(int lamp);  ///< what its boss leaves; empty where none waits
int NextPrize(int lamp);          ///< the first of these lamps beyond it, or the last one
int NextPrize();                  ///< beyond the furthest

/// Whoever falls there has still won something when he has taken the best prize that he knew, short of the last.
bool IsStep(int lampsLit);
void Remember(int lampsLit, const std::string& winner = "");  ///< the hero who lit the last one

}  // namespace OpenWater
