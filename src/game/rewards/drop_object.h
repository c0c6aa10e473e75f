#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "game/rewards/drop_processor.h"

class EquipPrefabInfo;
class Text;

/// Something on the ground that comes to the player, or that the player picks up by walking there. Pooled.
///
/// It jumps out of what held it and lands. Most kinds then wait until the stage is won and the last drop of the stage
/// lies; all of them set out for the player together.
class DropObject final : public Component {
public:
    static void Describe(Fields& fields);

    float getRange = 0.2f;                        ///< added to the player's radius
    bool getAfterAllDropAnimationInStage = true;  ///< waits for the end of the stage
    float getDelay = 0;
    Ref<SceneObject> jumpTransform;
    Ref<SceneObject> rotateTransform;  ///< its first child holds the model of a tool
    float jumpPower = 1;
    float jumpStartY = 0.5f;
    float jumpEndY = 0;
    float jumpDuration = 1;
    float secondJumpPower = 0.5f;  ///< 0 for a single jump
    float secondJumpDuration = 0.5f;
    float rotationY = 30;  ///< degrees a second
    float pullStartDelay = 0.5f;
    float pullStartSpeed = 3;
    float pullAcceleration = 2;
    Ref<SceneObject> trailTransform;
    bool useLootEffect = false;
    bool useIncreaseSearchRange = false;  ///< sets out only once a growing circle around it reaches the player
    float searchRangeAddSpeed = 2;
    Ref<SceneObject> nameCanvasRectTransform;
    Ref<Text> nameText;

    void Initialize(const DropProcessor::DropObjectInfo& info, bool forceAfterBattle);
    bool onAfterBattle() const { return _onAfterBattle; }

    // The steps of its release, called through DropManager.
    void OnAfterBattle();
    void OnAfterAllDropAnimation();
    void ApplyLastDropObject();
    /// The run may not end before it is collected.
    bool IsAcquirableForEnd() const;

    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    /// Answers the glow for its grade.
    int ShowEquip();
    void PlaceEquip(const Ref<SceneObject>& prefab);
    void SaveEquip() const;
    void ShowLootEffect(int lootEffectIndex);
    void DiableEffectObject();
    bool HasName() const;

    void Jump(float power, float duration);
    void UpdateJump();
    bool IsLanded() const { return _lastJump && _jumpRemainTime <= 0; }

    void ReleaseAll();
    bool IsReleased() const;
    void CheckPull();
    void UpdatePull();
    void UpdateSearchRange();
    void UpdateDistance();
    Vec3 OffsetToPlayer() const;

    void GetDropObject();
    void ApplyToBattle() const;
    void PlayGainSound() const;

    DropProcessor::eDropType _dropType = DropProcessor::None;
    float _floatValue = 0;
    std::string _stringValue;

    bool _initialized = false;
    bool _onAfterBattle = false;
    bool _onAfterDropAnimation = false;
    bool _lastDropObject = false;
    float _getDelay = 0;

    float _defaultRotateTransformPositionY = 0;
    float _jumpRemainTime = 0;
    bool _lastJump = false;
    Vec3 _rotateEuler{0};

    Ref<EquipPrefabInfo> _currentEquipObject;
    int _lootEffectIndex = -1;
    Ref<SceneObject> _lootEffectTransform;

    bool _pullStarted = false;
    float _pullSpeed = 0;
    float _pullDelay = 0;
    bool _increaseSearchRangeStarted = false;
    float _searchRange = 0;
    bool _onSearchRange = false;
};
