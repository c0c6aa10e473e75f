#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// The arena in which a character can be tried out. Fights there are about the character of the list, not the main one.
class ExperienceCanvas final : public SceneInstance<ExperienceCanvas> {
public:
    static void Describe(Fields& fields);
};
