#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/state/equip_data.h"

class Text;

/// What a reward has brought: tools, and money where there was some.
class EquipBoxResultCanvas final : public SceneInstance<EquipBoxResultCanvas> {
public:
    static void Describe(Fields& fields);

    /// Opens it with the items that a reply has granted.
    static void Show(const std::vector<EquipDataPtr>& listGrantItem, int addGold = 0, int addDia = 0);
    void RefreshInfo(const std::vector<EquipDataPtr>& listGrantItem, int addGold, int addDia);
    void OnClickExitButton();
};
