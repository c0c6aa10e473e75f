#pragma once
#include <filesystem>
#include <memory>
#include <string>

class Transport;

struct BackEndConnection {
    std::unique_ptr<Transport> transport;
    std::string deviceId;  ///< to sign in with; empty unless a prepared account was asked for
};

/// Others can be reached: else nobody reads what the player writes.
bool IsBackEndHosted();

/// The service whose address stands in the settings as "_backend_address"; without one the back end within the program,
/// which keeps its file in `data`. `account` asks it for a fresh account in a prepared state, such as "veteran".
BackEndConnection ConnectBackEnd(const std::filesystem::path& data, const std::string& account = "");
