#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// Presents a character that has joined, or has come again.
class CharacterBoxShowCanvas final : public SceneInstance<CharacterBoxShowCanvas> {
public:
    static void Describe(Fields& fields);

    void ShowCanvas(const std::string& actorId, Action okAction);
    void OnClickStoryButton();
    void OnClickConfirmButton();
};
