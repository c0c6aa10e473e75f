#pragma once
#include <string>

struct CharacterData;

/// What points do for a hero.
namespace PointsGain {

/// In one line: "Attack +24%", or what else he spends them on.
std::string Tell(const CharacterData& now, const CharacterData& then);
/// Of all that he has left, spent as he is used to.
std::string TellRest(const CharacterData& hero);
/// The same with those of his next Mastery.
std::string TellMastery(const CharacterData& hero);
/// "after 2 of these": so often he has to be met again until then, each time for the price beside it. Empty where the
/// next one is enough.
std::string TellStepsLeft(const CharacterData& hero);

}  // namespace PointsGain
