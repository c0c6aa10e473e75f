#pragma once
#include "game/battle/affector/affector_type.h"

class PlayerActor;
struct LevelPackTableData;

/// What a level pack waits for before it does something.
enum class eLevelPackCause { None, Strike, Critical, Kill, Steps, Hurt, Ultimate };

eAffectorType KindOf(const LevelPackTableData& row);
/// His own strikes, only more of them or elsewhere.
bool AddsShots(const LevelPackTableData& row);
eLevelPackCause CauseOf(const LevelPackTableData& row);
/// One of the two makes the other come more often.
bool Feeds(const LevelPackTableData& feeder, const LevelPackTableData& fed);
/// Something that he has goes with it, feeds it or waits for the same.
bool FitsBuild(const LevelPackTableData& row, const PlayerActor& playerActor);
