/*
 * Walks content folders and builds one entry per file, keyed by its path, then indexes the entries
 * by address, label and bare name. AddInstalled belongs before AddServer, which compares the
 * server's files by hash with the entries already present. Both end in IndexKeys, because the
 * indexes point into _entries and have to follow its changes. FindTemplate and
 * FindWithDependencies build on Find, which may give several entries for one key.
 */
#include "engine/content/catalog.h"

#include <algorithm>
#include <set>

#include "data/file.h"
#include "data/sha256.h"
#include "engine/core/log.h"

namespace fs = std::filesystem;

namespace {

/// Every "@Address" in the text of a template.
std::vector<std::string> ReadDependencies(const std::string& text) {
    std::set<std::string> found;
    // In "clip": "@pell/Walk" this stops at the quote before the @, steps 2 on and takes pell/Walk
    // up to the closing quote.
    for (std::size_t at = 0; (at = text.find("\"@", at)) != std::string::npos;) {
        const std::size_t end = text.find('"', at += 2);
        if (end == std::string::npos) break;
        found.insert(text.substr(at, end - at));
        at = end + 1;
    }
    return {found.begin(), found.end()};
}

void ReadDetails(ContentEntry& entry) {
    std::string text;
    ReadFile(entry.source, text);
    entry.hash = Sha256::Of(text);
    if (entry.file.ends_with(".json")) entry.dependencies = ReadDependencies(text);
}

/// That of the innermost folder which has one.
std::string LabelOf(const std::string& file, const Json& labels) {
    // For ui/parts/Button.json this tries ui/parts, then ui.
    for (std::size_t end = file.rfind('/'); end != std::string::npos && end > 0; end = file.rfind('/', end - 1))
        if (const Json* label = labels.Find(file.substr(0, end))) return label->ToText();
    return "";
}

}  // namespace

std::vector<ContentEntry> Catalog::Scan(const fs::path& folder) {
    std::vector<ContentEntry> found;
    std::string text, error;
    // Without a folders.json in this folder, the one from the scan before stays in force.
    if (ReadFile(folder / "folders.json", text) && !Json::Parse(text, _folders, &error))
        Log::Error("content/folders.json: {}", error);
    const auto& assets = std::as_const(_folders)["assets"].elements();

    std::error_code failed;
    for (auto at = fs::recursive_directory_iterator(folder, failed); !failed && at != fs::end(at);
         at.increment(failed)) {
        // Skips folders and the files at the top, folders.json among them, so each path below has
        // a slash to split at.
        if (!at->is_regular_file() || at.depth() == 0) continue;
        ContentEntry entry;
        entry.source = at->path();
        entry.file = entry.source.lexically_relative(folder).generic_string();
        entry.folder = entry.file.substr(0, entry.file.find('/'));
        // In ui/parts/Button.json the dot is at 15 and the folder has 2 letters: 15 - 2 - 1 = 12
        // characters from 3 on give parts/Button.
        entry.address = entry.file.substr(entry.folder.size() + 1, entry.file.rfind('.') - entry.folder.size() - 1);
        entry.label = LabelOf(entry.file, std::as_const(_folders)["labels"]);
        entry.isTemplate = entry.file.ends_with(".json") &&
                           std::find(assets.begin(), assets.end(), Json(entry.folder)) == assets.end();
        entry.size = std::int64_t(at->file_size());
        found.push_back(std::move(entry));
    }
    if (failed) Log::Error("{}: {}", folder.string(), failed.message());
    return found;
}

void Catalog::AddInstalled(const fs::path& folder) {
    for (ContentEntry& entry : Scan(folder)) _entries[entry.file] = std::move(entry);
    IndexKeys();
}

void Catalog::AddServer(const fs::path& folder) {
    // Reads every file in full, which a catalog without a server is spared. Installed files need
    // their hash for the comparison and their dependencies so that a search can go on through
    // them.
    for (auto& [file, entry] : _entries) ReadDetails(entry);
    for (ContentEntry& entry : Scan(folder)) {
        ReadDetails(entry);
        entry.onServer = true;
        // A new file gets an empty entry here, whose empty hash differs, so the server's moves in.
        // With equal hashes the installed one stays and needs no download.
        ContentEntry& present = _entries[entry.file];
        if (present.hash != entry.hash) present = std::move(entry);
    }
    IndexKeys();
}

void Catalog::IndexKeys() {
    _keys.clear();
    _names.clear();
    std::unordered_map<std::string, const ContentEntry*> templates;
    for (const auto& [file, entry] : _entries) {
        _keys.emplace(entry.address, &entry);
        if (const auto slash = entry.address.rfind('/'); slash != std::string::npos)
            _names.emplace(entry.address.substr(slash + 1), &entry);
        if (!entry.label.empty() && entry.label != entry.address) _keys.emplace(entry.label, &entry);
        if (!entry.isTemplate) continue;
        // Addresses leave out the first folder, so ui/Button.json and menus/Button.json would
        // clash; both stay in the index.
        const auto [first, isNew] = templates.emplace(entry.address, &entry);
        if (!isNew) Log::Error("content/{} and content/{} have the same address", first->second->file, file);
    }
}

const ContentEntry* Catalog::FindFile(const std::string& file) const {
    const auto found = _entries.find(file);
    return found == _entries.end() ? nullptr : &found->second;
}

const ContentEntry* Catalog::FindTemplate(const std::string& address) const {
    const ContentEntry* named = nullptr;
    int count = 0;
    for (const ContentEntry* entry : Find(address)) {
        if (!entry->isTemplate) continue;
        if (entry->address == address) return entry;
        // Button finds parts/Button by its bare name, but with a second such template the count is
        // 2 and the answer null. Entries found by their label alone fail both tests.
        if (entry->address.ends_with('/' + address) && ++count == 1) named = entry;
    }
    return count == 1 ? named : nullptr;
}

std::vector<const ContentEntry*> Catalog::Find(const std::string& key) const {
    std::vector<const ContentEntry*> found;
    for (const Keys* keys : {&_keys, &_names}) {
        const auto [first, last] = keys->equal_range(key);
        for (auto at = first; at != last; ++at) found.push_back(at->second);
    }
    return found;
}

std::vector<const ContentEntry*> Catalog::FindWithDependencies(const std::vector<std::string>& keys) const {
    std::vector<const ContentEntry*> found;
    std::set<const ContentEntry*> seen;
    std::set<std::string> asked;
    std::vector<std::string> open = keys;
    while (!open.empty()) {
        const std::string key = std::move(open.back());
        open.pop_back();
        // Ends circles of dependencies; `seen` below catches a file that is reached under several
        // keys, such as address and label.
        if (!asked.insert(key).second) continue;
        for (const ContentEntry* entry : Find(key))
            if (seen.insert(entry).second) {
                found.push_back(entry);
                open.insert(open.end(), entry->dependencies.begin(), entry->dependencies.end());
            }
    }
    return found;
}
