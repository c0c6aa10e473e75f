#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "game/account/countdown.h"

class Image;
class Rect;
class Text;
class ToldNearby;
struct Sprite;

/// The seals over the chest, and the boxes on the way to the big one. Seals of the last run fly in one by one.
class DailyBoxGaugeCanvas final : public SceneInstance<DailyBoxGaugeCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> gaugeRootObject;
    Ref<SceneObject> sealsObject;       ///< until the chest is open
    std::vector<Ref<Image>> gaugeList;  ///< as many as "SealMaxCount" says
    Ref<Text> needText;                 ///< how many are missing
    Ref<ToldNearby> note;               ///< around all that
    Ref<SceneObject> secondGaugeRootObject;
    Ref<ToldNearby> secondGaugeNote;
    std::vector<Ref<Image>> secondGaugeList;  ///< as many as "SealBigCount" says
    Ref<Text> remainTimeText;
    Ref<Rect> remainTimeTransform;
    Ref<Rect> remainTimeSubTransform;     ///< where it stands without the second row
    Ref<SceneObject> sealImageTransform;  ///< where seals fly to
    Ref<SceneObject> sealImageGainEffectObject;
    Asset<Sprite> fillSprite;
    Asset<Sprite> strokeSprite;
    Color normalColor;
    Color highlightColor;
    Color disableColor;

    /// With `applyGainProcess` the seals of the last run are left out, to be seen on their way.
    void RefreshGauge(bool applyGainProcess);
    /// A seal has arrived.
    void FillGauge();

    void OnCreated() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    int ReserveGain(int sealCount);
    void ShowNews();
    void ShowNeed(int sealCount);
    static bool HasSecondGauge();
    void RefreshSecondGauge();
    void DrawSeals(int filled) const;
    void RefreshRemainTime();
    void UpdateGainEffect();
    static Routine DropProcess(Ref<DailyBoxGaugeCanvas> self, int dropCount);

    Vec2 _defaultRemainTimeAnchoredPosition{0};
    Countdown _countdown;
    bool _needRefresh = false;  // the time is over, the new day still to come
    int _reservedGainCount = 0;
    int _gainStartIndex = 0;       // the last cell that is filled
    bool _onlyDropEffect = false;  // the gauge is full already
};
