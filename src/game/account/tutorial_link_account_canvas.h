#pragma once
#include "engine/core/instances.h"

/// Invites a guest, during the tutorial, to play with an account from outside.
class TutorialLinkAccountCanvas final : public SceneInstance<TutorialLinkAccountCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> buttonObject;

    void OnClickLinkAccountButton();
};
