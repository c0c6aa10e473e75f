/*
 * Registers the showcase's own components in one call, so that the registry knows them by type.
 * The canvas base classes are not among them: CloseViewCanvasBase, for one, is abstract and cannot
 * be created itself.
 */
#include "game/showcase/components.h"

#include "engine/core/registration.h"
#include "game/showcase/character_info_ground.h"
#include "game/showcase/confirm_frame.h"
#include "game/showcase/element_mark.h"
#include "game/showcase/growing_number.h"
#include "game/showcase/own_shot.h"
#include "game/showcase/page_stage.h"
#include "game/showcase/sliding_back_button.h"
#include "game/showcase/sort_button.h"

void AddShowcaseComponents(ComponentRegistry& registry) {
    registry.Add<CharacterInfoGround>();
    registry.Add<ConfirmFrame>();
    registry.Add<ElementMark>();
    registry.Add<GrowingNumber>();
    registry.Add<OwnShot>();
    registry.Add<PageStage>();
    registry.Add<SlidingBackButton>();
    registry.Add<SortButton>();
}
