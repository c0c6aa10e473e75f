#pragma once
#include "game/battle/hitobject/mecanim_event_base.h"

class MonsterActor;

/// Calls something into the fight at the end of a span, most often monsters.
class MeSummon final : public MecanimEventBase {
public:
    enum class eCreatePositionType {
        WorldPosition,
        LocalPosition,
        TargetPosition,
        TargetDistanceRatio,  // on the way to the target: offset.x of it
        RandomWorldPosition,
    };

    static void Describe(Fields& fields);

    Ref<SceneObject> summonPrefab;
    bool summonMonster = true;
    bool applyParentTeamId = false;  // those of the player's side fight for the player
    bool excludeMonsterCount = false;
    eCreatePositionType createPositionType = eCreatePositionType::WorldPosition;
    Vec3 offset{0};
    Vec2 randomPositionRadiusRange{0};
    Vec3 direction{0, 0, 1};
    bool checkNavPosition = true;
    bool calcCreatePositionInEndSignal = false;
    bool disableOnMapChanged = false;
    Ref<SceneObject> castingLoopEffectPrefab;
    bool noLoop = false;  // the casting effect ends by itself
    Ref<SceneObject> summonEffectPrefab;
    int activeMaxCount = 0;
    Ref<SceneObject> prevObjectDisableEffectPrefab;
    float spawnDelay = 0;

    bool RangeSignal() const override { return true; }
    void OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) override;
    void OnStateExit(Animator& animator, const AnimatorStateInfo& info) override;
    void OnDisabled(Animator& animator) override;

private:
    void Summon();
    static Routine DelayedSummon(Ref<MeSummon> self, float delayTime, int frameCount);
    void CalcCreatePosition();
    Vec3 GetRandomWorldPosition() const;
    void MakeRoom();
    static void LeaveCounts(SceneObject& summoned);
    Vec3 Snap(const Vec3& position) const;
    bool MaySummon(int playStage, int frameCount);
    void MarkSummoned(MonsterActor& monsterActor) const;
    void DisableCastingEffect();

    Vec3 _createPosition{0};
    Quat _createRotation = kNoRotation;
    Ref<SceneObject> _castingLoopEffectTransform;
    Ref<Actor> _actor;
    int _reservedSummonFrameCount = 0;
    int _life = 0;                                    // of the caster's object, which is pooled
    std::vector<Ref<SceneObject>> _listActiveObject;  // oldest first
};
