#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "data/json.h"

/// One file of the content.
struct ContentEntry {
    std::string file;     ///< "ui/parts/Button.json"
    std::string folder;   ///< "ui"
    std::string address;  ///< "parts/Button": the way below the first folder, without ending
    std::string label;    ///< files are downloaded by label
    bool isTemplate = false;
    std::int64_t size = 0;
    std::filesystem::path source;

    // Known only where there is something to download.
    bool onServer = false;  ///< has to be in the cache before it can be read
    std::string hash;
    std::vector<std::string> dependencies;  ///< addresses that it names
};

/// What content there is, found by looking through its folders.
///
/// `folders.json` at the top names the folders that hold `assets` and no templates, and gives the files below a folder
/// their label: { "assets": ["sounds"], "labels": { "ui": "_ui", "sounds": "_sound" } }.
class Catalog {
public:
    void AddInstalled(const std::filesystem::path& folder);
    /// What the server has that is new or different takes the place of what is installed. Its own `folders.json` is
    /// only needed for folders that are new.
    void AddServer(const std::filesystem::path& folder);

    bool empty() const { return _entries.empty(); }
    const std::map<std::string, ContentEntry>& entries() const { return _entries; }
    const ContentEntry* FindFile(const std::string& file) const;
    /// By its address or, where only one template has it, by its bare name.
    const ContentEntry* FindTemplate(const std::string& address) const;
    /// Everything that an address, a bare name or a label stands for.
    std::vector<const ContentEntry*> Find(const std::string& key) const;
    /// The same for several, with all that they depend on, each file once.
    std::vector<const ContentEntry*> FindWithDependencies(const std::vector<std::string>& keys) const;

private:
    std::vector<ContentEntry> Scan(const std::filesystem::path& folder);
    void IndexKeys();

    Json _folders;                                 // folders.json
    std::map<std::string, ContentEntry> _entries;  // by file
    using Keys = std::unordered_multimap<std::string, const ContentEntry*>;
    Keys _keys;   // addresses and labels
    Keys _names;  // bare names of what lies deeper: "Button" for "parts/Button"
};
