#pragma once
#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/battle/hitobject/me_hit_object.h"

class MonsterActor;

/// On bosses: whoever fights from one spot for too long gets what this one is made of thrown at it, and has to find
/// another. That is a move of its own: there is one danger at a time, so he begins nothing else until it has landed. He
/// throws during a longer attack only at somebody whom that doesn't reach, and never while he is spent.
class DrivesOff final : public Component {
public:
    static void Describe(Fields& fields);

    float patience = 3.2f, patienceWhileStriking = 4.2f;  // seconds
    Asset<MeHitObject> throws;

    bool isThrowing() const;

    void OnCreated() override;
    void OnUpdate() override;

private:
    bool MayThrow() const;
    bool IsStriking();

    Ref<MonsterActor> _actor;
    double _lands = -10, _struckAt = -1;
};
