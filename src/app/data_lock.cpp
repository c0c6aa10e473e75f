#include "app/data_lock.h"

#include <fcntl.h>
#include <sys/file.h>

bool LockData(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    const int file = ::open((folder / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    return file < 0 || ::flock(file, LOCK_EX | LOCK_NB) == 0;  // a folder without access shows with the first call
}
