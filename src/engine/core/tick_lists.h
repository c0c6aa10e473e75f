#pragma once
#include "engine/core/component_type.h"

/// Who gets which callback in a frame: components that have started. Switching components on and off while a list is
/// being run is part of the game.
class TickLists {
public:
    static void Add(Component& component);
    static void Remove(Component& component);

    /// What comes later than this gets its first OnUpdate in the next frame.
    static void CloseUpdates();
    static void Run(eTick tick);
    /// The late updates from `kPictureOrder` on, which `Run` leaves out.
    static void RunForPicture();

    static void QueueStart(Component& component);
    static void RunStarts();

private:
    template <eTick kTick>
    static void RunBucketsOf(int firstOrder, int endOrder);
};

/// Logs what a callback threw, with class and object.
void ReportFailure(const Component& component, const char* callback, const std::exception& exception);

template <class F>
void CallGuarded(const Component& component, const char* callback, F call) {
    try {
        call();
    } catch (const std::exception& exception) {
        ReportFailure(component, callback, exception);
    }
}
