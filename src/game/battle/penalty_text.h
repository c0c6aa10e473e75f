#pragma once
#include <string>

struct StagePenaltyTableData;
struct StageTableData;

/// What a place does to some heroes, and to which of the player's. Empty when none of them feels it.
std::string TellPenalty(const StagePenaltyTableData& row);
/// Only what it does to that hero.
std::string TellPenaltyFor(const StagePenaltyTableData& row, const std::string& actorId);
/// What a lamp does to that hero; null when nothing, or when it is drawn there.
const StagePenaltyTableData* PenaltyAt(const StageTableData* lamp, const std::string& actorId);
/// The same for the next one.
const StagePenaltyTableData* PenaltyAhead(const std::string& actorId);
/// "Rust makes you strike 20% slower here."
std::string TellWeaknessHere(const StagePenaltyTableData& row);
/// "Rust lies ahead."
std::string TellRoadOf(const StagePenaltyTableData& row);
/// "Linnet strikes freely on the next road.", of somebody whom it leaves alone.
std::string TellSpared(const StagePenaltyTableData& row, const std::string& actorId);
/// He reads of each once in a life: false when he has.
bool IsPenaltyNews(const StagePenaltyTableData& row);
/// "The next road is rusty: Marrit strikes 20% slower there."
std::string TellWeakness(const StagePenaltyTableData& row, const std::string& actorId);
/// "Damage −20%"
std::string TellWeaknessInShort(const StagePenaltyTableData& row);
