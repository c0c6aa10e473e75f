#include "game/screens/components.h"

#include "engine/core/component_type.h"
#include "game/screens/equip/components.h"
#include "game/screens/hero/components.h"
#include "game/screens/shared/character_info_ground.h"
#include "game/screens/shared/confirm_frame.h"
#include "game/screens/shared/element_mark.h"
#include "game/screens/shared/growing_number.h"
#include "game/screens/shared/sliding_back_button.h"
#include "game/screens/shared/sort_button.h"

void AddScreensComponents(ComponentRegistry& registry) {
    registry.Add<CharacterInfoGround>("CharacterInfoGround");
    registry.Add<ConfirmFrame>("ConfirmFrame");
    registry.Add<ElementMark>("ElementMark");
    registry.Add<GrowingNumber>("GrowingNumber");
    registry.Add<SlidingBackButton>("SlidingBackButton");
    registry.Add<SortButton>("SortButton");
    AddEquipComponents(registry);
    AddHeroComponents(registry);
}
