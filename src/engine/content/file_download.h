#pragma once
#include <fstream>
#include <string>

#include "data/sha256.h"
#include "engine/content/catalog.h"

/// Copies one file from the server to the cache, piece by piece. It appears there only when it is whole and its sum is
/// right, so a broken download is never taken for content.
class FileDownload {
public:
    FileDownload(const ContentEntry& entry, const std::filesystem::path& target);
    ~FileDownload();

    /// Whether somebody else is fetching that file just now.
    static bool IsUnderWay(const std::filesystem::path& target);

    /// Copies up to so many bytes and answers how many. 0 when it is over; then `error` is empty if all is well.
    std::int64_t Copy(std::int64_t most);
    const std::string& error() const { return _error; }

private:
    void Finish();

    ContentEntry _entry;
    std::filesystem::path _target;
    std::filesystem::path _part;
    std::ifstream _in;
    std::ofstream _out;
    Sha256 _sum;
    std::string _error;
};
