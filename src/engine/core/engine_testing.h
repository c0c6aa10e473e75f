#pragma once
#include <gtest/gtest.h>

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/main_loop.h"
#include "engine/core/random.h"
#include "engine/core/settings.h"

/// The engine without a window for one test: fixed steps, its own clock, seeded random numbers, settings in memory.
/// An error line that the test did not take is a failure.
class TestEngine {
public:
    TestEngine() {
        Log::SetLevel(eLogLevel::Error);
        Log::TakeErrors();
        Settings::OpenInMemory();
        Random::global().SetSeed(1);
    }
    virtual ~TestEngine() {
        Scene::EndAll();
        for (const std::string& line : Log::TakeErrors()) ADD_FAILURE() << "unexpected error line: " << line;
    }

    virtual void Frames(int count, float seconds = Time::kStep) {
        for (int i = 0; i < count; ++i) MainLoop::Frame(seconds);
    }
    void Run(float seconds) { Frames(int(std::lround(seconds / Time::kStep))); }
};
