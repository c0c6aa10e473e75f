#pragma once
#include <functional>
#include <string>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"

class Collider;
class ObjectIndicatorCanvas;

/// Somebody who comes near an object of the lobby gets its callout; it goes when he walks away.
class IndicatorOwner {
public:
    using Shown = std::function<void(ObjectIndicatorCanvas& callout)>;

    /// Whether it is the player's side that has come.
    static bool IsVisitor(const Collider& other);
    /// Loads the callout and lets it follow the owner. One that is on its way counts as shown.
    void Show(Component& owner, const std::string& address, Shown shown = {});
    void Hide();
    /// What is shown goes for a while, and comes back without being called anew.
    void SetVisible(bool visible);
    /// The owner is switched off.
    void Forget();
    bool spawned() const { return _spawned; }
    bool IsShown() const;
    /// On the ground.
    static bool IsPlayerBeyond(const Vec3& position, float distance);
    /// It is shown, and the player is further away than that.
    bool IsAway(const Vec3& position, float distance) const;
    const Ref<ObjectIndicatorCanvas>& callout() const { return _callout; }

private:
    bool _spawned = false;
    Ref<ObjectIndicatorCanvas> _callout;
};
