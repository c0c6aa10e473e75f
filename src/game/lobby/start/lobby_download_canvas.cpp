/*
 * Registers the bar and the text that DownloadManager moves during a lobby download.
 */
#include "game/lobby/start/lobby_download_canvas.h"

#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"

void LobbyDownloadCanvas::Describe(Fields& fields) {
    fields.Add<&LobbyDownloadCanvas::progressImage, &LobbyDownloadCanvas::progressText>();
}
