/*
 * Queues work under a lock and runs it, in the order posted, on the thread that calls RunPosted.
 */
#include "engine/core/main_thread.h"

#include <mutex>
#include <utility>
#include <vector>

#include "engine/core/event.h"

namespace {

std::mutex s_lock;
std::vector<std::function<void()>> s_posted;

}  // namespace

void MainThread::Post(std::function<void()> work) {
    const std::lock_guard guard(s_lock);
    s_posted.push_back(std::move(work));
}

void MainThread::RunPosted() {
    std::vector<std::function<void()>> posted;
    {
        const std::lock_guard guard(s_lock);
        // Taken out whole, so work that posts again does not deadlock; it waits for the next call.
        posted.swap(s_posted);
    }
    for (const auto& work : posted) RunGuarded("posted work", work);
}
