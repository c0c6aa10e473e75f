#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "game/account/equip_data.h"

class EquipPrefabInfo;
class ParticleSystem;
class TweenAnimation;
struct PointerEvent;

/// The stand for tools: the one that is worn in the chosen slot, or for a while another one.
class EquipInfoGround final : public SceneInstance<EquipInfoGround> {
public:
    static void Describe(Fields& fields);

    // The lamps beside it: which are lit tells whether the tool is worn.
    std::vector<Ref<SceneObject>> brazierObjectList;
    std::vector<Ref<SceneObject>> brazierObjectForDiffList;
    Ref<SceneObject> equipPositionRootTransform;
    Ref<SceneObject> equipRootTransform;
    Ref<TweenAnimation> rotateTweenAnimation;
    Ref<ParticleSystem> gradeParticleSystem;

    // ---- The worn tool
    void CreateEquipObject(const EquipDataPtr& equipData, bool playEquipAnimation);
    void ResetEquipObject();
    bool IsShowEquippedObject() const;

    // ---- Another one, until it is restored
    void ChangeDiffMode(const EquipData& equipData);
    void ChangeDiffMode(const EquipTableData& equipTableData);
    void RestoreDiffMode();
    bool diffMode() const { return _diffMode; }

    /// Presses its glow flat while something is presented.
    void ScaleDownGradeParticle(bool down);
    /// Not while a finger turns it, whichever tool is placed meanwhile.
    void EnableRotationTweenAnimation(bool enable);
    void OnDragRect(const PointerEvent& event);

    void OnCreated() override;

private:
    void LoadEquipObject(const EquipTableData& row, std::function<void()> placed);
    void PlaceEquipObject(const Ref<SceneObject>& prefab, int grade);
    void RemoveEquipObject();
    void ShowBraziers();
    void DropIn();

    Ref<EquipPrefabInfo> _currentEquipObject;
    EquipDataPtr _currentEquipData;
    int _request = 0;  // what a load was for; only the last one counts
    bool _diffMode = false;
    bool _rotates = true;
    Vec3 _defaultGradeParticleScale{1};
    bool _scaleDownGradeParticle = false;
};
