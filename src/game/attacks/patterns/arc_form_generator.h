#pragma once
#include "game/battle/hitobject/continuous_hit_object_generator_base.h"

/// An arc of shots, and perhaps another one a little later.
class ArcFormGenerator final : public ContinuousHitObjectGeneratorBase {
public:
    static void Describe(Fields& fields);
    float betweenAngle = 15;
    int delayedAdditionalCreateCount = 0;
    float delay = 0;

    void OnUpdate() override;

private:
    void Start() override;
    void CreateArcForm(int count);

    bool _createdInitialArcForm = false;
    int _additionalCreateCount = 0;
    float _remainDelayTime = 0;
};
