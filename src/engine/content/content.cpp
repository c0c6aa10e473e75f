/*
 * Keeps the catalog and its folders in statics and decides where a file is read from: its source,
 * the cache, or the installed version while the cache lacks the new one. Open has to run first, as
 * the lookups and the works ask these statics. Measuring, downloading and clearing are functions
 * given to ContentWork that return true once they are over; a download copies a limited amount per
 * step.
 */
#include "engine/content/content.h"

#include "engine/content/file_download.h"
#include "engine/core/log.h"

namespace fs = std::filesystem;

namespace {

constexpr std::int64_t kBytesPerFrame = 512 * 1024;

Catalog s_catalog;
Content::Folders s_folders;

/// All files of a download, one after the other.
struct DownloadJob {
    std::vector<ContentEntry> files;
    std::size_t next = 0;
    std::unique_ptr<FileDownload> current;

    /// Answers whether it is over.
    bool Step(ContentWork::State& state) {
        for (std::int64_t left = kBytesPerFrame; left > 0;) {
            if (!current) {
                if (next == files.size()) return true;
                const ContentEntry& entry = files[next];
                // Another download is fetching this file. `next` stays where it is, so the next
                // step asks again.
                if (FileDownload::IsUnderWay(Content::PathOf(entry))) return false;
                ++next;
                if (Content::IsHere(entry)) {
                    // The file has arrived since the list was made; its size is part of `bytes`,
                    // so it counts as done.
                    state.bytesDone += entry.size;
                    continue;
                }
                current = std::make_unique<FileDownload>(entry, Content::PathOf(entry));
            }
            const std::int64_t copied = current->Copy(left);
            left -= copied;
            state.bytesDone += copied;
            if (copied > 0) continue;
            // Copy gives 0 at the end of a file or on an error, and one failed file ends the whole
            // job.
            state.error = current->error();
            current = nullptr;
            if (!state.error.empty()) return true;
        }
        return false;
    }
};

}  // namespace

ContentWork Content::Open(const Folders& folders) {
    s_folders = folders;
    // Pointers to entries of the old catalog end here.
    s_catalog = {};
    if (!folders.installed.empty()) s_catalog.AddInstalled(folders.installed);
    if (!folders.server.empty()) s_catalog.AddServer(folders.server);
    return ContentWork([](ContentWork::State&) { return true; });
}

fs::path Content::FindInstalled() {
    std::error_code failed;
    fs::path folder = fs::read_symlink("/proc/self/exe", failed).parent_path();
    for (; !folder.empty(); folder = folder.parent_path()) {
        if (fs::is_directory(folder / "content", failed)) return folder / "content";
        // The parent of / is / itself, so without this the climb would not end.
        if (folder == folder.parent_path()) break;
    }
    return {};
}

const Catalog& Content::catalog() {
    return s_catalog;
}

bool Content::HasTemplates(const std::string& key) {
    for (const ContentEntry* entry : s_catalog.Find(key))
        if (entry->isTemplate) return true;
    return false;
}

fs::path Content::PathOf(const std::string& file) {
    const ContentEntry* entry = s_catalog.FindFile(file);
    return entry ? PathOf(*entry) : fs::path();
}

fs::path Content::PathOf(const ContentEntry& entry) {
    // The hash is the file name, so versions lie side by side in a folder named like the file.
    return entry.onServer ? s_folders.cache / entry.file / entry.hash : entry.source;
}

fs::path Content::ReadablePathOf(const ContentEntry& entry) {
    return IsHere(entry) ? PathOf(entry) : s_folders.installed / entry.file;
}

bool Content::IsHere(const ContentEntry& entry) {
    std::error_code missing;
    // For a missing file file_size gives the largest uintmax_t, which no entry's size equals, so
    // it does not count as here.
    return !entry.onServer || fs::file_size(PathOf(entry), missing) == std::uintmax_t(entry.size);
}

ContentWork Content::DownloadSize(const std::vector<std::string>& keys) {
    return ContentWork([keys](ContentWork::State& state) {
        for (const ContentEntry* entry : s_catalog.FindWithDependencies(keys))
            if (!IsHere(*entry)) state.bytes += entry->size;
        return true;
    });
}

ContentWork Content::Download(const std::vector<std::string>& keys) {
    auto job = std::make_shared<DownloadJob>();
    return ContentWork([keys, job](ContentWork::State& state) {
        // Empty means not listed yet. If nothing is missing, Step finds `next` equal to a size of
        // 0 and is over at once.
        if (job->files.empty())
            for (const ContentEntry* entry : s_catalog.FindWithDependencies(keys))
                if (!IsHere(*entry)) {
                    // Copied, since the job takes many steps and Open may replace the catalog in
                    // between.
                    job->files.push_back(*entry);
                    state.bytes += entry->size;
                }
        return job->Step(state);
    });
}

ContentWork Content::ClearCache(const std::vector<std::string>& keys) {
    return ContentWork([keys](ContentWork::State& state) {
        for (const ContentEntry* entry : s_catalog.FindWithDependencies(keys)) {
            std::error_code failed;
            // Removes the file's whole folder in the cache, so older versions go as well.
            if (entry->onServer) fs::remove_all(s_folders.cache / entry->file, failed);
            if (failed) state.error = failed.message();
        }
        return true;
    });
}
