#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/content/catalog.h"
#include "engine/content/content_work.h"

/// The game's data files by address and label: which there are, where they lie, and what of them is still to be
/// downloaded. `Load` reads them.
///
/// All of it is installed with the game. A server folder may hold newer or further files; these are copied to the cache
/// before their first use, piece by piece and checked, as from a distant server.
class Content {
public:
    struct Folders {
        std::filesystem::path installed;
        std::filesystem::path server;  ///< empty: there is none
        std::filesystem::path cache;
    };

    /// Looks through the folders. Without any content there is no catalog, and nothing to download.
    static ContentWork Open(const Folders& folders);
    /// `content` beside the program, else in the nearest folder above it; empty when there is none.
    static std::filesystem::path FindInstalled();

    /// Of loads that are asked for at once each frame reads one, or some small ones: no frame gets long. Behind a
    /// loading screen, where only the end counts, it is off.
    inline static bool loadsTakeTurns = false;

    static const Catalog& catalog();
    /// Whether an address or a label has templates.
    static bool HasTemplates(const std::string& key);
    /// Where a file such as "tables/ActorTable.csv" lies on the disk; empty when there is no such file.
    static std::filesystem::path PathOf(const std::string& file);
    static std::filesystem::path PathOf(const ContentEntry& entry);
    /// The newest version that can be read at once: until a download, the one that was installed.
    static std::filesystem::path ReadablePathOf(const ContentEntry& entry);
    /// Whether the newest version can be read without a download.
    static bool IsHere(const ContentEntry& entry);

    // Keys are addresses or labels; each stands for its files and all that these depend on.

    /// `bytes()` is the size of what has to be downloaded, every file counted once.
    static ContentWork DownloadSize(const std::vector<std::string>& keys);
    static ContentWork Download(const std::vector<std::string>& keys);
    /// Deletes the downloaded copies, older versions included.
    static ContentWork ClearCache(const std::vector<std::string>& keys);
};
