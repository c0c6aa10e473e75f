#pragma once
#include "engine/core/instances.h"

struct StageTableData;

/// So many attacks of whoever walks have gone out in this room, also before a fall from which he came back to its hurt
/// boss.
class HitsHere final : public SceneService<HitsHere> {
public:
    int& Count();

private:
    int _stage = 0, _count = 0;
};

/// How many times as hard whoever walks strikes now as on the first walk that was lost on the newest road; 1 if none
/// was.
float GrowthSinceFall();
/// As hard as whoever won the last new road, who may have been somebody else; 1 if nobody has.
float GrowthSinceVictory(float attack);
/// So many hits felled the boss at its end, with all skills of that walk; 0 if nobody counted them or they were few.
int HitsOfVictory();
/// So many would, of whoever strikes that hard and has as many skills.
int HitsOfVictory(float attack);
/// What foes at a lamp know of the attack of somebody who brings one from home and has another there. Where bosses
/// match his skills, it is the root of what he has found on the way: so each skill shows at them.
float AttackKnownAt(const StageTableData& lamp, float fromHome, float there);
/// Whoever leads has just won one.
void RememberVictory();
