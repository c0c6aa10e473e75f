/*
 * Plays a text file of timed input. Play turns its lines into steps sorted by time, and Advance,
 * called by the main loop, hands over those that are due, through Hand or straight to Input. Time
 * runs unscaled from the call of Play. Places are written for a screen 720 wide, with y counted
 * from the top.
 */
#include "engine/ui/events/input_script.h"

#include <algorithm>
#include <sstream>

#include "data/file.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/main_loop.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/events/hand.h"

namespace {

constexpr int kMovesASecond = 60;
constexpr float kTapSeconds = 0.05f;
constexpr std::pair<std::string_view, eKey> kKeys[] = {
    {"Escape", eKey::Escape}, {"Enter", eKey::Enter}, {"Backspace", eKey::Backspace},
    {"Left", eKey::Left},     {"Right", eKey::Right}, {"Up", eKey::Up},
    {"Down", eKey::Down}};

}  // namespace

bool InputScript::ReadLine(const std::string& line) {
    std::istringstream words(line);
    double time = 0;
    std::string what;
    if (!(words >> time >> what)) return false;
    const auto touch = [&](double at, Touch::ePhase phase, const Vec2& place) {
        s_steps.push_back({at, Step::eKind::Touch, {0, phase, place}, ""});
    };
    if (what == "tap" || what == "drag") {
        Vec2 from(0), to(0);
        float seconds = kTapSeconds;
        if (!(words >> from.x >> from.y)) return false;
        // A tap is lifted where it was pressed, after 0.05 seconds.
        to = from;
        if (what == "drag" && !(words >> to.x >> to.y >> seconds)) return false;
        touch(time, Touch::ePhase::Down, from);
        // A drag of 0.2 seconds makes 12 moves. Even the shortest gets one, so that it arrives at
        // its end before it is lifted.
        const int moves = what == "drag" ? std::max(1, int(seconds * kMovesASecond)) : 0;
        for (int i = 1; i <= moves; ++i)
            touch(time + seconds * i / moves, Touch::ePhase::Move, Lerp(from, to, float(i) / float(moves)));
        touch(time + seconds, Touch::ePhase::Up, to);
        return true;
    }
    std::string rest;
    std::getline(words >> std::ws, rest);
    // Touches were dealt with above, so that kind stands here for a word that is not known.
    const Step::eKind kind = what == "click"  ? Step::eKind::Click
                             : what == "key"  ? Step::eKind::Key
                             : what == "text" ? Step::eKind::Text
                                              : Step::eKind::Touch;
    if (kind == Step::eKind::Touch || rest.empty()) return false;
    s_steps.push_back({time, kind, {}, rest});
    return true;
}

bool InputScript::Play(const std::filesystem::path& file) {
    std::string text;
    if (!ReadFile(file, text)) {
        Log::Error("{} cannot be read", file.string());
        return false;
    }
    s_steps.clear();
    s_next = 0;
    s_start = Time::unscaledNow();
    std::istringstream lines(text);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        if (line.find_first_not_of(" \t\r") == std::string::npos || line.starts_with('#')) continue;
        if (ReadLine(line)) continue;
        Log::Error("{}, line {}: \"{}\" means nothing", file.string(), number, line);
        return false;
    }
    // The last move of a drag and its lifting have the same time; a sort that is not stable could
    // swap them.
    std::stable_sort(s_steps.begin(), s_steps.end(), [](const Step& a, const Step& b) { return a.time < b.time; });
    // The static is set up once, so further scripts do not add Advance to the loop again.
    [[maybe_unused]] static const bool s_joined = (MainLoop::Add(eFrameWork::Deliver, &InputScript::Advance), true);
    return true;
}

void InputScript::Advance() {
    // A long frame may make several steps due; they are all played now, in order.
    for (; s_next < s_steps.size() && s_steps[s_next].time <= Time::unscaledNow() - s_start; ++s_next) {
        const Step& step = s_steps[s_next];
        if (step.kind == Step::eKind::Click) {
            Hand::Click(step.text);
        } else if (step.kind == Step::eKind::Text) {
            Input::FeedText(step.text);
        } else if (step.kind == Step::eKind::Key) {
            for (const auto& [name, key] : kKeys)
                if (name == step.text) Input::FeedKey(key, true), Input::FeedKey(key, false);
        } else {
            const Vec2 screen(Screen::size());
            const float scale = screen.x / 720;
            const Vec2& place = step.touch.position;
            // On a screen of 360 by 640 the factor is 0.5, and the place 360 340 becomes the pixel
            // {180, 470}.
            Input::Feed({0, step.touch.phase, {place.x * scale, screen.y - place.y * scale}});
        }
    }
}
