#include "game/drops/worn_tools.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "engine/core/scene.h"
#include "engine/core/tween.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/drops/equip_prefab_info.h"

void WornTools::Describe(Fields& fields) {
    using W = WornTools;
    fields
        .Add<&W::bone, &W::most, &W::reach, &W::first, &W::step, &W::bestSize, &W::gradeSizeList, &W::gradeLightList>();
}

void WornTools::OnStart() {
    SceneObject* figure = object().parent();
    while (figure && !figure->FindInTree(bone)) figure = figure->parent();
    if (figure) object().SetParent(figure->FindInTree(bone), false);
}

WornTools::Rows WornTools::FindBest(int most) {
    std::vector<EquipDataPtr> tools;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr tool = TimeSpaceData::instance().GetEquippedDataByType(slot)) tools.push_back(tool);
    std::ranges::stable_sort(tools, std::greater(), &EquipData::mainStatusValue);
    tools.resize(std::min(tools.size(), std::size_t(most)));
    Rows rows;
    for (const EquipDataPtr& tool : tools) rows.push_back(tool->cachedEquipTableData());
    return rows;
}

void WornTools::OnUpdate() {
    Rows worn = FindBest(most);
    if (_tried) {
        std::erase_if(worn, [this](const EquipTableData* row) { return row->equipType == _tried->equipType; });
        worn.insert(worn.begin(), _tried);
        worn.resize(std::min(worn.size(), std::size_t(most)));
    }
    if (_seen && _worn == worn) return;
    const bool isNew = _seen && !worn.empty() && (_worn.empty() || _worn[0] != worn[0]);
    _seen = true;
    _worn = worn;
    for (const Ref<SceneObject>& old : _tools) Destroy(old);
    _tools.clear();
    for (int grade = 0; grade < int(gradeLightList.size()); ++grade)
        gradeLightList[std::size_t(grade)]->SetActive(!worn.empty() && worn[0]->grade == grade);
    for (int place = 0; const EquipTableData* row : worn) {
        Hang(*row, place, isNew && place == 0);
        ++place;
    }
}

/// A new one comes down on him from above.
void WornTools::Hang(const EquipTableData& row, int place, bool isNew) {
    const auto hang = [this, worn = _worn, &row, place, isNew](const Ref<SceneObject>& prefab) {
        if (_worn != worn) return;  // he has changed them meanwhile
        constexpr float kBehindTheOther = 0.02f;
        const Ref<SceneObject> tool = Instantiate(prefab, &object());
        const float size = gradeSizeList.at(std::size_t(row.grade)) * (place == 0 ? bestSize : 1);
        const int pair = place / 2;
        const Quat turn = Euler(0, 0, (first + step * float(pair)) * (place % 2 ? -1.f : 1.f));
        tool->transform.SetLocalScale(Vec3(size));
        tool->transform.SetLocalPosition(turn * (kUp * (reach * size)) + kForward * (kBehindTheOther * float(place)));
        tool->transform.SetLocalRotation(turn * Euler(0, 0, tool->Need<EquipPrefabInfo>().turnUpright));
        if (place == 0)
            for (const Ref<SceneObject>& light : gradeLightList)
                light->transform.SetLocalPosition(tool->transform.localPosition());
        std::vector<MeshRenderer*> parts;
        tool->GetAllInChildren(parts);
        for (MeshRenderer* part : parts) part->overEffects = true;  // as the one who wears it
        _tools.push_back(tool);
        constexpr float kLarger = 2.6f, kSeconds = 0.55f;
        if (!isNew) return;
        tool->transform.SetLocalScale(Vec3(size * kLarger));
        Tween::Scale(tool, Vec3(size), kSeconds).SetEase(eEase::OutBounce).Unscaled();
    };
    AddressableAssetLoadManager::GetAddressableGameObject(row.prefabAddress, Bind(hang));
}
