#pragma once
#include <string_view>

#include "engine/core/instances.h"
#include "game/battle/recent_losses.h"

class ActorStatus;
struct StageTableData;

/// What is left of a blow that may not take more than that. From half of it on each blow grows ever less, so that
/// nobody loses the same twice.
float LimitBlow(float damage, float most);

/// A mistake is a warning, also to those who are too weak for the place: however hard a blow is, there is no wall that
/// it stops at, but from some point on it grows so slowly that a hero bears several. So whoever has grown tougher by a
/// level loses less to each. Health goes in bites: up to the eighth road no blow takes more than a fifth of his HP,
/// later a quarter, that of a road's last boss 30%, and whatever strikes within three seconds takes little more than a
/// third. Whom a blow has left with less than a third of his HP gets two seconds to see that: until then no boss fells
/// him. What streams, such as a beam, bites more often, each time for a part of that (`MeHitObject::Bites`). Up to the
/// ninth chapter all of four seconds takes a third, with the last boss of a road more than half. The very first road
/// holds back once half of it is gone: nobody who tries falls there. A small foe hardly takes more than 15%: several
/// strike soon after each other. On Open Water a boss's blow takes a sixth from whoever has outgrown the lamp, half as
/// much again with each level less, and from nobody 30%. What strikes within four seconds takes less than half, and
/// behind a great blow there a lesser one comes first, unless he was healed. Whoever loses much all the way to a road's
/// last boss loses less to that one.
///
/// From the third road on HP that somebody has bought is felt: all that holds for whoever typically comes there, and
/// with half as much again a small foe's blow takes a third less, a boss's a fifth. A road is a slope: small ones take
/// a third less in its first two rooms, and up to twice as much in the last ones, where also a boss strikes harder.
/// Until two thirds of its lamps burn, all hold back before a hero who is nearly felled. Whom he has outgrown only
/// scratches him.
class GentleBlows final : public SceneService<GentleBlows> {
public:
    enum eFoe { Outgrown, Small, Boss, LastBoss };

    static bool AreHere();
    static eFoe BossAt(const StageTableData& lamp);
    static eFoe KindOf(std::string_view monsterId, bool isBoss);
    /// The share of his HP that a single blow takes in that chapter which would take so much of it. On Open Water it
    /// takes less within his reach (`OpenWater::Reach`), and from the first boss beyond.
    static float TakenBy(float blow, int chapter, eFoe foe, int lampsBeyond = 0);
    /// The same at a lamp, from somebody with so much HP.
    static float TakenAt(const StageTableData& lamp, float damage, float maxHp, eFoe foe, int lampsBeyond = 0);
    /// What is left of the damage to him, by somebody who strikes so many times as hard in his fury. One of so many
    /// bites takes that part of a blow.
    float Soften(float damage, const ActorStatus& hero, eFoe foe = Boss, float fury = 1, int bites = 1);

private:
    float SpareWhoJustGotLow(float share, float hp, eFoe foe);
    float LessenBehindGreat(float share);

    RecentLosses _losses;
    double _healthyAt = -1000;  // when a blow last struck him while he had enough
    float _lostOnWalk = 0;      // in times all his HP
    double _greatAt = -1000;    // when a boss of Open Water last struck him so
    bool _isLesserNext = false;
};
