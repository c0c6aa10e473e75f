#pragma once
#include <functional>

#include "engine/core/game_time.h"
#include "engine/core/scene.h"

/// The places within a frame at which other parts of the engine do their work, in this order.
enum class eFrameWork {
    Deliver,       // window events, finished loads, answers of the back end
    PhysicsSolve,  // once for each physics step, after the components' own steps
    Pointer,       // pointer events go to the interface
    Animate,       // animators: transitions, poses, behaviours on states
    IntoPicture,   // bodies go where they are drawn, between two physics steps
    FirstPose,     // animators that were switched on since
    Layout,
    Draw,
    OutOfPicture,  // and back to where they are
};

/// One frame after the other:
///   1. clocks, Deliver            5. starts, OnUpdate              9. starts, IntoPicture, OnLateUpdate of the rest
///   2. starts                     6. routines, tweens             10. starts, FirstPose, Layout, Draw, OutOfPicture
///   3. physics steps              7. Animate                      11. end-of-frame waits, destroyed objects,
///   4. Pointer                    8. starts, OnLateUpdate             loading the scene anew
/// What is switched on from step 4 on gets its first OnUpdate in the next frame, its first OnLateUpdate in this one.
class MainLoop {
public:
    /// Adds work of the engine at its place, for the whole process.
    static void Add(eFrameWork place, std::function<void()> work);

    /// Seconds since the last frame, in real time.
    static void Frame(float realSeconds);

    /// Ends the program after this frame.
    static void Quit() { s_quit = true; }
    static bool quitting() { return s_quit; }

private:
    static void Do(eFrameWork place);

    inline static bool s_quit = false;
};
