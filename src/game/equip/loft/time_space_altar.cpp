/*
 * Shows the tool worn in one slot as a model on its altar, with its grade colours, enhance level,
 * option marks and alarm. RefreshEquipObject clears the old model and asks for the new prefab;
 * OnLoadedEquip puts it up once it arrives, provided that it still fits the slot. Separately, a
 * visitor who enters the trigger gets a callout, which OnUpdate takes away by distance.
 */
#include "game/equip/loft/time_space_altar.h"

#include <array>

#include "engine/render/effects/particle_system.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/drops/equip_prefab_info.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_indicators.h"
#include "game/looks/quick_outline.h"

namespace {

constexpr float kIndicatorDistance = 2.2f;
constexpr Color kWhite{1, 1, 1, 1};

void ShowOutline(SceneObject& equipObject, int grade) {
    // The model comes from a cache and may carry an outline from earlier use, switched off by
    // DisableEquipObject; hence GetOrAdd here and the enabling at the end.
    QuickOutline& outline = *equipObject.GetOrAdd<QuickOutline>();
    outline.outlineColor = TimeSpaceAltar::GetGradeOutlineColor(grade);
    outline.outlineWidth = 0.9f;
    outline.SetBlink(1, 0.5f, 0.3f);
    outline.SetEnabled(true);
}

}  // namespace

void TimeSpaceAltar::Describe(Fields& fields) {
    using T = TimeSpaceAltar;
    fields.Add<&T::positionIndex, &T::equipRootTransform, &T::rotateTweenAnimation, &T::emptyIconObject,
               &T::gradeParticleSystem, &T::enhanceText, &T::optionObjectList, &T::alarmRootTransform>();
}

Color TimeSpaceAltar::GetGradeParticleColor(int grade) {
    static constexpr std::array<Color, 5> kColors{
        {{0.5f, 0.5f, 0.5f}, {0.35f, 0.84f, 0.35f}, {0.2f, 0.51f, 1}, {0.63f, 0.2f, 1}, {1, 0.5f, 0.2f}}};
    // Grades 0 to 4 index the table, so 2 gives its third colour; -1 or 5 falls back to white.
    return grade < 0 || grade >= int(kColors.size()) ? kWhite : kColors[std::size_t(grade)];
}

Color TimeSpaceAltar::GetGradeOutlineColor(int grade) {
    static constexpr std::array<Color, 5> kColors{
        {{0.8f, 0.8f, 0.8f}, {0.1f, 0.84f, 0.1f}, {0, 0.51f, 1}, {0.75f, 0.05f, 1}, {1, 0.5f, 0}}};
    return grade < 0 || grade >= int(kColors.size()) ? kWhite : kColors[std::size_t(grade)];
}

// ---- The tool

void TimeSpaceAltar::RefreshEquipObject() {
    RefreshEnhanceInfo();
    // Has to precede the load, because OnLoadedEquip does nothing while _currentEquipObject is
    // set.
    DisableEquipObject();
    RefreshAlarmObject();
    const EquipDataPtr equip = TimeSpaceData::instance().GetEquippedDataByType(positionIndex);
    const EquipTableData* row = equip ? equip->cachedEquipTableData() : nullptr;
    gradeParticleSystem->object().SetActive(row != nullptr);
    emptyIconObject->SetActive(!row);
    // With two options and three marks, the first two light up. Testing row first also keeps equip
    // from being read when the slot is empty.
    for (int i = 0; i < int(optionObjectList.size()); ++i)
        optionObjectList[std::size_t(i)]->SetActive(row && i < equip->optionCount());
    if (!row) return;
    gradeParticleSystem->startColor = GetGradeParticleColor(row->grade);
    // The address travels with the request, so that the callback can tell whether the prefab is
    // still the one wanted.
    AddressableAssetLoadManager::GetAddressableGameObject(
        row->prefabAddress,
        Bind([this, address = row->prefabAddress](const Ref<SceneObject>& prefab) { OnLoadedEquip(address, prefab); }));
}

