/*
 * Chooses between a back end at an address and one that runs within the program. The address in
 * the settings decides alone: if it is set, no folder, store or account is prepared. Otherwise the
 * back end is built on a file in the data folder and handed to an embedded transport, and a
 * prepared account may be asked of it.
 */
#include "game/account/connect_back_end.h"

#include "backend/backend.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/settings.h"
#include "game/account/embedded_transport.h"
#include "game/account/hosted_transport.h"

namespace {

std::string HostAddress() {
    return Settings::GetText("_backend_address");
}

}  // namespace

bool IsBackEndHosted() {
    return !HostAddress().empty();
}

// A hosted connection passes over `account` and leaves the device id empty.
BackEndConnection ConnectBackEnd(const std::filesystem::path& data, const std::string& account) {
    if (const std::string address = HostAddress(); !address.empty())
        return {std::make_unique<HostedTransport>(address), ""};

    std::error_code ignored;  // a folder that cannot be made shows with the first call
    std::filesystem::create_directories(data, ignored);
    std::vector<std::string> problems;
    const auto backend = std::make_shared<Backend>(Backend::Options{.store = (data / "backend.db").string(),
                                                                    .content = Content::FindInstalled().string(),
                                                                    .testStore = Settings::GetInt("_test_store") == 1},
                                                   &problems);
    for (const std::string& problem : problems) Log::Error("{}", problem);
    BackEndConnection connection{std::make_unique<EmbeddedTransport>(backend), ""};
    if (account.empty()) return connection;
    // A failure here costs only the device id: it stays empty, the error is logged, and the caller
    // still gets a transport.
    try {
        connection.deviceId = backend->PrepareAccount(account);
        if (connection.deviceId.empty()) Log::Error("there is no prepared account \"{}\"", account);
    } catch (const std::exception& error) {
        Log::Error("the account \"{}\" could not be prepared: {}", account, error.what());
    }
    return connection;
}
