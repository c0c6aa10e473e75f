#pragma once
#include <string>
#include <vector>

/// Who has joined and has not been introduced: the game may end while his box waits to be opened, or on the page that
/// tells of the road at whose end he stood.
namespace UnseenHeroes {

void Add(const std::string& actorId);
void Remove(const std::string& actorId);
std::vector<std::string> List();

}  // namespace UnseenHeroes
