#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>

/// What the program was asked for on its command line.
struct Options {
    std::filesystem::path data;        ///< where saves and settings lie
    std::string account;               ///< a prepared account instead of the player's own
    bool headless = false;             ///< no window, no sound, fixed steps as fast as they go
    int frames = 0;                    ///< ends after so many; 0: when the player leaves
    std::filesystem::path screenshot;  ///< a picture of the last frame
    std::filesystem::path input;       ///< touches from a file
    std::optional<std::uint64_t> seed;
    std::string show;  ///< one template alone
    int width = 0;     ///< of the window; 0: what fits
    int height = 0;

    /// None when the program has nothing more to do: help was asked for, or an option is wrong. Both have been said.
    static std::optional<Options> Read(int count, char** arguments, int& exitCode);
};
