#pragma once
#include <string>

#include "engine/core/routine.h"

// What screens say to the player, in the way that is common to all.

void ShowToast(const std::string& stringId);
/// `titleId` names the matter, `yesId` is what the button says: what then happens.
void AskYesNo(const std::string& titleId, const std::string& messageId, const std::string& yesId, Action yesAction,
              Action noAction = {});
/// In a bubble below something, or above what is low on the screen or on the upper edge of what is explained.
void ShowExplanation(const std::string& text, const Ref<SceneObject>& target, bool above = false);
