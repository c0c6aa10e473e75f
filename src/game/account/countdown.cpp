/*
 * Turns the time left until a moment into text, once per second at most while it runs. Start sets
 * the moment, Update is called each frame, and Write chooses between days, words and a clock. The
 * moment is also the state: 0 means stopped, so Update clears it at the end and reports the end
 * only once.
 */
#include "game/account/countdown.h"

#include "data/text_format.h"
#include "data/utc_time.h"
#include "engine/ui/widgets/text.h"
#include "game/account/server_time.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr std::int64_t kSecondsOfDay = kDay / kSecond;
constexpr std::int64_t kSecondsOfHour = 3600;
constexpr int kLeastDays = 2;  // fewer are counted in hours

}  // namespace

void Countdown::Start(std::int64_t moment) {
    _moment = moment;
    _tomorrow = nullptr;
    // No remaining time is negative, so -1 makes the first Update write its text.
    _lastRemainTimeSecond = -1;
}

void Countdown::StartQuietly(std::int64_t moment, const char* tomorrow) {
    Start(moment);
    _tomorrow = tomorrow;
}

std::int64_t Countdown::Remaining() const {
    return std::max<std::int64_t>(_moment - ServerTime::UtcNow(), 0);
}

void Countdown::Write(const Ref<Text>& text, std::int64_t seconds) const {
    const auto days = int(seconds / kSecondsOfDay);
    // 172799 seconds are one whole day: a quiet countdown says "1 day", the other shows 47:59:59,
    // as the hours do not wrap at 24.
    if (days >= (_tomorrow ? 1 : kLeastDays)) return SetLocalizedText(text, GetString("GameUI_DaysLeft", days));
    if (_tomorrow && seconds >= kSecondsOfHour) return SetLocalizedText(text, GetString(_tomorrow));
    text->text = FormatText("{0:00}:{1:00}:{2:00}", {seconds / 3600, seconds / 60 % 60, seconds % 60});
}

bool Countdown::Update(const Ref<Text>& text) {
    if (!IsRunning()) return false;
    const std::int64_t seconds = Remaining() / kSecond;
    const bool over = Remaining() == 0;
    if (std::exchange(_lastRemainTimeSecond, seconds) != seconds || over) Write(text, seconds);
    if (over) Stop();
    return over;
}
