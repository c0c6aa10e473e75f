#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class DropProcessor;
class Text;

/// The fog has thinned so far that it has to be decided: on in clear weather, or a reward, and the fog stays.
class FullChaosSelectCanvas final : public SceneInstance<FullChaosSelectCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> subTitleTextTransform;
    Ref<Text> chapterText;
    Ref<SceneObject> challengeObject;  // absent where all roads lie in fog
    Ref<Text> challengeText;           // which chapter that opens
    Ref<Text> payText;                 // what the reward holds at least
    Ref<SceneObject> challengeGatePillarSpawnEffectPrefab;

    void OnClickMoreButton();
    void OnClickChallengeButton();
    void OnClickRevertButton();

    void OnEnabled() override;

private:
    void OnRecvRevert(const std::string& itemGrantString);

    Ref<DropProcessor> _cachedDropProcessor;
};
