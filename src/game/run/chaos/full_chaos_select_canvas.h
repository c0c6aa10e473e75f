#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class ButtonFace;
class DropProcessor;
class Text;

/// Whoever has walked in the fog often enough has his reward, and says whether the fog stays.
class FullChaosSelectCanvas final : public SceneInstance<FullChaosSelectCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> subTitleTextTransform;
    Ref<Text> chapterText;
    Ref<SceneObject> challengeObject;  // absent where all roads lie in fog
    Ref<Text> challengeText;           // which chapter that opens
    Ref<Text> rewardText;              // what it holds at least, on either way
    Ref<Text> payText;                 // what one has of the fog
    Ref<Text> payLabel;
    Ref<ButtonFace> challengeFace;  // one of the two is golden
    Ref<ButtonFace> payFace;
    Ref<SceneObject> challengeGatePillarSpawnEffectPrefab;

    void OnClickMoreButton();
    void OnClickChallengeButton() { TakeReward(true); }
    void OnClickRevertButton() { TakeReward(false); }

    void OnEnabled() override;

private:
    void TakeReward(bool liftsFog);
    void OnRecvRevert(const std::string& itemGrantString, bool liftsFog);

    Ref<DropProcessor> _cachedDropProcessor;
};
