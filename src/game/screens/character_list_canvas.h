#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class PlayerActor;

/// All characters, with the chosen one on its stage.
class CharacterListCanvas final : public SceneInstance<CharacterListCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<PlayerActor> playerActor;
};
