#pragma once
#include <string_view>

#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "game/battle/recent_losses.h"

class Actor;
class ActorStatus;
struct StageTableData;

/// What is left of a blow that may not take more than that. From half of it on each blow grows ever less, so that
/// nobody loses the same twice.
float LimitBlow(float damage, float most);

/// A mistake is a warning, also to those who are too weak for the place: a hero bears several blows, however hard they
/// are. What one takes is found in this order.
///
/// 1. By itself (`TakenAt`) it takes what a table says for the place and the foe, and less from whoever has more HP,
///    bought or found on the way. Foes of a road strike harder from room to room (`BLOWS` in `tools/tables/world.py`),
///    those of Open Water the further he is beyond his best walk.
/// 2. Behind others (`LeftBehindOthers`) it takes what is left: all that strikes within three seconds is hardly more
///    than one great blow. From the third road on it is two for whoever still stands where he was struck
///    (`StaysWhereStruck`): the second costs him as much as the first. What streams, such as a beam, bites more often,
///    each time for a part of a blow (`MeHitObject::Bites`).
/// 3. He is spared (`Spare`) while he is nearly felled, until two thirds of a road's lamps burn unless he stays there,
///    and on the very first road always. Whom a boss has just brought so low gets two seconds to see it. And on Open
///    Water no great blow follows another, until its last lamp has burnt.
///
/// Of what is left an elite takes a quarter more, and whatever protects him (`Blow::DefendPlayer`) its share off it:
/// what has been said of a foe or a skill is true however hard others strike there.
class GentleBlows final : public SceneService<GentleBlows> {
public:
    enum eFoe { Outgrown, Small, Boss, LastBoss };

    static bool AreHere();
    static eFoe BossAt(const StageTableData& lamp);
    static eFoe KindOf(std::string_view monsterId, bool isBoss);
    /// The share of his HP that such a blow takes at that lamp from somebody with so much of it. On Open Water it takes
    /// less within his reach (`OpenWater::Reach`), and from the first boss beyond.
    static float TakenAt(const StageTableData& lamp, float damage, float maxHp, eFoe foe, int lampsBeyond = 0);
    /// What is left of the damage to him, by somebody who may strike harder in his fury. One of so many bites takes
    /// that part of a blow.
    float Soften(float damage, const ActorStatus& hero, eFoe foe = Boss, const Actor* attacker = nullptr,
                 int bites = 1);
    /// So much of it he has not lost, since something protects him: only what hurts spares him the next blow.
    void GiveBack(float damage, const ActorStatus& hero);

private:
    /// Whatever HP he has bought.
    static float TakenIn(int chapter, float damage, float maxHp, eFoe foe, int lampsBeyond = 0);
    bool StaysWhereStruck(const Vec3& place);
    float LeftBehindOthers(float blow, float most, eFoe foe, int bites, bool stays);
    float Spare(float share, float hp, eFoe foe, bool isEarly);

    RecentLosses _losses;
    Vec3 _struckPlace{0};
    double _struckAt = -1000, _staysSince = -1000;  // there
    double _healthyAt = -1000;                      // when a boss last struck him while he had enough
    double _greatAt = -1000;                        // when one of Open Water last struck him so
};
