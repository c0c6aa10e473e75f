#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

/// Work on the content that is under way: a load, a download, a question. It gets done in a later frame, never inside
/// the call that began it, and it always ends: well, or failed with a reason. Copies mean the same work.
///
///     ContentWork download = Content::Download(keys);
///     co_await download;
///     if (download.Failed()) …
class ContentWork {
public:
    struct State {
        bool done = false;
        bool released = false;
        std::string error;
        std::int64_t bytes = 0;
        std::int64_t bytesDone = 0;
        std::shared_ptr<const void> asset;
        std::vector<std::function<void()>> then;
        std::function<bool(State&)> step;  ///< once a frame until it answers true
    };

    ContentWork() = default;
    /// Begins it.
    explicit ContentWork(std::function<bool(State&)> step);

    /// Begun, and not released since.
    bool IsValid() const { return _state && !_state->released; }
    /// Over, well or not. What was never begun or is released counts as over, so that nobody waits for it.
    bool IsDone() const { return !IsValid() || _state->done; }
    bool Succeeded() const { return IsValid() && _state->done && _state->error.empty(); }
    bool Failed() const { return IsDone() && !Succeeded(); }
    /// Why it failed.
    const std::string& error() const;

    /// What it is about in all, and how much of that is done. The answer of `Content::DownloadSize` is `bytes()`.
    std::int64_t bytes() const { return _state ? _state->bytes : 0; }
    std::int64_t bytesDone() const { return _state ? _state->bytesDone : 0; }
    float progress() const { return bytes() > 0 ? float(double(bytesDone()) / double(bytes())) : 0; }

    /// Runs once when it is over, unless it is released before; in a later frame too when it is over already.
    void Then(std::function<void()> action);
    /// Gives up the result. Work that is still under way is dropped.
    void Release();
    bool operator==(const ContentWork&) const = default;

    /// Called once a frame.
    static void StepAll();

protected:
    std::shared_ptr<State> _state;
};
