#pragma once
#include <cstdint>

#include "engine/core/ref.h"

class Text;

/// Writes how long it is until a moment of the calendar: "29 days left", and "26:10:05" when it is less than two days.
class Countdown {
public:
    /// 0: nothing to wait for.
    void Start(std::int64_t moment);
    /// In words until the last hour, so that nobody is hurried: "New tomorrow", or what `tomorrow` names.
    void StartQuietly(std::int64_t moment, const char* tomorrow = "GameUI_NewTomorrow");
    void Stop() { _moment = 0; }
    bool IsRunning() const { return _moment != 0; }

    /// One frame's step. True once, when the moment has come; the text is then "00:00:00".
    bool Update(const Ref<Text>& text);
    std::int64_t Remaining() const;

private:
    void Write(const Ref<Text>& text, std::int64_t seconds) const;

    std::int64_t _moment = 0;
    const char* _tomorrow = nullptr;  // for those that are quiet
    std::int64_t _lastRemainTimeSecond = -1;
};
