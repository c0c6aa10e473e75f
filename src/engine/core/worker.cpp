/*
 * Runs queued work in order on one thread, which the first Do starts. The mutex guards the queue
 * and the stop flag; both are what the thread wakes for. Stop joins before it clears the flag, so
 * a later Do can start a new thread.
 */
#include "engine/core/worker.h"

void Worker::Do(std::function<void()> work) {
    {
        const std::lock_guard guard(_lock);
        if (_stopping) return;
        _work.push_back(std::move(work));
        if (!_thread.joinable()) _thread = std::thread([this] { Run(); });
    }
    _wake.notify_one();
}

void Worker::Stop() {
    {
        const std::lock_guard guard(_lock);
        _stopping = true;
        _work.clear();
    }
    _wake.notify_one();
    if (_thread.joinable()) _thread.join();
    _stopping = false;
}

void Worker::Run() {
    std::unique_lock guard(_lock);
    while (true) {
        _wake.wait(guard, [this] { return _stopping || !_work.empty(); });
        if (_stopping) return;
        const std::function<void()> work = std::move(_work.front());
        _work.pop_front();
        // Unlocked during the work, so that Do can add to the queue meanwhile.
        guard.unlock();
        work();
        guard.lock();
    }
}
