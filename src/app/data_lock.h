#pragma once
#include <filesystem>

/// False while another copy of the game uses the folder: the two would overwrite what the other has kept. Holds until
/// the program ends, however it does.
bool LockData(const std::filesystem::path& folder);
