#pragma once
#include <string>

struct CharacterData;
struct StagePenaltyTableData;
struct StageTableData;

// Some places weaken a kind of hero. The player has levelled him: nobody hears what is wrong with him, only who does
// better there.

/// What a lamp does to that hero; null when nothing, or when it is drawn there.
const StagePenaltyTableData* PenaltyAt(const StageTableData* lamp, const std::string& actorId);
/// The same for the next one.
const StagePenaltyTableData* PenaltyAhead(const std::string& actorId);
/// The strongest of the player's heroes whom it leaves alone, if he is about as strong as that one; else null. Nobody
/// is better than whom the game itself has sent there.
const CharacterData* FindSpared(const StagePenaltyTableData& row, const CharacterData& hero);
/// "Holm hits a quarter harder here.", for the hero whom it weakens; empty for all others and where nobody fits better.
std::string TellWhoFitsHere(const StagePenaltyTableData& row, const std::string& actorId);
/// "Next, Holm hits a quarter harder.", before the walk.
std::string TellWhoFitsAhead(const StagePenaltyTableData& row, const std::string& actorId);
/// He reads of each once in a life: false when he has.
bool IsPenaltyNews(const StagePenaltyTableData& row);
