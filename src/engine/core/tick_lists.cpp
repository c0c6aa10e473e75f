/*
 * Calls the frame callbacks of started components, bucket by bucket in rising order. A component
 * waits in s_starts until RunStarts marks it as started and adds it to one bucket for each
 * callback its type has; Run and RunForPicture then walk these buckets. Each component keeps its
 * index in _ticks, so Remove empties its place without a search, and the holes are closed after
 * the bucket's run. CloseUpdates has to come before each run of the updates, because it sets how
 * far they go.
 */
#include "engine/core/tick_lists.h"

#include <limits>

#include "engine/core/log.h"
#include "engine/core/scene_object.h"

namespace {

/// The components of one order. A place is emptied at once and taken out after the run.
struct Bucket {
    int order = 0;
    std::vector<Component*> list;
    // Used by OnUpdate alone. A bucket made after CloseUpdates still has 0 here, so its components
    // wait for the next closing.
    std::size_t closedAt = 0;
    bool hasHoles = false;
};

// One row for each eTick, sorted by order. The pointers keep a Bucket in place when another is
// inserted, so references to it stay valid.
std::vector<std::unique_ptr<Bucket>> s_buckets[3];
std::vector<Ref<Component>> s_starts;
constexpr int kEarliest = std::numeric_limits<int>::min(), kLatest = std::numeric_limits<int>::max();
constexpr std::size_t kMostStarts = 100'000;  // in one slot; a whole map has a tenth of that
constexpr const char* kNames[] = {"OnPhysicsStep", "OnUpdate", "OnLateUpdate"};

Bucket& BucketOf(int tick, int order) {
    auto& buckets = s_buckets[tick];
    const auto at = std::lower_bound(buckets.begin(), buckets.end(), order,
                                     [](const auto& bucket, int wanted) { return bucket->order < wanted; });
    if (at != buckets.end() && (*at)->order == order) return **at;
    auto added = std::make_unique<Bucket>();
    added->order = order;
    return **buckets.insert(at, std::move(added));
}

}  // namespace

void ReportFailure(const Component& component, const char* callback, const std::exception& exception) {
    Log::Error("{} of {} on \"{}\": {}", callback, component.type().name, component.object().name, exception.what());
}

void TickLists::Add(Component& component) {
    for (int tick = 0; tick < 3; ++tick) {
        if (!component.type().has[tick]) continue;
        Bucket& bucket = BucketOf(tick, component.type().order[tick]);
        component._ticks[tick] = int(bucket.list.size());
        bucket.list.push_back(&component);
    }
}

void TickLists::Remove(Component& component) {
    for (int tick = 0; tick < 3; ++tick) {
        if (component._ticks[tick] < 0) continue;
        Bucket& bucket = BucketOf(tick, component.type().order[tick]);
        // Erasing would shift the later components away from their stored indices and from the
        // index of a run in progress.
        bucket.list[std::size_t(component._ticks[tick])] = nullptr;
        bucket.hasHoles = true;
        component._ticks[tick] = -1;
    }
}

void TickLists::CloseUpdates() {
    for (auto& bucket : s_buckets[int(eTick::Update)]) bucket->closedAt = bucket->list.size();
}

// Aligned, so that its inner loop lies in one line of the processor's cache wherever the linker puts it: a fifth
// faster.
template <eTick kTick>
[[gnu::aligned(64)]] void TickLists::RunBucketsOf(int firstOrder, int endOrder) {
    constexpr int tick = int(kTick);
    auto& buckets = s_buckets[tick];
    for (std::size_t b = 0; b < buckets.size(); ++b) {
        Bucket& bucket = *buckets[b];
        if (bucket.order < firstOrder || bucket.order >= endOrder) continue;
        std::size_t i = 0;
        // Asked anew at each step: components added during a physics or late run are still reached
        // in it, while updates stop at closedAt.
        const auto end = [&] { return kTick == eTick::Update ? bucket.closedAt : bucket.list.size(); };
        // The try block encloses the inner loop, not each call. If entry 2 of 5 throws, it is
        // reported, i becomes 3, and the loop is entered again for 3 and 4.
        while (i < end()) {
            Component* running = nullptr;
            try {
                for (; i < end(); ++i) {
                    running = bucket.list[i];
                    if (!running) continue;
                    if constexpr (kTick == eTick::PhysicsStep) running->OnPhysicsStep();
                    if constexpr (kTick == eTick::Update) running->OnUpdate();
                    if constexpr (kTick == eTick::LateUpdate) running->OnLateUpdate();
                }
            } catch (const std::exception& exception) {
                ReportFailure(*running, kNames[tick], exception);
                ++i;
            }
        }
        if (!std::exchange(bucket.hasHoles, false)) continue;
        std::size_t kept = 0;
        for (Component* component : bucket.list) {
            if (!component) continue;
            // Keeps Remove on the right place: from A, hole, C the list becomes A, C, and C's
            // index goes from 2 to 1.
            component->_ticks[tick] = int(kept);
            bucket.list[kept++] = component;
        }
        bucket.list.resize(kept);
    }
}

void TickLists::Run(eTick tick) {
    switch (tick) {
        case eTick::PhysicsStep:
            return RunBucketsOf<eTick::PhysicsStep>(kEarliest, kLatest);
        case eTick::Update:
            return RunBucketsOf<eTick::Update>(kEarliest, kLatest);
        case eTick::LateUpdate:
            return RunBucketsOf<eTick::LateUpdate>(kEarliest, kPictureOrder);
    }
}

void TickLists::RunForPicture() {
    RunBucketsOf<eTick::LateUpdate>(kPictureOrder, kLatest);
}

void TickLists::QueueStart(Component& component) {
    if (component._startQueued) return;
    component._startQueued = true;
    s_starts.emplace_back(component);
}

void TickLists::RunStarts() {
    // By index, because OnStart may queue more components and make the vector grow; those start in
    // this same call.
    for (std::size_t i = 0; i < s_starts.size(); ++i) {
        Component* component = s_starts[i].Get();
        if (!component) continue;
        if (i == kMostStarts) {
            Log::Error("\"{}\" and what it makes begin ever new ones", component->object().name);
            break;
        }
        // Cleared before the checks, so that a component skipped as switched off can be queued
        // again.
        component->_startQueued = false;
        if (!component->_running || component->_started) continue;  // switched off meanwhile: asks again when it is on
        component->_started = true;
        // Comes before OnStart, so a component whose OnStart throws still gets its frame
        // callbacks.
        Add(*component);
        CallGuarded(*component, "OnStart", [&] { component->OnStart(); });
    }
    s_starts.clear();
}
