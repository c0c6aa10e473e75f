/*
 * Carries a component through its life: Create runs once, and FollowState turns its switch and the
 * state of its object into callbacks, places in the tick lists and the end of its routines.
 */
#include "engine/core/component.h"

#include "engine/core/routine.h"
#include "engine/core/scene_object.h"
#include "engine/core/tick_lists.h"

Component::~Component() = default;  // here, so that its table is compiled only here

Transform& Component::transform() const {
    return _object->transform;
}

void Component::SetEnabled(bool enabled) {
    _enabled = enabled;
    if (_created) FollowState();
}

void Component::Create() {
    if (_created) return;
    // Set before OnCreated, so that SetEnabled inside it takes effect and a nested Create returns.
    _created = true;
    if (_type->claimInstance) _type->claimInstance(*this);
    CallGuarded(*this, "OnCreated", [this] { OnCreated(); });
}

void Component::FollowState() {
    const bool run = _enabled && _object->activeInHierarchy() && !forgotten();
    if (run == _running) return;
    // Noted before the callbacks, so that one which switches this component again compares with
    // the new state.
    _running = run;
    if (run) {
        // Only a component that has not started yet goes through the start queue.
        _started ? TickLists::Add(*this) : TickLists::QueueStart(*this);
        CallGuarded(*this, "OnEnabled", [this] { OnEnabled(); });
    } else {
        TickLists::Remove(*this);
        CallGuarded(*this, "OnDisabled", [this] { OnDisabled(); });
        Scheduler::StopAllOf(*this);
    }
}

void Component::StartAgain() {
    TickLists::Remove(*this);
    _started = false;
    TickLists::QueueStart(*this);
}

RoutineHandle Component::Run(Routine routine) {
    return Scheduler::Run(std::move(routine), Ref<Component>(this));
}

void Component::StopRoutines() {
    Scheduler::StopAllOf(*this);
}
