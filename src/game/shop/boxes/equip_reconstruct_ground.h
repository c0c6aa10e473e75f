#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/tween.h"
#include "game/equip/running_number.h"

class Image;
class Text;
class TweenAnimation;

/// The crate in which old tools become new ones, with a half circle that shows how full it is. All values are parts of
/// a full crate.
class EquipReconstructGround final : public SceneInstance<EquipReconstructGround> {
public:
    static void Describe(Fields& fields);

    Ref<Image> gaugeImage;
    Ref<TweenAnimation> gaugeImageTweenAnimation;
    Ref<Text> chanceText;  ///< with what the picked tools would bring
    Ref<SceneObject> greatSuccessTextObject;

    void SetBaseValue(float ratio);
    void SetTargetValue(float value);
    void ClearTargetValue();
    /// Something has been put in.
    void SetDeconstructResult(bool greatSuccess, float baseRatio);

    void OnEnabled() override;
    void OnUpdate() override;

private:
    void ShowChance();
    void FillTo(float ratio, float seconds, float delay);

    Tween _tweenReferenceForGauge;
    RunningNumber _added;
    RunningNumber _base;
};
