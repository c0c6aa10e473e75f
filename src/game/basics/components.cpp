/*
 * Enters the component types of the basics in a registry: badges, canvases, buttons, sounds, texts
 * and the services for scenes, options and tables. Each call passes nothing but the type, and the
 * includes above it bring those types in. A new component needs its header up there and a line of
 * its own in the function.
 */
#include "game/basics/components.h"

#include "engine/core/registration.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/common_canvas_group.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/dialogs/explains.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/dialogs/flash_canvas.h"
#include "game/basics/dialogs/fullscreen_yes_no_canvas.h"
#include "game/basics/dialogs/maintenance_canvas.h"
#include "game/basics/dialogs/ok_canvas.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/dialogs/yes_no_canvas.h"
#include "game/basics/option_manager.h"
#include "game/basics/screens/back_key_button.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/screens/home_button.h"
#include "game/basics/screens/modal_window.h"
#include "game/basics/screens/select_language_button.h"
#include "game/basics/screens/select_language_canvas.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/terms_canvas.h"
#include "game/basics/sound/bgm_info.h"
#include "game/basics/sound/effect_sound_controller.h"
#include "game/basics/sound/sfx_container.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/localized_text.h"
#include "game/basics/text/ui_string.h"
#include "game/basics/widgets/button_scale.h"
#include "game/basics/widgets/button_sound.h"
#include "game/basics/widgets/drag_handler.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/basics/widgets/menu_button.h"
#include "game/basics/widgets/timed_object.h"

void AddBasicsComponents(ComponentRegistry& registry) {
    // Sorted by name, with capitals before small letters, so BGMInfo stands ahead of
    // BackKeyButton.
    registry.Add<AlarmObject>();
    registry.Add<BGMInfo>();
    registry.Add<BackKeyButton>();
    registry.Add<ButtonScale>();
    registry.Add<ButtonSound>();
    registry.Add<CommonCanvasGroup>();
    registry.Add<CurrentScene>();
    registry.Add<DelayedLoadingCanvas>();
    // This type and the next have no header of their own name in the list above; they come in with
    // another one. Look for such a type before adding an include for it.
    registry.Add<DestroyObject>();
    registry.Add<DisableObject>();
    registry.Add<DragHandler>();
    registry.Add<DragThresholdController>();
    registry.Add<EffectSoundController>();
    registry.Add<EventInfoCanvas>();
    registry.Add<EventInputLockCanvas>();
    // Out of the alphabetical order, next to the other types that begin with E.
    registry.Add<EndDragHandler>();
    registry.Add<Explains>();
    registry.Add<FadeCanvas>();
    registry.Add<FlashCanvas>();
    registry.Add<FullscreenYesNoCanvas>();
    registry.Add<HomeButton>();
    registry.Add<HurryButton>();
    registry.Add<LocalizedText>();
    registry.Add<MaintenanceCanvas>();
    registry.Add<MenuButton>();
    registry.Add<ModalWindow>();
    // Declared beside CurrentScene in current_scene.h. It is one instance for the whole process,
    // while CurrentScene is a service of one scene, so the two are entered separately.
    registry.Add<NextScene>();
    registry.Add<OkCanvas>();
    registry.Add<OptionManager>();
    registry.Add<SFXContainer>();
    registry.Add<SelectLanguageButton>();
    registry.Add<SelectLanguageCanvas>();
    registry.Add<SoundManager>();
    registry.Add<StackCanvas>();
    registry.Add<TableDataManager>();
    registry.Add<TermsCanvas>();
    registry.Add<ToastCanvas>();
    registry.Add<TooltipCanvas>();
    registry.Add<UIString>();
    // Another type without a header of its own name among the includes.
    registry.Add<UnlocalizedText>();
    registry.Add<YesNoCanvas>();
}
