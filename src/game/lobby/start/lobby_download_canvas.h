#pragma once
#include "engine/core/instances.h"

class Image;
class Text;

/// How far a download in the lobby has come.
class LobbyDownloadCanvas final : public SceneInstance<LobbyDownloadCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Image> progressImage;
    Ref<Text> progressText;
};
