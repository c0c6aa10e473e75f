#pragma once
#include <filesystem>
#include <string>

/// Values that the device keeps from one start to the next, by name. A read sees the last write at once. The file is
/// written at most once a frame and as a whole, so that a killed program leaves the old or the new one, never half.
class Settings {
public:
    /// Reads the file; one that is broken is set aside under another name, and the program starts without it.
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

    /// Writes now what has changed. The frame's end, going to the background and the program's end do it.
    static void Save();
};

/// Writes a whole file beside the old one and puts it in its place. False when the disk refused.
bool WriteFileAtomically(const std::filesystem::path& file, const std::string& content);
