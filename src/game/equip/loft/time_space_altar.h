/*
 * Declares the altar that stands for one equipment slot. Its look is rebuilt on enabling and
 * cleared on disabling; a change of tool in between shows only after RefreshEquipObject, which
 * also covers the enhance level and the alarm.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/physics/contact_listener.h"
#include "game/battle/field/indicator_owner.h"

class EquipPrefabInfo;
class ParticleSystem;
class Text;
class TweenAnimation;

/// The hook of one slot in the Loft: it shows the tool that is worn there.
class TimeSpaceAltar final : public Component, public TriggerListener {
public:
    static void Describe(Fields& fields);

    int positionIndex = 0;  ///< the slot
    Ref<SceneObject> equipRootTransform;
    Ref<TweenAnimation> rotateTweenAnimation;
    Ref<SceneObject> emptyIconObject;
    Ref<ParticleSystem> gradeParticleSystem;
    Ref<Text> enhanceText;
    // The mark at index i is lit when the tool has more than i options.
    std::vector<Ref<SceneObject>> optionObjectList;
    Ref<SceneObject> alarmRootTransform;

    static Color GetGradeParticleColor(int grade);
    static Color GetGradeOutlineColor(int grade);

    void RefreshEquipObject();
    void RefreshEnhanceInfo();
    void RefreshAlarmObject();

    void OnEnabled() override { RefreshEquipObject(); }
    void OnUpdate() override;
    void OnDisabled() override;
    void OnTriggerEnter(Collider& other) override;

private:
    void OnLoadedEquip(const std::string& prefabAddress, const Ref<SceneObject>& prefab);
    void DisableEquipObject();

    // Null while no model stands here, including the time in which a prefab is loading.
    Ref<EquipPrefabInfo> _currentEquipObject;
    IndicatorOwner _indicator;
};
