#include "game/state/version_check.h"

#include "data/number_text.h"
#include "engine/core/log.h"
#include "game/shell/start/download_manager.h"
#include "game/state/connection_dialogs.h"

namespace {

/// Counts the versions of the game. The back end may demand a higher one under this name.
constexpr int kUpdateVersion = 1;
constexpr const char* kServerKeyName = "minVer";

}  // namespace

void CheckVersion(const Json& titleData, Action login) {
    Log::Info("Build Version {}", kUpdateVersion);
    int lowest = 0;
    if (ParseNumber(titleData[kServerKeyName].ToText(), lowest) && lowest > kUpdateVersion)
        return RestartWithMessage("SystemUI_NeedUpdate");
    DownloadManager::instance().CheckDownloadProcess(std::move(login));
}
