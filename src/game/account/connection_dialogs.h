#pragma once
#include <string>
#include <vector>

#include "engine/core/routine.h"

// What the player is told about the connection to the back end.

/// False while a scene is being built.
bool HasDialogs();
/// The session ended, for example because the account has signed in elsewhere.
void ShowLostSession(Action restart);
void ShowDisconnected(Action restart);
/// With `ignoreBackgroundNoButton` only the buttons answer.
void AskToReconnect(Action yes, Action no, bool ignoreBackgroundNoButton);
/// Login cannot go on: once the player agrees, it begins anew. Also works where the scene has no dialogs yet.
void RestartWithMessage(const std::string& stringId, const std::vector<std::string>& arguments = {});
