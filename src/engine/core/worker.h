#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

/// A thread that does one piece of work after the other beside the game, so that no frame has to wait for it. The work
/// must not touch objects, components or the log.
class Worker {
public:
    Worker() = default;
    ~Worker() { Stop(); }
    Worker(const Worker&) = delete;

    /// The thread begins with the first work.
    void Do(std::function<void()> work);
    /// Waits for the work that is under way and drops the rest.
    void Stop();

private:
    void Run();

    std::mutex _lock;
    std::condition_variable _wake;
    std::deque<std::function<void()>> _work;
    std::thread _thread;
    bool _stopping = false;
};
