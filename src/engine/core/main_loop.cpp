#include "engine/core/main_loop.h"

#include <deque>

#include "engine/core/main_thread.h"
#include "engine/core/routine.h"
#include "engine/core/settings.h"
#include "engine/core/tick_lists.h"
#include "engine/core/tween.h"

namespace {

constexpr int kMostStepsPerFrame = 6;
constexpr float kLongestFrame = 0.1f;  // after a stall the game goes on from where it was
// A screen that shows as many frames as there are steps gets one for each, however its frames tremble.
constexpr float kTremble = Time::kStep * 0.1f;

// Work may add more while it runs.
std::deque<std::function<void()>>& WorkAt(eFrameWork place) {
    static std::deque<std::function<void()>> s_work[int(eFrameWork::OutOfPicture) + 1];
    return s_work[int(place)];
}

}  // namespace

void Time::Advance(float realSeconds) {
    s_unscaledDelta = std::clamp(realSeconds, 0.f, kLongestFrame);
    s_delta = s_unscaledDelta * s_scale * s_pace;
    s_smoothDelta += (s_unscaledDelta - s_smoothDelta) * 0.2f;
    s_now += s_delta;
    s_unscaledNow += std::max(realSeconds, 0.f);
    ++s_frame;
}

void MainLoop::Add(eFrameWork place, std::function<void()> work) {
    WorkAt(place).push_back(std::move(work));
}

void MainLoop::Do(eFrameWork place) {
    const auto& all = WorkAt(place);
    for (std::size_t i = 0; i < all.size(); ++i) all[i]();
}

void MainLoop::Frame(float realSeconds) {
    Time::Advance(realSeconds);
    MainThread::RunPosted();
    Do(eFrameWork::Deliver);
    TickLists::RunStarts();

    // Steps run ahead of the clock, and what is drawn is led back to it: `IntoPicture`.
    Time::s_stepTime += Time::delta();
    for (int step = 0; Time::s_stepTime > kTremble; ++step) {
        if (step == kMostStepsPerFrame) {
            Time::s_stepTime = 0;
            break;
        }
        Time::s_stepTime -= Time::kStep;
        TickLists::Run(eTick::PhysicsStep);
        Do(eFrameWork::PhysicsSolve);
    }

    TickLists::CloseUpdates();
    Do(eFrameWork::Pointer);
    TickLists::RunStarts();
    TickLists::Run(eTick::Update);
    Scheduler::Step(false);
    Tween::Step();
    Do(eFrameWork::Animate);
    TickLists::RunStarts();
    TickLists::Run(eTick::LateUpdate);
    TickLists::RunStarts();
    Do(eFrameWork::IntoPicture);
    TickLists::RunForPicture();
    TickLists::RunStarts();
    Do(eFrameWork::FirstPose);
    Do(eFrameWork::Layout);
    Do(eFrameWork::Draw);
    Do(eFrameWork::OutOfPicture);

    Scheduler::Step(true);
    Scene::DeleteDestroyed();
    Settings::SaveSoon();
    Scene::LoadIfAsked();
}
