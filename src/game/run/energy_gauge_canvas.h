#pragma once
#include <cstdint>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Slider;
class Text;
class ToldNearby;

/// The player's energy, at the post that takes it.
class EnergyGaugeCanvas final : public SceneInstance<EnergyGaugeCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> offsetRootTransform;  // makes room for the time
    Ref<Slider> energyRatioSlider;
    Ref<Text> energyText;
    Ref<Text> fillRemainTimeText;
    Ref<ToldNearby> note;

    void RefreshEnergy();
    /// There was too little once. Else nobody has to know of it.
    static bool HasMattered();
    /// In minutes and seconds.
    static std::string TellTime(int seconds);

    void OnCreated() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void UpdateRemainTime();
    void SlideAside();

    float _defaultOffsetX = 0;
    bool _needUpdate = false;  // the time runs
    std::int64_t _nextFillDateTime = 0;
    int _lastRemainTimeSecond = -1;
    bool _needRefresh = false;  // the time is over, the energy still to come
    int _lastCurrent = 0;
};
