#pragma once
#include <string>
#include <vector>

struct ActorTableData;

/// What somebody who has come this far can look forward to.
namespace ChapterGoal {

/// What opens behind the chapter, or has just been opened by the lamps that he lit; empty when he has it already.
std::string Of(int chapter, int lampsLit = 0);

/// How far he is with his errand, the walk that ends now included, and what it pays; empty without one.
std::string TellErrand();

/// The same as a picture: who joins, the tool that its last boss keeps, or a chest; empty when it is only the way on.
std::string PictureOf(int chapter);

/// Who joins at one of its lamps or at its end; null when nobody does, or has.
const ActorTableData* WhoWaits(int chapter);
std::string TellWhoWaits(const ActorTableData& actor);
/// At the first of its lamps beyond that one.
const ActorTableData* WhoWaitsBeyond(int chapter, int lamp);
/// Whose lamps he has lit, lamp by lamp; they join when he is home.
std::vector<const ActorTableData*> WhoComesHome(int chapter);

/// Who joins next along the road, however far away; null when all are aboard.
const ActorTableData* WhoComesNext();

/// Its road is being walked to the end for the first time.
bool IsFirstVictory(int chapter);

/// Who looks on when its last lamp burns. Whoever has seen that before hears only that he has won.
std::string TellLastLamp(int chapter);

/// What a water of Open Water has brought whose last lamp has just been lit, and what waits at the next one.
std::string TellOfLamp(int chapter, int lamp);

}  // namespace ChapterGoal
