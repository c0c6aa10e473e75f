#pragma once
#include <functional>

/// The way back from other threads.
class MainThread {
public:
    /// Runs the work at the beginning of the next frame. May be called from any thread, also from the main one, to do
    /// something later instead of inside the running call.
    static void Post(std::function<void()> work);

private:
    friend class MainLoop;
    static void RunPosted();
};
