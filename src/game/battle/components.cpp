#include "game/battle/components.h"

#include "engine/core/component_type.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/drag_handler.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/screen_joystick.h"

void AddBattleComponents(ComponentRegistry& registry) {
    registry.Add<CameraFovController>("CameraFovController");
    registry.Add<DragHandler>("DragHandler");
    registry.Add<DummyFinder>("DummyFinder");
    registry.Add<EndDragHandler>("EndDragHandler");
    // Gestures are there before anybody asks for them, and until everybody has.
    registry.Add<ScreenJoystick>("ScreenJoystick").UpdateOrder(-10).LateOrder(900);
    registry.Add<ScreenJoystickEventHandler>("ScreenJoystickEventHandler");
}
