/*
 * Runs the whole game against an embedded back end, on a clock that the test moves. The
 * constructor sets clock, screen, components, content and account before StartGame, since the game
 * may use them from its first frame. Frames moves clock and engine together, and RunUntil, Click
 * and Press go through it. An account with a slash in its name is a folder that keeps settings and
 * back end data for the next program run.
 */
#include "game/test_scene_testing.h"

#include "data/utc_time.h"
#include "engine/components.h"
#include "engine/content/content.h"
#include "engine/device/purchases.h"
#include "engine/device/sign_in.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/text.h"
#include "game/account/embedded_transport.h"
#include "game/account/server_time.h"
#include "game/basics/current_scene.h"
#include "game/components.h"
#include "game/lobby/start/loading_canvas.h"
#include "game/lobby/start/main_scene_builder.h"
#include "game/player_view_testing.h"
#include "game/start_game.h"

namespace {

/// Everybody's auth code is "code of" and his name.
std::string IdentityOf(const std::string& authCode) {
    // The prefix has 8 characters: "code of veteran" gives "veteran", and a code without the
    // prefix gives an empty name.
    return authCode.starts_with("code of ") ? authCode.substr(8) : "";
}

bool IsFolder(const std::string& account) {
    return account.find('/') != std::string::npos;
}

/// Tools are started from anywhere.
std::string FindContent() {
    const std::filesystem::path folder = Content::FindInstalled();
    if (folder.empty()) throw std::runtime_error("there is no folder \"content\" beside this program or above it");
    return folder.string();
}

Backend::Options OptionsFor(const std::string& account) {
    Backend::Options options{.content = FindContent(), .testStore = true, .identityOf = &IdentityOf};
    if (!IsFolder(account)) return options;
    std::filesystem::create_directories(account);
    // Today reads these settings, so they have to be open before the clock is set.
    Settings::Open(std::filesystem::path(account) / "settings.json");
    options.store = std::filesystem::path(account) / "backend.db";
    return options;
}

constexpr const char* kEnded = "_LifeEndedAt";  // in seconds

/// Whoever was simulated for weeks is ahead of the calendar: his next day is the one after, or no day's gifts would
/// come.
std::int64_t Today() {
    // Without a device id the clock starts at noon of a fixed day, so a fresh account does not
    // depend on the real date.
    if (!Settings::Has("device_id")) return UtcMidnight({2026, 5, 3}) + 12 * 3600 * kSecond;
    // A life that ended 20 days ahead of the real date goes on 21 days ahead; one that ended 20
    // days behind it goes on from the real time.
    return std::max(UtcNow(), Settings::GetInt(kEnded) * kSecond + kDay);
}

}  // namespace

TestScene::TestScene(const std::string& account)
    : backend(std::make_shared<Backend>(OptionsFor(account))), now(Today()) {
    if (IsFolder(account)) Random::global().SetSeed(std::uint64_t(now));  // or each evening of a life were the same
    // The back end gets the same clock below, so both sides agree on the time. It reads this
    // object, which is why the destructor has to replace it.
    ServerTime::deviceClock = [this] { return now; };
    backend->clock = ServerTime::deviceClock;
    Screen::SetSizeWithoutWindow({720, 1280});
    AddEngineComponents(ComponentRegistry::global());
    AddGameComponents(ComponentRegistry::global());
    Content::Open({Content::FindInstalled(), {}, {}});
    // Prepared once: a folder that has its device id goes on with the account it began with.
    if (!account.empty() && !Settings::Has("device_id"))
        Settings::Set("device_id", backend->PrepareAccount(IsFolder(account) ? "new" : account));
    StartGame(std::make_unique<EmbeddedTransport>(backend));
    // Without an account the scene is not waited for; the caller runs the first frames himself.
    if (account.empty()) return;
    EXPECT_TRUE(RunUntilBuilt());
}

TestScene::~TestScene() {
    // Looked for while the scene still stands, since EndAll takes its texts away.
    for (const std::string& text : CutTexts()) ADD_FAILURE() << "cut off: " << text;
    Scene::EndAll();                                                           // it may still ask for the time
    // The last time is copied into the new clock, which then needs nothing of this object.
    backend->clock = ServerTime::deviceClock = [last = now] { return last; };  // and so may what outlives it
    Input::ReleaseAll();
    SignIn::SetProvider({});
    Purchases::SetProvider({});
    Settings::Set(kEnded, int(now / kSecond));
    Settings::Save();
}

void TestScene::Frames(int count, float seconds) {
    for (int i = 0; i < count; ++i) {
        // The clock moves before each single frame, so the game sees the new time in that frame
        // and time does not jump by the whole count.
        now += std::int64_t(seconds * kSecond);
        TestEngine::Frames(1, seconds);
    }
}

bool TestScene::RunUntil(const std::function<bool()>& condition, float seconds) {
    // The condition is tested before each frame and once more at the end, so with 0 seconds it is
    // still tested once.
    for (float left = seconds; left > 0; left -= Time::kStep) {
        if (condition()) return true;
        Frames(1);
    }
    return condition();
}

bool TestScene::RunUntilBuilt() {
    // The load begins with the next frame. Without these two, the condition could hold before
    // there is a loading screen to wait for.
    Frames(2);
    return RunUntil([] { return !LoadingCanvas::IsShown() && !IsShown("TitleCanvas/Mask"); });
}

void TestScene::WatchMidnight() {
    // One second before the end of the present day; the three seconds that follow cross midnight
    // while the scene runs.
    now = UtcMidnight(UtcDateOf(now)) + kDay - kSecond;
    Run(3);
}

void TestScene::KillAndStartAgain() {
    Kill();
    EXPECT_TRUE(RunUntilBuilt());
}

// The back end and the clock are kept, so the new start finds the account as the old one left it
// there.
void TestScene::Kill() {
    Scene::EndAll();
    Input::ReleaseAll();
    StartGame(std::make_unique<EmbeddedTransport>(backend));
}

void TestScene::Click(const std::string& path) {
    Hand::Click(path);
    Frames(2);
}

void TestScene::Press(eKey key) {
    Input::FeedKey(key, true);
    Input::FeedKey(key, false);
    Frames(2);
}

SceneObject* TestScene::Find(const std::string& path) {
    return Hand::Find(path);
}

std::string TestScene::TextOf(const std::string& path) {
    // A missing object and one without a Text both give an empty string, as an empty text does.
    const SceneObject* object = Hand::Find(path);
    const Text* text = object ? object->Get<Text>() : nullptr;
    return text ? text->text : "";
}

int TestScene::CountCalls(const std::string& name) const {
    const auto& calls = backend->executed();
    return int(std::count_if(calls.begin(), calls.end(), [&](const auto& call) { return call.name == name; }));
}
