#pragma once
#include <functional>

#include "engine/core/component.h"
#include "engine/core/math.h"

enum class eEase { Linear, InQuad, OutQuad, InOutQuad, OutCubic, InBack, OutBack, OutBounce, InOutSine };

/// `overshoot` counts for the "back" kinds: 1.7 goes 10 percent too far.
float Ease(eEase ease, float t, float overshoot = 1.70158f);

/// A running change of a value. Everything set on it holds from the next frame on.
class Tween {
public:
    Tween() = default;
    explicit Tween(int id) : _id(id) {}

    Tween& SetEase(eEase ease, float overshoot = 1.70158f);
    Tween& Delay(float seconds);
    /// Goes on while the game is paused.
    Tween& Unscaled();
    Tween& OnDone(std::function<void()> action);
    /// -1 for ever; there and back when `pingPong`.
    Tween& Loop(int times, bool pingPong = false);

    bool IsDone() const;
    void Pause(bool paused = true);
    /// Ends it where it stands, without its OnDone.
    void Kill();
    /// Jumps to the end and runs OnDone.
    void Complete();

    /// Passes 0 to 1, eased, to `set`. Ends silently when the target is gone, goes on while it is switched off.
    static Tween Run(const Ref<Object>& target, float seconds, std::function<void(float)> set);

    /// From one value to another.
    template <class T>
    static Tween To(const Ref<Object>& target, const T& from, const T& to, float seconds,
                    std::function<void(const T&)> set) {
        return Run(target, seconds, [=](float t) { set(from + (to - from) * t); });
    }

    static Tween Move(const Ref<SceneObject>& object, const Vec3& position, float seconds);
    static Tween MoveLocal(const Ref<SceneObject>& object, const Vec3& position, float seconds);
    static Tween Scale(const Ref<SceneObject>& object, const Vec3& scale, float seconds);
    static Tween Rotate(const Ref<SceneObject>& object, const Quat& rotation, float seconds);
    /// One arc of that height to a local position.
    static Tween JumpLocal(const Ref<SceneObject>& object, const Vec3& position, float height, float seconds);
    static Tween Shake(const Ref<SceneObject>& object, float strength, float seconds);

    static void KillAllOf(const Ref<Object>& target);
    static void CompleteAllOf(const Ref<Object>& target);

private:
    friend class MainLoop;
    friend class Scene;
    static void Step();
    static void EndScene();

    int _id = 0;
};
