/*
 * Writes a server file to a ".part" file beside its target and adds each piece to a checksum. The
 * caller repeats `Copy` until it answers 0; the last call closes the file, compares the sum and
 * renames it to the target. A shared set names the targets under way, from constructor to
 * destructor, which also removes a leftover part.
 */
#include "engine/content/file_download.h"

#include <fmt/core.h>

#include <set>

namespace fs = std::filesystem;

namespace {
std::set<fs::path> s_underWay;
}

FileDownload::FileDownload(const ContentEntry& entry, const fs::path& target)
    : _entry(entry), _target(target), _part(target.string() + ".part") {
    s_underWay.insert(_target);
    std::error_code ignored;
    fs::create_directories(target.parent_path(), ignored);
    _in.open(entry.source, std::ios::binary);
    _out.open(_part, std::ios::binary | std::ios::trunc);
}

FileDownload::~FileDownload() {
    std::error_code ignored;
    _out.close();
    fs::remove(_part, ignored);
    s_underWay.erase(_target);
}

bool FileDownload::IsUnderWay(const fs::path& target) {
    return s_underWay.contains(target);
}

std::int64_t FileDownload::Copy(std::int64_t most) {
    std::string piece(std::size_t(most), '\0');
    _in.read(piece.data(), most);
    piece.resize(std::size_t(_in.gcount()));
    _sum.Add(piece);
    _out.write(piece.data(), std::streamsize(piece.size()));
    // The end shows only as an empty read, so a file copied to its last byte needs one more call,
    // which answers 0.
    if (piece.empty() || !_out) Finish();
    return _error.empty() ? std::int64_t(piece.size()) : 0;
}

void FileDownload::Finish() {
    // Closed before the check, since a write that fails while flushing shows only then.
    _out.close();
    std::error_code failed;
    if (!_out)
        _error = fmt::format("{} cannot be written", _target.string());
    else if (_sum.Finish() != _entry.hash)
        _error = fmt::format("content/{} arrived damaged", _entry.file);
    else if (fs::rename(_part, _target, failed); failed)
        _error = fmt::format("{}: {}", _target.string(), failed.message());
}
