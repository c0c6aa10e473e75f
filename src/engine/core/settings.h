#pragma once
#include <filesystem>
#include <string>

/// Values that the device keeps from one start to the next, by name. A read sees the last write at once. The file is
/// written at most once a frame and as a whole, so that a killed program leaves the old or the new one, never half.
class Settings {
public:
    /// Reads the file; one that cannot be read is set aside under another name, and the program starts without it.
    static void Open(const std::filesystem::path& file);
    /// Keeps everything in memory alone, for tests.
    static void OpenInMemory();

    static int GetInt(const std::string& name, int fallback = 0);
    static float GetFloat(const std::string& name, float fallback = 0);
    static std::string GetText(const std::string& name, const std::string& fallback = "");
    static void Set(const std::string& name, int value);
    static void Set(const std::string& name, float value);
    static void Set(const std::string& name, const std::string& value);
    static bool Has(const std::string& name);
    static void Delete(const std::string& name);
    /// Adds one, up to `most`. False when it had come so far before.
    static bool CountUpTo(int most, const std::string& name);

    /// Writes what has changed beside the game, as each frame's end does: no frame waits for the disk.
    static void SaveSoon();
    /// Writes it now, for what the next moment may need: going to the background and the program's end do it.
    static void Save();
};

/// Writes a whole file beside the old one and, once it has reached the disk, puts it in its place. False when the disk
/// refused.
bool WriteFileAtomically(const std::filesystem::path& file, const std::string& content);
