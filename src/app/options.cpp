/*
 * Turns the command line into Options, or into nothing and an exit code: 0 after help, 2 after a
 * mistake. Read goes through the arguments once, taking --help and --headless alone and any other
 * option together with the argument after it. Rules that involve two options wait until the loop
 * is through, so their order does not matter. When an option is repeated, the last value stays.
 */
#include "app/options.h"

#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <cstring>

namespace {

constexpr const char* kHelp = R"(Kestrand, a walk along the dike with a good lamp.

  --data DIR          keep saves and settings in that folder
  --account NAME      play a prepared account: new, loft (chapter 2), thinfog (4), fog (5), veteran (9), lean
                      (18, with next to nothing) or finished
  --show ADDRESS      show one template of the content alone
  --screenshot FILE   save the last frame as a PNG; draws off screen
  --frames N          end after N frames; a screenshot is taken after 300 unless told otherwise
  --size WxH          size of the window in pixels
  --input FILE        touches from a file instead of a hand
  --seed N            the same random numbers each time
  --headless          no window and no sound, as fast as it goes
  --help              this
)";

constexpr int kFramesToScreenshot = 300;

// XDG_DATA_HOME counts only as an absolute path; unset, empty or relative, it gives way to HOME,
// and without that to the current folder. HOME=/home/me leads to /home/me/.local/share/kestrand.
std::filesystem::path DefaultData() {
    if (const char* home = std::getenv("XDG_DATA_HOME"); home && *home == '/')
        return std::filesystem::path(home) / "kestrand";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/kestrand";
}

// The number has to fill the whole text. "12x" stops at the x and is refused, as are an empty text
// and a value too large for the type.
template <class Number>
bool ReadNumber(const std::string& text, Number& number) {
    const auto end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    return result.ec == std::errc() && result.ptr == end;
}

// Splits at the first x: "540x960" gives 540 and 960. "540x" fails on its empty second half and
// "0x960" on the width. A failure can leave the width already written, but Read then returns no
// options.
bool ReadSize(const std::string& text, Options& options) {
    const auto times = text.find('x');
    return times != std::string::npos && ReadNumber(text.substr(0, times), options.width) &&
           ReadNumber(text.substr(times + 1), options.height) && options.width > 0 && options.height > 0;
}

}  // namespace

std::optional<Options> Options::Read(int count, char** arguments, int& exitCode) {
    Options options;
    options.data = DefaultData();
    exitCode = 0;
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        if (name == "--help") {
            std::fputs(kHelp, stdout);
            return std::nullopt;
        }
        if (name == "--headless") {
            options.headless = true;
            continue;
        }
        // Set in advance, since each return from here to the end of the loop body reports a
        // mistake. It goes back to 0 once the value has been accepted.
        exitCode = 2;
        // Comes before the name is compared, so an unknown last word and a known option without
        // its value get the same message.
        if (i + 1 == count) {
            std::fprintf(stderr, "%s is not an option, or lacks its value. See --help.\n", name.c_str());
            return std::nullopt;
        }
        // Taken as it stands, even when it looks like an option: "--data --headless" names a
        // folder called "--headless".
        const std::string value = arguments[++i];
        bool fits = true;
        if (name == "--data")
            options.data = value;
        else if (name == "--account")
            options.account = value;
        else if (name == "--show")
            options.show = value;
        else if (name == "--screenshot")
            options.screenshot = value;
        else if (name == "--input")
            options.input = value;
        else if (name == "--frames")
            fits = ReadNumber(value, options.frames) && options.frames > 0;
        else if (name == "--seed")
            fits = ReadNumber(value, options.seed.emplace());
        else if (name == "--size")
            fits = ReadSize(value, options);
        else {
            std::fprintf(stderr, "There is no option %s. See --help.\n", name.c_str());
            return std::nullopt;
        }
        if (!fits) {
            std::fprintf(stderr, "%s cannot be \"%s\". See --help.\n", name.c_str(), value.c_str());
            return std::nullopt;
        }
        exitCode = 0;
    }
    if (!options.screenshot.empty() && !options.frames) options.frames = kFramesToScreenshot;
    if (!options.screenshot.empty() && options.headless) {
        std::fputs("--headless draws nothing that --screenshot could save.\n", stderr);
        exitCode = 2;
        return std::nullopt;
    }
    return options;
}
