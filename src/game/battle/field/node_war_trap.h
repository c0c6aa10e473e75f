#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "game/looks/tree_tint.h"

class Trap;

/// Lets the Trap beside it come and go: it appears, is dangerous for a while, and fades away. Pooled.
class NodeWarTrap final : public Component {
public:
    static void Describe(Fields& fields);

    /// Seconds in which it is dangerous.
    float lifeTime = 0;
    /// After it has appeared; below 0 it hurts before it is all there.
    float adjustStartDamageDelay = -1;
    // How it is seen, in seconds.
    float StartDelay = 0;
    float FadeInSpeed = 1;
    float FadeOutSpeed = 1;

    /// Whether there is one nearer than that.
    static bool IsExistInRange(const Vec3& position, float range);
    static void DisableAllTrap();
    /// They hurt nobody any more, and fade away from what is seen of them.
    static void EndAll();

    float age() const { return _age; }
    /// Of the time in which it hurts, in seconds of its age.
    float StartTime() const { return StartDelay + FadeInSpeed + adjustStartDamageDelay; }
    float EndTime() const { return StartTime() + lifeTime; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    float GoneTime() const { return EndTime() + FadeOutSpeed; }
    /// How much of it is seen, 0 to 1.
    float Presence() const;

    inline static std::vector<NodeWarTrap*> s_listInitializedNodeWarTrap;
    Ref<Trap> _trap;
    TreeTint _tint;
    float _age = 0;
};
