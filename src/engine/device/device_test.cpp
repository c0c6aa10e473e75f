/*
 * Tests the device, sign-in, purchases, notifications and foreground through their public calls.
 * Settings stand in for an earlier start of the program, and a frame of the test engine lets
 * through what is answered later. Where state is static, a test sets it up before the first call
 * that reads it.
 */
#include "engine/device/device.h"

#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <thread>

#include "data/utc_time.h"
#include "engine/core/engine_testing.h"
#include "engine/core/registration.h"
#include "engine/device/foreground.h"
#include "engine/device/notifications.h"
#include "engine/device/purchases.h"
#include "engine/device/sign_in.h"

TEST(Device, KeepsItsId) {
    TestEngine engine;
    const std::string id = Device::Id();
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(Device::Id(), id);
    // No file is set here, so the id lives in the settings alone and goes with them.
    Settings::OpenInMemory();
    EXPECT_NE(Device::Id(), id) << "another device";
}

/// Whoever is a guest has nothing else by which he is known.
TEST(Device, KeepsItsIdWhateverHappensToTheSettings) {
    TestEngine engine;
    // The process number keeps test runs that go on side by side out of each other's file.
    const std::filesystem::path file = testing::TempDir() + "device_id" + std::to_string(getpid());
    std::filesystem::remove(file);
    Device::KeepIdIn(file);
    const std::string id = Device::Id();
    ASSERT_EQ(id.size(), 32u);
    Settings::OpenInMemory();
    EXPECT_EQ(Device::Id(), id);
    // Three characters are fewer than the 32 of an id, and the settings are empty by now. The file
    // exists, so Id gives up instead of making a new one.
    std::ofstream(file) << "cut";
    EXPECT_EQ(Device::Id(), "") << "never a new one where an old one cannot be read";
    // With the id back in the settings, Id finds it there and writes it over the cut file. The
    // next step empties the settings again to show that the file alone is enough.
    Settings::Set("device_id", id);
    EXPECT_EQ(Device::Id(), id);
    Settings::OpenInMemory();
    EXPECT_EQ(Device::Id(), id) << "it was mended";
    std::filesystem::remove(file);
    // Nothing can be created below /proc, so a new id is made but cannot be written, and Id
    // returns nothing.
    Device::KeepIdIn("/proc/nowhere/device_id");
    EXPECT_EQ(Device::Id(), "") << "it could not be found again";
    // The path is static and would otherwise reach into the tests that follow.
    Device::KeepIdIn({});
}

TEST(Device, KnowsItsLanguage) {
    // Covers a plain language, both kinds of Chinese, the last place in the list, and "is", which
    // is not in the list and so gets 0.
    const struct {
        const char *locale, *code;
        int number;
    } cases[] = {{"ko_KR.UTF-8", "ko", 1}, {"en_GB.UTF-8", "en", 2}, {"zh_TW", "zh-TW", 5},
                 {"zh_SG", "zh-CN", 4},    {"uk_UA", "uk", 30},      {"is_IS", "is", 0}};
    ::unsetenv("LANGUAGE");
    // LANGUAGE is cleared first, so that LANG alone decides what SDL reports.
    for (const auto& [locale, code, number] : cases) {
        ::setenv("LANG", locale, 1);
        EXPECT_EQ(Device::LanguageCode(), code);
        EXPECT_EQ(Device::LanguageNumber(), number) << locale;
    }
}

TEST(SignIn, AnswersInALaterFrameOnTheMainThread) {
    TestEngine engine;
    std::vector<SignInAnswer::eKind> answers;
    // `main` is taken when the lambda is made, on the thread of the test, and compared on
    // whichever thread the answer arrives.
    const auto note = [&, main = std::this_thread::get_id()](const SignInAnswer& answer) {
        EXPECT_EQ(std::this_thread::get_id(), main);
        answers.push_back(answer.kind);
    };
    SignIn::Begin(false, note);
    // Even without a provider the answer is not given inside Begin, so callers meet the same order
    // of events either way.
    EXPECT_TRUE(answers.empty());
    engine.Frames(1);
    EXPECT_EQ(answers, std::vector{SignInAnswer::eKind::Cancelled}) << "there is no provider";

    struct Provider final : SignInProvider {
        void Begin(bool, Answered answered) override {
            // Answers from another thread, but joins it before Begin returns. The answer is thus
            // already posted, and one frame is enough to receive it.
            std::thread([=] { answered({SignInAnswer::eKind::Success, "1", "Pell", "code"}); }).join();
        }
        void SignOut() override {}
    };
    SignIn::SetProvider(std::make_unique<Provider>());
    SignIn::Begin(true, note);
    engine.Frames(1);
    EXPECT_EQ(answers.back(), SignInAnswer::eKind::Success);
}

TEST(Purchases, SellNothingUnlessTheTestStoreIsOpen) {
    TestEngine engine;
    std::vector<PurchaseAnswer> answers;
    const auto buy = [&] {
        Purchases::Buy("pearls", [&](const PurchaseAnswer& answer) { answers.push_back(answer); });
        engine.Frames(1);
    };
    // Neither a provider nor the setting is there yet.
    buy();
    EXPECT_EQ(answers.back().kind, PurchaseAnswer::eKind::NotForSale);
    EXPECT_FALSE(Purchases::IsOpen());
    Settings::Set("_test_store", 1);
    buy();
    buy();
    ASSERT_EQ(answers.size(), 3u);
    EXPECT_EQ(answers[1].kind, PurchaseAnswer::eKind::Bought);
    // The back end grants goods once for each receipt, so two purchases of the same product need
    // different ones.
    EXPECT_NE(answers[1].receipt, answers[2].receipt);
}

TEST(Notifications, WaitForTheirTime) {
    TestEngine engine;
    const std::int64_t now = UtcNow();
    // One hour ahead in milliseconds, and one millisecond ago.
    const std::string later = std::to_string(now + 3600'000), earlier = std::to_string(now - 1);
    // Has to be set before the first call to Notifications, because the list is read from the
    // settings once, when it is created.
    Settings::Set("notifications",
                  R"([{"id":5,"title":"left","time":)" + later + R"(},{"id":6,"time":)" + earlier + "}]");
    // Of the ids, 6 is dropped on reading as past, the second 7 replaces the first, 8 is delivered
    // in the frame, and 9 was never there. That leaves 5 and 7, in this order.
    Notifications::Schedule({7, "first", "", now + 3600'000});
    Notifications::Schedule({7, "second", "", now + 3600'000});
    Notifications::Schedule({8, "due", "", now - 1});
    Notifications::Cancel(9);
    engine.Frames(1);
    ASSERT_EQ(Notifications::pending().size(), 2u);
    EXPECT_EQ(Notifications::pending()[0].title, "left") << "by the last start of the program";
    EXPECT_EQ(Notifications::pending()[1].title, "second");
    Notifications::Cancel(5);
    Notifications::Cancel(7);
    EXPECT_TRUE(Notifications::pending().empty());
}

TEST(Foreground, TellsWhoStillLives) {
    TestEngine engine;
    struct Watcher final : Component {};
    Watcher* watcher = SceneObject::Create("Watcher")->Add<Watcher>();
    std::vector<bool> heard;
    Foreground::Listen(*watcher, [&](bool isThere) { heard.push_back(isThere); });
    Foreground::Set(false);
    // The same state again is no change, so it is not heard.
    Foreground::Set(false);
    Foreground::Set(true);
    Destroy(watcher);
    // The owner is gone, so this change reaches nobody: two entries remain, not three.
    Foreground::Set(false);
    EXPECT_EQ(heard, (std::vector{false, true}));
}
