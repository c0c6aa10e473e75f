#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/content/content_work.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// Brings content up to date: before the lobby for whoever has played before, in the lobby after the first chapter.
class DownloadManager final : public SceneService<DownloadManager> {
public:
    /// At login: goes on with it when nothing is missing, else downloads and starts over.
    void CheckDownloadProcess(Action login);
    /// Remembers in PlayerData that something is missing.
    void CheckLobbyDownloadState();
    void ShowLobbyDownloadInfo();
};
