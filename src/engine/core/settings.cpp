/*
 * Holds named values in one JSON object in memory, and reads answer from there without touching
 * the disk. Set passes through Put, which raises s_changed only for a real change; SaveSoon then
 * turns the whole object into text and hands it to the Writer, whose worker puts it on the disk.
 * Save does the same and waits for the result. The values, the path and the flag have no lock, so
 * calls have to come from one thread; the worker gets only copies of text and path.
 */
#include "engine/core/settings.h"

#include <fcntl.h>
#include <unistd.h>

#include "data/file.h"
#include "data/json.h"
#include "engine/core/log.h"
#include "engine/core/worker.h"

namespace {

Json s_values = Json::Object();
std::filesystem::path s_file;
bool s_changed = false;

/// Writes the newest text only: the disk may take longer than a frame.
class Writer {
public:
    void Write(std::string text) {
        const std::lock_guard guard(_lock);
        _next = std::move(text);
        // While a job is queued or running, only _next is replaced and WriteAll picks it up in its
        // loop: of three texts that arrive during one slow write, only the last follows it.
        if (!std::exchange(_busy, true)) _worker.Do([this, file = s_file] { WriteAll(file); });
    }
    /// Waits for the disk. False when it has refused since the last question.
    bool Finish() {
        std::unique_lock guard(_lock);
        _written.wait(guard, [this] { return !_busy; });
        return !std::exchange(_failed, false);
    }

private:
    void WriteAll(const std::filesystem::path& file) {
        std::unique_lock guard(_lock);
        while (!_next.empty()) {
            const std::string text = std::exchange(_next, {});
            guard.unlock();
            const bool written = WriteFileAtomically(file, text);
            guard.lock();
            _failed |= !written;
        }
        // Cleared under the same lock that saw _next empty; otherwise a text handed in between
        // would find _busy set and never be written.
        _busy = false;
        _written.notify_all();
    }

    std::mutex _lock;
    std::condition_variable _written;
    std::string _next;
    bool _busy = false, _failed = false;
    Worker _worker;  // ends first
};

Writer& TheWriter() {
    static Writer s_writer;
    return s_writer;
}

void Put(const std::string& name, Json value) {
    Json& stored = s_values[name];
    if (stored == value) return;
    stored = std::move(value);
    s_changed = true;
}

}  // namespace

void Settings::Open(const std::filesystem::path& file) {
    s_file = file;
    s_values = Json::Object();
    s_changed = false;
    std::error_code ignored;
    if (!std::filesystem::exists(file, ignored)) return;
    std::string text, error = "no access";
    if (ReadFile(file, text) && Json::Parse(text, s_values, &error) && s_values.IsObject()) return;
    // A file that parses to something other than an object, such as a list, leaves that in
    // s_values.
    s_values = Json::Object();
    const auto aside = file.string() + ".broken";
    std::filesystem::rename(file, aside, ignored);
    Log::Warning("{} could not be read ({}) and was set aside as {}", file.string(), error, aside);
}

void Settings::OpenInMemory() {
    s_file.clear();
    s_values = Json::Object();
}

int Settings::GetInt(const std::string& name, int fallback) {
    return std::as_const(s_values)[name].ToInt(fallback);
}

float Settings::GetFloat(const std::string& name, float fallback) {
    return std::as_const(s_values)[name].ToFloat(fallback);
}

std::string Settings::GetText(const std::string& name, const std::string& fallback) {
    const Json& value = std::as_const(s_values)[name];
    return value.IsText() ? value.ToText() : fallback;
}

void Settings::Set(const std::string& name, int value) {
    Put(name, value);
}
void Settings::Set(const std::string& name, float value) {
    Put(name, value);
}
void Settings::Set(const std::string& name, const std::string& value) {
    Put(name, value);
}
bool Settings::Has(const std::string& name) {
    return s_values.Has(name);
}

void Settings::Delete(const std::string& name) {
    if (!s_values.Has(name)) return;
    s_values.Remove(name);
    s_changed = true;
}

bool Settings::CountUpTo(int most, const std::string& name) {
    const int count = GetInt(name);
    // With most = 3 the first three calls store 1, 2 and 3 and return true; the fourth returns
    // false and stores nothing.
    if (count >= most) return false;
    Set(name, count + 1);
    return true;
}

void Settings::SaveSoon() {
    if (!s_changed || s_file.empty()) return;
    s_changed = false;
    TheWriter().Write(s_values.DumpIndented());
}

void Settings::Save() {
    SaveSoon();
    // Waits even when nothing has changed, since an earlier SaveSoon may still be writing.
    if (!s_file.empty() && !TheWriter().Finish()) Log::Error("{} could not be written", s_file.string());
}

bool WriteFileAtomically(const std::filesystem::path& file, const std::string& content) {
    std::error_code ignored;
    std::filesystem::create_directories(file.parent_path(), ignored);
    const std::string beside = file.string() + ".new";
    const int out = ::open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (out < 0) return false;
    std::size_t written = 0;
    while (written < content.size()) {
        const ssize_t count = ::write(out, content.data() + written, content.size() - written);
        if (count <= 0) break;
        written += std::size_t(count);
    }
    // The content has to be on the disk before the rename, or a crash could leave the final name
    // on an incomplete file.
    const bool whole = written == content.size() && ::fsync(out) == 0;
    // Closes first, so that the descriptor is released even when the writing failed.
    return ::close(out) == 0 && whole && ::rename(beside.c_str(), file.c_str()) == 0;
}
