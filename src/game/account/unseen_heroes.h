#pragma once
#include <string>
#include <vector>

struct ActorTableData;

/// Who has joined and has not been introduced: the game may end while his box waits to be opened, or on the page that
/// tells of the road at whose end he stood.
namespace UnseenHeroes {

/// The first ones on the road show at once what they can do, and have a page of their own. Later ones are taken along
/// from the page of the victory that has brought them: by then one knows what a new hero is.
bool IsIntroduced(const ActorTableData& actor);
void Add(const std::string& actorId);
void Remove(const std::string& actorId);
std::vector<std::string> List();

}  // namespace UnseenHeroes
