#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/render/material/material.h"

/// The glowing edge of an elite monster. It ends with this life of the monster.
class EliteMonsterRim final : public Component {
public:
    static void ShowRim(SceneObject& root);

    void OnDisabled() override;

private:
    std::vector<MaterialRef> _listCachedMaterial;
};
