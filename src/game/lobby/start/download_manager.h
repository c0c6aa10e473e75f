#pragma once
#include <cstdint>

#include "engine/core/instances.h"
#include "engine/core/routine.h"

class Image;
class Text;

/// Brings content up to date: before the lobby for whoever has played before, in the lobby after the first chapter.
class DownloadManager final : public SceneService<DownloadManager> {
public:
    /// At login: goes on with it when nothing is missing. Otherwise everything is downloaded, and the game starts over.
    void CheckDownloadProcess(Action login);
    /// Remembers in PlayerData that something is missing.
    void CheckLobbyDownloadState();
    void ShowLobbyDownloadInfo();

    void OnDestroyed() override;

private:
    /// Where a download shows how far it has come, and what follows it.
    struct Progress {
        Ref<Image> bar;
        Ref<Text> text;
        Action done;
    };
    static Routine CheckDownload(Ref<DownloadManager> self, Action login);
    static Routine CheckLobbyDownload();
    static Routine Download(Ref<DownloadManager> self, Progress progress);
    void StartLobbyDownload();
    static void OnLobbyDownloadComplete();
    static void StartOver();
};
