#pragma once
#include <memory>

class Transport;

/// Lets the engine run this game from its next frame on. The content has to be open.
void StartGame(std::unique_ptr<Transport> backEnd);
