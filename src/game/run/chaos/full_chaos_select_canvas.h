#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class DropProcessor;

/// The reward of whoever has walked in the fog often enough: he strikes the post for it and sees it, without a
/// question. Then the fog lifts, if he is strong enough.
class FullChaosSelectCanvas final : public SceneInstance<FullChaosSelectCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> challengeGatePillarSpawnEffectPrefab;

    void OnEnabled() override;

private:
    void OnRecvRevert(const std::string& itemGrantString);

    Ref<DropProcessor> _cachedDropProcessor;
};
