#pragma once
#include <string>

class Player;
struct ActorTableData;
struct Character;
struct TableSet;

int HighestLevel(const Player& player);  ///< of a hero

/// A hero comes with the first clear of a chapter, as strong as the next one asks or as the player's best. He has
/// practised for his next levels too.
Character JoinPlayer(Player& player, const TableSet& tables, const ActorTableData& actor);

/// Who was saved for can walk at once, so he is as strong as the player's best.
Character GiveFromBox(Player& player, const TableSet& tables, const std::string& actorId);

/// Whoever was past a chapter before somebody waited at its end finds him at home. Who waits at a lamp is met there.
void WelcomeThoseMissed(Player& player, const TableSet& tables);
