/*
 * Checks the text of a countdown on both sides of each border where its form changes. Every case
 * starts a countdown of its own and makes one step, which has to write at once. The borders hold
 * only if the server time stands still between Start and Update: a single tick would turn two full
 * days into 47:59:59.
 */
#include "game/account/countdown.h"

#include "data/utc_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/server_time.h"
#include "game/basics/text/ui_string.h"
#include "game/test_scene_testing.h"

TEST(Countdown, CountsManyDaysAsDays) {
    TestScene scene;
    const Ref<Text> text = SceneObject::Create("Time")->Add<Text>();
    const struct {
        std::int64_t left;
        std::string shown;
    } cases[] = {{30 * kDay - kSecond, GetString("GameUI_DaysLeft", 29)},
                 {2 * kDay, GetString("GameUI_DaysLeft", 2)},
                 {2 * kDay - kSecond, "47:59:59"},
                 {61 * kSecond, "00:01:01"},
                 {0, "00:00:00"}};
    for (const auto& [left, shown] : cases) {
        Countdown countdown;
        countdown.Start(ServerTime::UtcNow() + left);
        // Only the case with nothing left may report the end; the others still run after this
        // step.
        EXPECT_EQ(countdown.Update(text), left == 0);
        EXPECT_EQ(text->text, shown);
    }
}

TEST(Countdown, HurriesNobodyBeforeTheLastHour) {
    TestScene scene;
    const Ref<Text> text = SceneObject::Create("Time")->Add<Text>();
    const struct {
        std::int64_t left;
        std::string shown;
    } cases[] = {{kDay + kSecond, GetString("GameUI_DaysLeft", 1)},
                 {3601 * kSecond, GetString("GameUI_NewTomorrow")},
                 {3599 * kSecond, "00:59:59"}};
    for (const auto& [left, shown] : cases) {
        Countdown countdown;
        countdown.StartQuietly(ServerTime::UtcNow() + left);
        countdown.Update(text);
        EXPECT_EQ(text->text, shown);
    }
}
