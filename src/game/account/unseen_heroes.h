#pragma once
#include <string>
#include <vector>

/// Who has come out of a box and has not been introduced: the game may end while it waits to be opened.
namespace UnseenHeroes {

void Add(const std::string& actorId);
void Remove(const std::string& actorId);
std::vector<std::string> List();

}  // namespace UnseenHeroes
