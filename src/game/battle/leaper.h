#pragma once
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

class Actor;
class AffectorBase;
class MonsterActor;

/// Lets a hero strike by leaping. He himself only hops on his spot, so that a player never looks for him elsewhere: a
/// double of light goes to the foes and back. It is where the part `landing` of his model is; a clip lifts it with
/// `leap`. Nothing hurts him meanwhile. A finger that leads him on has it back at once.
class Leaper final : public Component {
public:
    /// From where it is to that place over the ground; `Go` takes it there.
    void LeapTo(const Vec3& place);
    void Go(float share);

    /// Since it left him.
    void Remember(const MonsterActor& foe) { _landedOn.push_back(&foe); }
    int CountLandings(const MonsterActor& foe) const;
    int landings() const { return int(_landedOn.size()); }
    /// Whom it has not landed on yet. Null when nobody is that near.
    MonsterActor* FindNextFoe(float reach) const;

    void OnCreated() override;
    void OnLateUpdate() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    using Parts = std::pair<Ref<SceneObject>, Ref<SceneObject>>;  // the double's and his own

    void MakeDouble();
    void PairParts(SceneObject& copy, SceneObject& own);
    void MoveDouble();
    void Place();
    void ArriveHome();

    Ref<Actor> _actor;
    Ref<SceneObject> _landing, _leap, _double;
    std::vector<Parts> _parts;
    Vec3 _from{0}, _to{0}, _offset{0};  // from where he stands
    bool _isAway = false;
    bool _isLed = false;                         // by an animation, in this frame
    std::vector<const MonsterActor*> _landedOn;  // only to be compared
    std::weak_ptr<AffectorBase> _safety;
};
