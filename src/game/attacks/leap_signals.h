#pragma once
#include "game/battle/hitobject/mecanim_event_base.h"

class Leaper;
class MonsterActor;

enum class eLeapGoal {
    Target,   // whom he aims at, or where the player tapped
    NextFoe,  // the nearest on whom he has not landed yet
    Crowd,    // where most foes stand, rather those on whom he has landed least
    Home,
};

/// Takes a hero's double over the ground during a span, so that it is there at its end. See `Leaper`.
class MeLeap final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    eLeapGoal goal = eLeapGoal::Target;
    float reach = 4;   // how far the next foe or the crowd may be
    float radius = 0;  // of a crowd

    bool RangeSignal() const override { return true; }
    void OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignal(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) override;

private:
    Vec3 ChoosePlace(const Actor& actor);
    Vec3 FindCrowd(const Actor& actor);

    Ref<Leaper> _leaper;
};

/// Goes over to another leap as long as there is a foe on whom he has not landed.
class MeLeapOn final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    std::string stateName;
    std::string mark;  // only while the actor bears it
    float reach = 4;
    int most = 2;  // landings before it

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};
