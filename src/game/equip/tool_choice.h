#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/routine.h"
#include "game/account/equip_data.h"
#include "game/showcase/hero_score.h"

/// All tools on their stands add up, so the best ones are put up without a question. One is left: which one he carries,
/// as that alone fights along. The player is asked when one has come that does something new, and when two want the
/// same stand and fight differently.
namespace ToolChoice {

/// One that fights in a way that he has never seen, and the one that he carries; or that one, and a stronger one for
/// its stand. None where there is nothing to choose: one that fights in the same way takes its place.
std::vector<EquipDataPtr> Find();
/// A stronger one has come for the very place of the one that he carries, and fights otherwise.
bool HasRival();
/// The best ones that are not in use, by their stands, and around the one that he carries, if any is named.
std::map<int, EquipDataPtr> StandsWith(const EquipDataPtr& tool);
/// If he carries it.
HeroGrowth GrowthBy(const EquipData& tool);
/// He hits so much harder with it than with the other one that it is worth a tap.
bool IsStronger(const EquipData& tool, const EquipData& other);
/// How it fights; and what it makes of him, where the other one would make something else of him.
std::string TellDifference(const EquipData& tool, const EquipData& other);
/// How it fights.
std::string TellWay(const EquipData& tool);
/// He is not asked for them any more: they wait in the Loft.
void LeaveInLoft(const std::vector<EquipDataPtr>& choice);
/// And puts the best ones to use. `then` follows when that is done, or nothing was to be done.
void Take(const EquipDataPtr& tool, const Action& then = {});
/// Whoever has paid for a tool wants to see what it does: if it fights along, he carries it from now on.
void TakeBought(const EquipDataPtr& tool);
/// He goes on with the one that he carries, but whoever isn't asked tries each new way to fight once.
void TakeBest(const Action& then = {});
/// New ones that are better, but not so much that he would feel it: that is done without a word.
void PutUpUnfelt();
/// At once, unless there is something to choose: the Landing asks for it.
void TakeBestOrAsk();
/// The worn one is not given up for the other one unasked.
bool IsKept(const EquipData& worn, const EquipData& other);

}  // namespace ToolChoice
