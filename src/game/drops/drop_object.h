#pragma once
#include <string>

#include "engine/core/fields.h"
#include "game/drops/drop_object_base.h"
#include "game/drops/drop_processor.h"

class EquipPrefabInfo;
class Image;
class Text;

/// Something on the ground that comes to the player, or that the player picks up by walking there. Pooled.
///
/// Most kinds wait where they have landed until the stage is won and the last drop of the stage lies; all of them set
/// out for the player together.
class DropObject final : public DropObjectBase {
public:
    static void Describe(Fields& fields);

    // The first child of rotateTransform holds the model of a tool.
    bool getAfterAllDropAnimationInStage = true;  ///< waits for the end of the stage
    float getDelay = 0;
    bool useLootEffect = false;
    bool useIncreaseSearchRange = false;  ///< sets out only once a growing circle around it reaches the player
    float searchRangeAddSpeed = 2;
    Ref<Text> nameText;
    Ref<Image> faceImage;   ///< of the hero who has practised
    Ref<SceneObject> glow;  ///< calls for it
    Ref<SceneObject> shade;

    void Initialize(const DropProcessor::DropObjectInfo& info, bool forceAfterBattle);
    bool onAfterBattle() const { return _onAfterBattle; }
    bool isSeenCoinOnGround() const { return _lies && jumpTransform->activeSelf(); }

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
    void ShowHero(int practice);
    /// Answers the glow for its grade.
    int ShowEquip();
    void PlaceEquip(const Ref<SceneObject>& prefab);
    void PlaceName(float top);
    void ShowLootEffect(int lootEffectIndex);
    void DiableEffectObject();
    void ShowName();
    void UpdateName();
    Vec2 NameSize() const;
    bool HasName() const;

    bool IsUnderfoot() const;
    bool IsSpoils() const;
    void ShowUnderfoot();
    void LieDown();
    void StartJump(float power, float duration);
    void UpdateJump();
    bool IsLanded() const { return _lastJump && _jumpRemainTime <= 0; }

    void ReleaseAll();
    bool IsReleased() const;
    void CheckPull();
    void UpdatePull();
    void UpdateGleaning();
    void UpdateSearchRange();
    void UpdateDistance();
    Vec3 OffsetToPlayer() const;

    void GetDropObject();
    void ApplyToBattle() const;
    void PlayGainSound() const;

    eDropType _dropType = DropProcessor::None;
    float _floatValue = 0;
    std::string _stringValue;

    bool _initialized = false;
    bool _onAfterBattle = false;
    bool _onAfterDropAnimation = false;
    bool _lastDropObject = false;
    float _getDelay = 0;

    float _defaultRotateTransformPositionY = 0;
    Vec3 _defaultNamePosition{0};
    Vec3 _defaultNameScale{1};
    float _nameShownFor = 0;
    float _jumpRemainTime = 0;
    bool _lastJump = false;
    bool _lies = false;  // a coin, face up
    Vec3 _rotateEuler{0};

    Ref<EquipPrefabInfo> _currentEquipObject;
    int _lootEffectIndex = -1;
    Ref<SceneObject> _lootEffectTransform;

    bool _gleaned = false;
    bool _pullStarted = false;
    float _pullSpeed = 0;
    float _pullDelay = 0;
    bool _increaseSearchRangeStarted = false;
    float _searchRange = 0;
    bool _onSearchRange = false;
};
