#pragma once

/// A screen or an event has the player's attention: no post and no portal takes him away under it.
bool IsPlayerBusy();
