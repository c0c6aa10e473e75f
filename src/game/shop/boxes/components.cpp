/*
 * Hands the component classes of the box screens to the registry one by one: the canvases for
 * characters, currency and equipment, a list item and the ground for building. CountUp has no
 * entry, being a free function and not a component.
 */
#include "game/shop/components.h"

#include "engine/core/registration.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/boxes/character_box_result_canvas.h"
#include "game/shop/boxes/character_box_show_canvas.h"
#include "game/shop/boxes/currency_box_result_canvas.h"
#include "game/shop/boxes/equip_box_result_canvas.h"
#include "game/shop/boxes/equip_reconstruct_canvas.h"
#include "game/shop/boxes/equip_reconstruct_ground.h"

void AddBoxComponents(ComponentRegistry& registry) {
    registry.Add<CharacterBoxConfirmCanvas>();
    registry.Add<CharacterBoxResultCanvas>();
    registry.Add<CharacterBoxResultListItem>();
    registry.Add<CharacterBoxShowCanvas>();
    registry.Add<CurrencyBoxResultCanvas>();
    registry.Add<EquipBoxResultCanvas>();
    registry.Add<EquipReconstructCanvas>();
    registry.Add<EquipReconstructGround>();
}
