#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/looks/late_fill.h"

class CanvasGroup;
class GaugeBite;
class MonsterActor;
class Rect;
class SequentialMonster;
class Text;
class Slider;
class TweenAnimation;
struct MapTableData;

/// The health of the bosses, across the screen, in lines of so much health each: two of them can be seen, side by side,
/// what lies beyond covers them in another colour and has to go first. Whoever is unhurt fills them. It belongs to the
/// single bosses of a stage, or to the spawner that sends them one after another.
///
/// Every boss comes in the same way: his name with what to do about him, then his health, and with it the fight.
class BossMonsterGaugeCanvas final : public SceneService<BossMonsterGaugeCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Slider> hpRatio1Slider;
    Ref<Rect> lateFill1RectTransform;  // what was just lost, below the fill
    Ref<Slider> hpRatio2Slider;
    Ref<Rect> lateFill2RectTransform;
    Ref<GaugeBite> bite;
    Ref<SceneObject> questionText;  // what lies beyond two lines
    Ref<Slider> questionSlider;
    Ref<Rect> lateFillQuestionRectTransform;
    Ref<TweenAnimation> shakeTween;
    Ref<Text> nameText;
    Ref<CanvasGroup> namePlate;
    Ref<Text> ownerText;  // the same on the gauge
    Ref<CanvasGroup> ownerPlate;
    Ref<SceneObject> gauge;           // his health, once the fight begins
    Ref<SceneObject> arrivalEffect;   // where a boss comes down at the start of a stage
    Ref<SceneObject> tune, lastTune;  // that of the last stage has its own

    static bool IsShow() { return IsShown(); }
    /// The card with his name stands in the picture: nothing else should, and nobody moves or strikes until it has
    /// left. Only the hero walks.
    static bool IsArriving() { return IsShown() && instance()._arrivalRemainTime > 0; }
    static void InitializeGauge(MonsterActor& monsterActor);
    static void InitializeSequentialGauge(SequentialMonster& sequentialMonster);
    static void OnChangedHP(MonsterActor& monsterActor);
    static void OnDie(MonsterActor& monsterActor);
    /// Of all on the gauge together; 1 while it shows nobody.
    static float GetHpRatio();
    /// Of those on the gauge, what a spawner will still release included.
    static bool IsLastAliveMonster(const MonsterActor& monsterActor);

    void OnEnabled() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    static bool IsOfOwningSpawner(const MonsterActor& monsterActor);
    bool IsRegistered(const MonsterActor& monsterActor) const;
    float SumHp() const;
    bool IsCardOnBoss() const;
    bool HidesFace() const;
    void ShowName();
    void TellTrick(const MapTableData& map);
    void Begin(float hp);
    void RefreshBossHpGauge(float hpLineRatio);
    float ShareBeyond(float hpLineRatio) const;  ///< of what lay there when the fight began

    std::vector<Ref<MonsterActor>> _listMonsterActor;
    std::string _trick;  ///< as he was told it
    bool _initializedSequentialGauge = false;
    float _fullHp = 0;
    float _hpPerLine = 0;
    float _lastHpLineRatio = 1;
    float _arrivalRemainTime = 0;
    float _nameReadFor = 0;
    LateFill _lateFill;
    int _dieCount = 0;
};