/// By then the slot may hold another tool, or this one may stand there already.
void TimeSpaceAltar::OnLoadedEquip(const std::string& prefabAddress, const Ref<SceneObject>& prefab) {
    const EquipDataPtr equip = TimeSpaceData::instance().GetEquippedDataByType(positionIndex);
    const EquipTableData* row = equip ? equip->cachedEquipTableData() : nullptr;
    // Drops a prefab that comes after the altar was switched off, the slot was emptied or another
    // tool was put on. The last test stops a second model when two requests for the same tool both
    // arrive.
    if (!object().activeInHierarchy() || !row || row->prefabAddress != prefabAddress || _currentEquipObject) return;
    _currentEquipObject =
        BattleInstanceManager::instance().GetCachedObject(prefab, equipRootTransform.Get())->Get<EquipPrefabInfo>();
    Transform& model = _currentEquipObject->transform();
    model.SetLocalPosition(Vec3(0));
    // The lift is added to the position after the local one is zeroed, so it is not given in the
    // root's own axes.
    model.SetPosition(model.position() + kUp * _currentEquipObject->pivotOffset);
    ShowOutline(model.object(), row->grade);
    rotateTweenAnimation->Restart();
}

void TimeSpaceAltar::DisableEquipObject() {
    if (!_currentEquipObject) return;
    SceneObject& model = _currentEquipObject->object();
    // The model is only switched off, not destroyed, so the outline would otherwise still be on at
    // its next use.
    if (auto* outline = model.Get<QuickOutline>()) outline->SetEnabled(false);
    model.SetActive(false);
    _currentEquipObject = nullptr;
    rotateTweenAnimation->Rewind();
}

void TimeSpaceAltar::RefreshEnhanceInfo() {
    const EquipDataPtr equip = TimeSpaceData::instance().GetEquippedDataByType(positionIndex);
    const int level = equip ? equip->enhanceLevel : 0;
    // An empty slot counts as level 0, and both hide the text.
    enhanceText->object().SetActive(level > 0);
    enhanceText->text = '+' + std::to_string(level);
}

void TimeSpaceAltar::RefreshAlarmObject() {
    AlarmObject::Hide(alarmRootTransform);
    const TimeSpaceData& inventory = TimeSpaceData::instance();
    const std::vector<EquipDataPtr>& owned = inventory.GetEquipListByType(positionIndex);
    // New tools raise the alarm only while the slot is empty; once something is worn here, it
    // stays hidden.
    if (!inventory.GetEquippedDataByType(positionIndex) &&
        std::any_of(owned.begin(), owned.end(), [](const EquipDataPtr& one) { return one->newEquip; }))
        AlarmObject::Show(alarmRootTransform);
}

// ---- The callout

void TimeSpaceAltar::OnTriggerEnter(Collider& other) {
    if (_indicator.spawned() || !IndicatorOwner::IsVisitor(other)) return;
    // Those of two neighbours would cover each other.
    for (const Ref<TimeSpaceAltar>& altar : TimeSpaceGround::instance().timeSpaceAltarList) altar->_indicator.Hide();
    // The slot is copied into the callback, which sets up the callout without needing the altar.
    _indicator.Show(*this, "TimeSpaceAltarIndicator", [slot = positionIndex](ObjectIndicatorCanvas& callout) {
        callout.Need<TimeSpaceAltarIndicatorCanvas>().positionIndex = slot;
    });
}

void TimeSpaceAltar::OnUpdate() {
    // Leaving is judged by distance instead of a trigger exit, so the callout can outlast the
    // contact.
    if (_indicator.IsAway(transform().position(), kIndicatorDistance)) _indicator.Hide();
}

void TimeSpaceAltar::OnDisabled() {
    if (Scene::ending()) return;
    // Clearing the model here lets OnEnabled build it afresh from whatever the slot holds by then.
    DisableEquipObject();
    _indicator.Forget();
}
