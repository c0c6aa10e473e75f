#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// Night falls over a lost run until its result comes.
class LampOutCanvas final : public SceneService<LampOutCanvas> {
public:
    static void Describe(Fields&) {}

    static void Show();
};
