#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class AffectorProcessor;

/// A place on the map where something special holds for players, by the name of the flag.
class PositionFlag final : public Component {
public:
    static void Describe(Fields& fields);

    float range = 0;
    std::string flagValue;

    static bool IsInRange(const AffectorProcessor& affectorProcessor, const std::string& flagValue);
    /// The map goes: so do all flags.
    static void OnPreInstantiateMap();

    void OnEnabled() override { s_listInitializedPositionFlag.push_back(this); }
    void OnDisabled() override { std::erase(s_listInitializedPositionFlag, this); }

private:
    inline static std::vector<PositionFlag*> s_listInitializedPositionFlag;
};
