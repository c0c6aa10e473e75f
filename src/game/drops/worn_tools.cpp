/*
 * Picks the tool that the hero carries, hangs its model on a bone of his figure and gives him its
 * effect. Each update compares the slots and the count of choices with what it saw last; a
 * difference makes it find the carried tool, record it and renew the effect. After that it
 * compares what should hang there with what does, and loads another model if they differ. The
 * chosen slot and the effects already known are kept in OwnRecords.
 */
#include "game/drops/worn_tools.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "engine/core/scene.h"
#include "engine/core/tween.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/account/own_records.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/player_actor.h"
#include "game/drops/equip_prefab_info.h"

namespace {

constexpr const char* kCarriedSlot = "_carried_tool";
const std::string kTried = "_tried_tool_";
// Goes up with each choice, so that every WornTools notices one even though the slots are the
// same.
int s_choices = 0;

}  // namespace

void WornTools::Describe(Fields& fields) {
    using W = WornTools;
    fields.Add<&W::bone, &W::reach, &W::angle, &W::gradeSizeList, &W::gradeLightList>();
}

void WornTools::OnStart() {
    // Climbs to the nearest ancestor that has the bone somewhere below it; without one, the object
    // stays where it is.
    SceneObject* figure = object().parent();
    while (figure && !figure->FindInTree(bone)) figure = figure->parent();
    if (figure) object().SetParent(figure->FindInTree(bone), false);
}

WornTools::Slots WornTools::LookAtSlots() {
    Slots slots{};
    // An empty slot keeps a null row and strength 0. The array has a fixed size, so this can run
    // each frame without taking memory.
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr tool = TimeSpaceData::instance().GetEquippedDataByType(slot))
            slots[std::size_t(slot)] = {tool->cachedEquipTableData(), tool->mainStatusValue};
    return slots;
}

WornTools::Rows WornTools::FindUsed() {
    Slots slots = LookAtSlots();
    // Strongest first; equal ones stay in the order of their slots.
    std::ranges::stable_sort(slots, std::greater(), &Slots::value_type::second);
    Rows rows;
    for (const auto& [row, strength] : slots)
        if (row) rows.push_back(row);
    return rows;
}

const EquipTableData* WornTools::FindCarried() {
    const Rows used = FindUsed();
    const EquipTableData* carried = nullptr;
    for (const EquipTableData* tool : used) {
        if (tool->joinsInWith.empty()) continue;
        // Without a record the default of -1 matches no slot, and the loop goes on to the
        // strongest tool that joins in. With strengths 3 (no effect), 2 and 1 (both with one),
        // that is the 2, unless the slot of the 1 was chosen.
        if (tool->equipType == OwnRecords::Get(kCarriedSlot, -1)) return tool;
        if (!carried) carried = tool;
    }
    // If none joins in, the strongest hangs there; without tools it is null.
    return carried || used.empty() ? carried : used[0];
}

void WornTools::Carry(int slot) {
    OwnRecords::Set(kCarriedSlot, slot);
    ++s_choices;
}

bool WornTools::IsUntried(const EquipTableData& row) {
    // Recorded by effect and not by tool: whoever knows one tool knows the others that fight in
    // the same way.
    return !row.joinsInWith.empty() && OwnRecords::Get(kTried + row.joinsInWith) == 0;
}

void WornTools::Know(const EquipTableData& row) {
    if (IsUntried(row)) OwnRecords::Set(kTried + row.joinsInWith, 1);
}

/// Whoever has never been asked goes on with the one that he knows, too, however strong the next one is.
void WornTools::KeepCarrying() const {
    if (!_carried || _carried->joinsInWith.empty()) return;
    // Writes the slot down, so that a stronger tool in another slot doesn't take over; a choice
    // already made stays.
    if (OwnRecords::Get(kCarriedSlot, -1) < 0) OwnRecords::Set(kCarriedSlot, _carried->equipType);
    Know(*_carried);
}

void WornTools::ShowOverEffects(const SceneObject& tool) {
    std::vector<MeshRenderer*> parts;
    tool.GetAllInChildren(parts);
    for (MeshRenderer* part : parts) part->overEffects = true;
}

void WornTools::JoinIn() {
    const Ref<PlayerActor> hero = object().GetInParents<PlayerActor>();
    if (!hero) return;
    std::vector<std::string> effects;
    // Goes by _carried, not by _tried: a tool that is tried on changes the looks and not the
    // fight.
    if (_carried && !_carried->joinsInWith.empty()) effects.push_back(_carried->joinsInWith);
    ReplaceHeldAffectors(_joining, *hero->affectorProcessor, effects, AffectorProcessor::MakeHitParameter(*hero),
                         "tool");
}

void WornTools::OnUpdate() {
    // _choice starts at -1 and s_choices at 0, so the first update gets in here even with empty
    // slots.
    if (const Slots slots = LookAtSlots(); _slots != slots || _choice != s_choices) {
        _slots = slots;
        _choice = s_choices;
        _carried = FindCarried();
        KeepCarrying();
        JoinIn();
    }
    const EquipTableData* worn = _tried ? _tried : _carried;
    // _seen tells the first update from one where nothing is worn, as _worn is null in both.
    if (_seen && _worn == worn) return;
    // What he already wears at the first update hangs there at once; a later change drops in.
    const bool isNew = _seen && worn;
    _seen = true;
    _worn = worn;
    Destroy(_tool);
    for (int grade = 0; grade < int(gradeLightList.size()); ++grade)
        gradeLightList[std::size_t(grade)]->SetActive(worn && worn->grade == grade);
    if (worn) Hang(*worn, isNew);
}

/// A new one comes down on him from above.
void WornTools::Hang(const EquipTableData& row, bool isNew) {
    const auto hang = [this, &row, isNew](const Ref<SceneObject>& prefab) {
        // Loads can end in another order than they began; a model that is no longer wanted is left
        // out.
        if (_worn != &row) return;  // he has changed it meanwhile
        _tool = Instantiate(prefab, &object());
        const float size = gradeSizeList.at(std::size_t(row.grade));
        const Quat turn = Euler(0, 0, angle);
        _tool->transform.SetLocalScale(Vec3(size));
        // The offset grows with the size, so that the lower end stays near the neck: reach 0.5 and
        // size 1.2 put the middle 0.6 away along the tilted direction.
        _tool->transform.SetLocalPosition(turn * (kUp * (reach * size)));
        _tool->transform.SetLocalRotation(turn * Euler(0, 0, _tool->Need<EquipPrefabInfo>().turnUpright));
        for (const Ref<SceneObject>& light : gradeLightList)
            light->transform.SetLocalPosition(_tool->transform.localPosition());
        ShowOverEffects(*_tool);
        constexpr float kLarger = 2.6f, kSeconds = 0.55f;
        if (!isNew) return;
        // Starts at 2.6 times its size and bounces down to it.
        _tool->transform.SetLocalScale(Vec3(size * kLarger));
        Tween::Scale(_tool, Vec3(size), kSeconds).SetEase(eEase::OutBounce).Unscaled();
    };
    AddressableAssetLoadManager::GetAddressableGameObject(row.prefabAddress, Bind(hang));
}
