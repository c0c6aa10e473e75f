/*
 * Loads the model of a tool and puts it on the stand, with a glow in the colour of its grade.
 * CreateEquipObject sets the worn tool, and ChangeDiffMode replaces its model for a while without
 * forgetting which tool was worn, so that RestoreDiffMode can load it again. Both go through
 * LoadEquipObject, whose loads may end late and in another order; a running number tells which one
 * still counts. The lamps follow the diff mode.
 */
#include "game/equip/equip_info_ground.h"

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/render/effects/particle_system.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/drops/equip_prefab_info.h"
#include "game/drops/grade_colors.h"
#include "game/equip/equip_list_canvas.h"
#include "game/showcase/stage_camera.h"

namespace {

constexpr float kDropHeight = 0.7f;
constexpr float kDropSeconds = 0.8f;
constexpr float kFlat = 0.05f;
constexpr float kFlattenSeconds = 1.5f;
constexpr float kRiseSeconds = 1;

void ShowDetailButton(bool show) {
    if (EquipListCanvas::Exists()) EquipListCanvas::instance().detailButtonObject->SetActive(show);
}

}  // namespace

void EquipInfoGround::Describe(Fields& fields) {
    using E = EquipInfoGround;
    fields.Add<&E::brazierObjectList, &E::brazierObjectForDiffList, &E::equipPositionRootTransform,
               &E::equipRootTransform, &E::rotateTweenAnimation, &E::gradeParticleSystem>();
}

void EquipInfoGround::OnCreated() {
    // Noted before the glow is ever scaled, so that flattening and rising start from the same size
    // however often they are repeated.
    _defaultGradeParticleScale = gradeParticleSystem->transform().localScale();
    gradeParticleSystem->object().SetActive(false);
    ShowBraziers();
}

// ---- The model

/// Only the last request counts: whoever asked before wants something else by now.
void EquipInfoGround::LoadEquipObject(const EquipTableData& row, std::function<void()> placed) {
    const int request = ++_request;
    AddressableAssetLoadManager::GetAddressableGameObject(
        row.prefabAddress,
        Bind([this, request, grade = row.grade, placed = std::move(placed)](const Ref<SceneObject>& prefab) {
            // If request 4 arrives when _request is already 5, its model is dropped. Resetting and
            // restoring count up too, which cancels a load under way without starting another.
            if (request != _request) return;
            PlaceEquipObject(prefab, grade);
            if (placed) placed();
        }));
}

void EquipInfoGround::PlaceEquipObject(const Ref<SceneObject>& prefab, int grade) {
    RemoveEquipObject();
    _currentEquipObject =
        BattleInstanceManager::instance().GetCachedObject(prefab, equipRootTransform.Get())->Get<EquipPrefabInfo>();
    Transform& model = _currentEquipObject->transform();
    // A cached object can still have the rotation and position of its last use.
    model.SetLocalRotation(kNoRotation);
    model.SetLocalPosition(kUp * _currentEquipObject->infoPivotAddOffset);
    // Back to the resting place; DropIn raises it again afterwards, since `placed` runs after this
    // method.
    equipPositionRootTransform->transform.SetLocalPosition(Vec3(0));
    gradeParticleSystem->startColor = GetGradeTitleBarColor(grade);
    gradeParticleSystem->object().SetActive(true);
    rotateTweenAnimation->Restart();
    // Restart sets it going, which would work against a finger that is turning the tool.
    if (!_rotates) rotateTweenAnimation->Pause();
}

void EquipInfoGround::RemoveEquipObject() {
    if (_currentEquipObject) _currentEquipObject->object().SetActive(false);
    _currentEquipObject = nullptr;
    gradeParticleSystem->object().SetActive(false);
}

bool EquipInfoGround::IsShowEquippedObject() const {
    return bool(_currentEquipObject);
}

// ---- The worn tool

void EquipInfoGround::CreateEquipObject(const EquipDataPtr& equipData, bool playEquipAnimation) {
    // The same tool neither loads nor drops in again.
    if (equipData == _currentEquipData) return;
    ResetEquipObject();
    _currentEquipData = equipData;
    LoadEquipObject(*equipData->cachedEquipTableData(), [=, this] {
        if (playEquipAnimation) DropIn();
        ShowDetailButton(true);
    });
}

void EquipInfoGround::ResetEquipObject() {
    // A load for the former tool must not fill the stand after it was emptied.
    ++_request;
    _currentEquipData = nullptr;
    RemoveEquipObject();
    ShowDetailButton(false);
}

void EquipInfoGround::DropIn() {
    const Ref<SceneObject> root = equipPositionRootTransform;
    root->transform.SetLocalPosition(kUp * kDropHeight);
    // Falls from 0.7 to 0 in 0.8 seconds; OutBack goes a little past the end and returns.
    Tween::MoveLocal(root, Vec3(0), kDropSeconds).SetEase(eEase::OutBack);
}

// ---- Another one

void EquipInfoGround::ChangeDiffMode(const EquipData& equipData) {
    ChangeDiffMode(*equipData.cachedEquipTableData());
}

void EquipInfoGround::ChangeDiffMode(const EquipTableData& equipTableData) {
    // While another tool is shown, further calls change nothing until RestoreDiffMode has run.
    if (std::exchange(_diffMode, true)) return;
    // The lamps wait for the model, so the worn tool keeps its own while the other one loads.
    LoadEquipObject(equipTableData, Bind([this] { ShowBraziers(); }));
}

void EquipInfoGround::RestoreDiffMode() {
    if (!std::exchange(_diffMode, false)) return;
    // Stops the other tool from appearing if it is still being loaded.
    ++_request;
    RemoveEquipObject();
    ShowBraziers();
    // The worn tool comes back without dropping in. If none is worn, the stand stays empty.
    if (_currentEquipData) LoadEquipObject(*_currentEquipData->cachedEquipTableData(), {});
}

void EquipInfoGround::ShowBraziers() {
    for (const Ref<SceneObject>& brazier : brazierObjectList) brazier->SetActive(!_diffMode);
    for (const Ref<SceneObject>& brazier : brazierObjectForDiffList) brazier->SetActive(_diffMode);
}

// ---- Movement

void EquipInfoGround::ScaleDownGradeParticle(bool down) {
    // A repeated call would only start the same tween over.
    if (std::exchange(_scaleDownGradeParticle, down) == down) return;
    const Vec3 scale = _defaultGradeParticleScale * (down ? kFlat : 1);
    Tween::Scale(Ref<SceneObject>(gradeParticleSystem->object()), scale, down ? kFlattenSeconds : kRiseSeconds)
        .SetEase(eEase::OutQuad);
}

void EquipInfoGround::EnableRotationTweenAnimation(bool enable) {
    // Remembered for PlaceEquipObject, as a model may arrive while the rotation is off.
    _rotates = enable;
    enable ? rotateTweenAnimation->Resume() : rotateTweenAnimation->Pause();
}

void EquipInfoGround::OnDragRect(const PointerEvent& event) {
    // The stand can be empty, for example while the first model loads.
    if (_currentEquipObject) StageCamera::Turn(_currentEquipObject->object(), event);
}
