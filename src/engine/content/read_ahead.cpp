/*
 * Reads templates ahead of need, within a byte budget for each frame. The work owns one `Reading`,
 * whose open files form a stack: a file is first searched for "@" addresses, whose files go on top
 * of it, and is loaded only when it comes up again. Once the stack is empty, the loaded templates
 * become the asset of the work and are held by it.
 */
#include "engine/content/read_ahead.h"

#include <unordered_set>

#include "data/file.h"
#include "engine/content/assets.h"
#include "engine/content/content.h"

namespace {

constexpr std::int64_t kBytesOfFrame = 8 << 10;  // about half a millisecond

/// What is named comes before those who name it, so that each file costs only itself.
class Reading {
public:
    explicit Reading(const std::vector<std::string>& addresses) {
        for (const std::string& address : addresses) Add(address);
    }

    bool GoOn(ContentWork::State& state) {
        for (std::int64_t bytes = 0; !_open.empty() && bytes < kBytesOfFrame;) bytes += Step();
        if (_open.empty()) state.asset = std::make_shared<const std::vector<std::shared_ptr<const void>>>(_read);
        return _open.empty();
    }

private:
    struct File {
        std::string name;
        bool isSearched = false;
    };

    // A file enters the stack once at most, so templates that name each other do not go round
    // forever. What would need a download is passed over.
    void Add(const std::string& address) {
        for (const ContentEntry* entry : Content::catalog().Find(address))
            if (Content::IsHere(*entry) && _known.insert(entry->file).second) _open.push_back({entry->file});
    }

    void AddNamedIn(const Json& json) {
        if (json.ToText().starts_with('@')) Add(json.ToText().substr(1));
        for (const Json& element : json.elements()) AddNamedIn(element);
        for (const auto& [name, value] : json.members()) AddNamedIn(value);
    }

    /// Answers how much there was to read.
    std::int64_t Step() {
        // When "Page" names "Door", Door lands on top, is searched and loaded, and then Page comes
        // up for the second time. Both visits count the size of the file.
        const ContentEntry* entry = Content::catalog().FindFile(_open.back().name);
        // Marked before `AddNamedIn`, which may push files and so change what `back()` is.
        const bool isSearched = std::exchange(_open.back().isSearched, true);
        std::string text, error;  // told when somebody needs it
        if (entry && !isSearched) {
            if (ReadFile(Content::ReadablePathOf(*entry), text)) AddNamedIn(Json::ParseOrNull(text));
            return entry->size;
        }
        _open.pop_back();
        if (entry && entry->isTemplate) _read.push_back(Assets::Get(AssetTypeOf<SceneObject>(), entry->address, error));
        return entry ? entry->size : 0;
    }

    std::vector<File> _open;
    std::unordered_set<std::string> _known;
    std::vector<std::shared_ptr<const void>> _read;
};

}  // namespace

ContentWork ReadAhead(const std::vector<std::string>& addresses) {
    return ContentWork(
        [reading = std::make_shared<Reading>(addresses)](ContentWork::State& state) { return reading->GoOn(state); });
}
