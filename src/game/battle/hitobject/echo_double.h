#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

class Actor;
class Fields;
class LineRenderer;

/// A double that stays where its owner stood. It moves its arms as he does, and a thread of light leads from it to him.
/// With a place for `figure` it looks like whoever that is.
class EchoDouble final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<LineRenderer> thread;
    float brightness = 1;  // of the thread
    float flare = 3;       // more, for a moment, when it was of use
    Ref<SceneObject> figure;
    Color color;  // of that figure

    void StayFor(Actor& owner);
    /// Somebody between the two was struck.
    void Flare() { _flare = 1; }
    /// Comes after an owner who is farther away than that.
    void KeepWithin(float metres);
    /// Begins the blow that its owner has begun.
    void Strike();

    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void LookLike(const std::string& actorId);

    std::string _lookedLike;
    Ref<Actor> _owner;
    float _flare = 0;
};
