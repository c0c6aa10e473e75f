#include "game/account/version_check.h"

#include "data/number_text.h"
#include "engine/core/log.h"
#include "game/account/account_news.h"
#include "game/account/connection_dialogs.h"

namespace {

struct BuildVersionInfo {
    int updateVersion = 1;                 ///< of the program
    const char* serverKeyName = "minVer";  ///< under which the back end may demand a higher one
    int addressableVersion = 1;            ///< of the content that it came with, for the log
};
constexpr BuildVersionInfo kBuild;

}  // namespace

void CheckVersion(const Json& titleData, Action login) {
    Log::Info("Build Version _.{}.{}", kBuild.updateVersion, kBuild.addressableVersion);
    int lowest = 0;
    if (ParseNumber(titleData[kBuild.serverKeyName].ToText(), lowest) && lowest > kBuild.updateVersion)
        return RestartWithMessage("SystemUI_NeedUpdate");
    AccountNews::versionAccepted(login);
}
