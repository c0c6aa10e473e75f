#pragma once
#include <string_view>

class PlayerActor;
struct LevelPackTableData;

/// What a level pack waits for before it does something.
enum class eLevelPackCause { None, Strike, Critical, Kill, Steps, Hurt, Ultimate };

eLevelPackCause CauseOf(const LevelPackTableData& row);
/// One of the two makes the other come more often.
bool Feeds(const LevelPackTableData& feeder, const LevelPackTableData& fed);
/// How often he took what sends out more of his own strikes, or sends them elsewhere.
int CountAddedStrikes(const PlayerActor& playerActor);
/// How many that he has change the same.
int CountOfKind(std::string_view kind, const PlayerActor& playerActor);
/// Something that he has goes with it, feeds it or waits for the same.
bool FitsBuild(const LevelPackTableData& row, const PlayerActor& playerActor);
