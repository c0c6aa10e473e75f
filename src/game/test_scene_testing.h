#pragma once
#include <functional>
#include <string>

#include "backend/backend.h"
#include "engine/core/engine_testing.h"
#include "engine/input/input.h"

/// The whole game without a window: fixed steps, seeded random numbers, a clock that goes with the frames, and the back
/// end in memory. It starts as it does for a player.
///
///     TestScene scene("veteran");
///     scene.Click("SettingCanvas/Panel/Close");
///     ASSERT_TRUE(scene.RunUntil([] { return …; }));
class TestScene : public TestEngine {
public:
    /// One of the prepared accounts of `content/backend/accounts`, signed in and arrived where it starts; or "", where
    /// nobody has ever signed in and the first frame is still to come. With a "/" it is the folder that keeps all, as
    /// that of `--data`: a new life begins there, or today whatever was played there goes on.
    explicit TestScene(const std::string& account = "veteran");
    ~TestScene() override;

    void Frames(int count, float seconds = Time::kStep) override;
    /// False when it has not come about after so many seconds of the game.
    bool RunUntil(const std::function<bool()>& condition, float seconds = 30);
    /// Until the loading screen and the curtain of the title have gone.
    bool RunUntilBuilt();

    /// The day turns while everything stays as it is.
    void WatchMidnight();

    /// The program is killed and started again. What the device and the back end have kept is still there.
    void KillAndStartAgain();
    /// The same, and the first frame of the new start is still to come.
    void Kill();

    /// Touches the middle of an object as a finger does, and lets the game answer. What lies over it is a failure.
    void Click(const std::string& path);
    void Press(eKey key);
    /// Null when there is no such object, or it is switched off.
    static SceneObject* Find(const std::string& path);
    static bool IsShown(const std::string& path) { return Find(path) != nullptr; }
    /// What a text on the screen says.
    static std::string TextOf(const std::string& path);

    /// How often the back end was called: a path or a server function.
    int CountCalls(const std::string& name) const;

    std::shared_ptr<Backend> backend;
    std::int64_t now;  ///< the clock of device and back end, in milliseconds
};
