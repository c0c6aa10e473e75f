#pragma once
#include <memory>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

class Actor;
class AffectorBase;
class MonsterActor;

/// Lets a hero strike by leaping. Only his model goes there: he himself stays where the player has put him, so no wall,
/// ditch or red area catches him, and a finger that leads him on has him back at once. Nothing hurts him meanwhile.
class Leaper final : public Component {
public:
    /// From where he is to that place over the ground; `Go` takes him there.
    void LeapTo(const Vec3& place);
    void Go(float share);

    /// Since he left home.
    void Remember(const MonsterActor& foe) { _landedOn.push_back(&foe); }
    int CountLandings(const MonsterActor& foe) const;
    int landings() const { return int(_landedOn.size()); }
    /// Whom he has not landed on yet. Null when nobody is that near.
    MonsterActor* FindNextFoe(float reach) const;

    void OnCreated() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    void Place();
    void ArriveHome();

    Ref<Actor> _actor;
    Vec3 _from{0}, _to{0}, _offset{0};  // from where he stands
    bool _isAway = false;
    bool _isLed = false;                         // by an animation, in this frame
    std::vector<const MonsterActor*> _landedOn;  // only to be compared
    std::weak_ptr<AffectorBase> _safety;
};
