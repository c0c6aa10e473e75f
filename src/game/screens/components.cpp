/*
 * Registers the components that several screens share, then passes the same registry on to the
 * equipment and hero groups. Those two also subscribe to `AccountNews`, so a second call would add
 * their handlers again.
 */
#include "game/screens/components.h"

#include "engine/core/registration.h"
#include "game/screens/equip/components.h"
#include "game/screens/hero/components.h"
#include "game/screens/shared/character_info_ground.h"
#include "game/screens/shared/confirm_frame.h"
#include "game/screens/shared/element_mark.h"
#include "game/screens/shared/growing_number.h"
#include "game/screens/shared/sliding_back_button.h"
#include "game/screens/shared/sort_button.h"

void AddScreensComponents(ComponentRegistry& registry) {
    registry.Add<CharacterInfoGround>();
    registry.Add<ConfirmFrame>();
    registry.Add<ElementMark>();
    registry.Add<GrowingNumber>();
    registry.Add<SlidingBackButton>();
    registry.Add<SortButton>();
    AddEquipComponents(registry);
    AddHeroComponents(registry);
}
