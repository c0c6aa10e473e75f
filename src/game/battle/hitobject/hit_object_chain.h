#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

class Fields;
class Renderer;

/// For a shot that hangs on a chain: the links reach back to the hand that threw it, and that hand is empty meanwhile.
/// Of several at once the first alone does; others trail a few links, since a star of chains would cover the fight.
class HitObjectChain final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> link;  // template, lying along z
    int count = 16;
    float pitch = 0.3f;  // metres from one link to the next; farther away they are drawn apart
    Vec3 ring{0};        // where the chain hangs on the shot
    std::string hand;    // part of the thrower's model
    std::string thrown;  // another one, which is not seen while the shot is out

    void OnCreated() override;
    void OnEnabled() override { _hand = nullptr; }
    void OnLateUpdate() override;
    void OnDisabled() override { ShowInHand(true); }

private:
    void FindHand();
    void ShowInHand(bool shown);

    std::vector<Ref<Renderer>> _links;
    Ref<SceneObject> _hand;
    Ref<Renderer> _thrown;
    bool _reachesHand = true;
};
