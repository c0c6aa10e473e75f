#include "game/account/countdown.h"

#include "data/text_format.h"
#include "data/utc_time.h"
#include "engine/ui/widgets/text.h"
#include "game/account/server_time.h"

void Countdown::Start(std::int64_t moment) {
    _moment = moment;
    _lastRemainTimeSecond = -1;
}

std::int64_t Countdown::Remaining() const {
    return std::max<std::int64_t>(_moment - ServerTime::UtcNow(), 0);
}

bool Countdown::Update(const Ref<Text>& text) {
    if (!IsRunning()) return false;
    const std::int64_t seconds = Remaining() / kSecond;
    const bool over = Remaining() == 0;
    if (std::exchange(_lastRemainTimeSecond, seconds) != seconds || over)
        text->text = FormatText("{0:00}:{1:00}:{2:00}", {seconds / 3600, seconds / 60 % 60, seconds % 60});
    if (over) Stop();
    return over;
}
