#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class AffectorProcessor;

/// A place on the map where something special holds for players, by the name of the flag.
class PositionFlag final : public Component {
public:
    static void Describe(Fields& fields);

    static bool IsInRange(const AffectorProcessor& affectorProcessor, const std::string& flagValue);
};
