#pragma once
#include <string>

/// Nobody grows fond of a hero in two minutes: the thumb stays with him until he has won a few roads, whoever joins.
namespace RoadsTogether {

void Add(const std::string& actorId);
bool AreFew(const std::string& actorId);

}  // namespace RoadsTogether
