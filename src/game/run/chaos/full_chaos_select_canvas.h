#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class DropProcessor;
class Text;

/// The reward of whoever has walked in the fog often enough. Then the fog lifts, if he is strong enough.
class FullChaosSelectCanvas final : public SceneInstance<FullChaosSelectCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> rewardText;  // what it holds at least
    Ref<SceneObject> challengeGatePillarSpawnEffectPrefab;

    void OnClickRevertButton();

    void OnEnabled() override;

private:
    void OnRecvRevert(const std::string& itemGrantString);

    Ref<DropProcessor> _cachedDropProcessor;
};
