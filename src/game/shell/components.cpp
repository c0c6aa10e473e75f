/*
 * Registers the component types of the shell with the registry it is given: managers, canvases,
 * buttons, sounds and text helpers. It is a plain list with one Add for each type and no branches,
 * so a type is left out here only by having no line. The types are passed as template arguments,
 * which is why the headers that define them are included above.
 */
#include "game/shell/components.h"
#include "game/shell/current_scene.h"

#include "engine/core/registration.h"
#include "game/shell/dialogs/alarm_object.h"
#include "game/shell/dialogs/common_canvas_group.h"
#include "game/shell/dialogs/confirm_spend_canvas.h"
#include "game/shell/dialogs/currency_small_info.h"
#include "game/shell/dialogs/currency_small_info_canvas.h"
#include "game/shell/dialogs/delayed_loading_canvas.h"
#include "game/shell/dialogs/fade_canvas.h"
#include "game/shell/dialogs/fullscreen_yes_no_canvas.h"
#include "game/shell/dialogs/maintenance_canvas.h"
#include "game/shell/dialogs/ok_canvas.h"
#include "game/shell/dialogs/toast_canvas.h"
#include "game/shell/dialogs/tooltip_canvas.h"
#include "game/shell/dialogs/yes_no_canvas.h"
#include "game/shell/option_manager.h"
#include "game/shell/screens/back_key_button.h"
#include "game/shell/screens/drag_threshold_controller.h"
#include "game/shell/screens/home_button.h"
#include "game/shell/screens/select_language_button.h"
#include "game/shell/screens/select_language_canvas.h"
#include "game/shell/screens/setting_canvas.h"
#include "game/shell/screens/stack_canvas.h"
#include "game/shell/screens/terms_canvas.h"
#include "game/shell/screens/terms_confirm_canvas.h"
#include "game/shell/screens/tutorial_link_account_canvas.h"
#include "game/shell/sound/bgm_info.h"
#include "game/shell/sound/effect_sound_controller.h"
#include "game/shell/sound/sfx_container.h"
#include "game/shell/sound/sound_manager.h"
#include "game/shell/start/auth_manager.h"
#include "game/shell/start/download_manager.h"
#include "game/shell/start/loading_canvas.h"
#include "game/shell/start/lobby_download_canvas.h"
#include "game/shell/start/lobby_only.h"
#include "game/shell/start/main_scene_builder.h"
#include "game/shell/start/title_canvas.h"
#include "game/shell/table_data_manager.h"
#include "game/shell/text/localized_text.h"
#include "game/shell/text/ui_string.h"
#include "game/shell/widgets/button_scale.h"
#include "game/shell/widgets/button_sound.h"
#include "game/shell/widgets/menu_button.h"
#include "game/shell/widgets/price_button.h"
#include "game/shell/widgets/timed_object.h"

void AddShellComponents(ComponentRegistry& registry) {
    registry.Add<AlarmObject>();
    registry.Add<AuthManager>();
    // The list is sorted by character code, capitals before small letters, so BGMInfo stands
    // before BackKeyButton. A new type goes in by the same rule, which makes a duplicate easy to
    // spot.
    registry.Add<BGMInfo>();
    registry.Add<BackKeyButton>();
    registry.Add<ButtonScale>();
    registry.Add<ButtonSound>();
    // Other canvases of this list depend on this one for their prefabs; ToastCanvas, for one,
    // reads its own from here in Template.
    registry.Add<CommonCanvasGroup>();
    registry.Add<ConfirmSpendCanvas>();
    registry.Add<CurrencySmallInfo>();
    registry.Add<CurrencySmallInfoCanvas>();
    registry.Add<CurrentScene>();
    registry.Add<DelayedLoadingCanvas>();
    // This type and the next have no include of their own name above; they come in through a
    // header that is named differently.
    registry.Add<DestroyObject>();
    registry.Add<DisableObject>();
    registry.Add<DownloadManager>();
    registry.Add<DragThresholdController>();
    registry.Add<EffectSoundController>();
    registry.Add<FadeCanvas>();
    registry.Add<FullscreenYesNoCanvas>();
    registry.Add<HomeButton>();
    registry.Add<LoadingCanvas>();
    registry.Add<LobbyDownloadCanvas>();
    registry.Add<LobbyOnly>();
    registry.Add<LocalizedText>();
    registry.Add<MainSceneBuilder>();
    registry.Add<MaintenanceCanvas>();
    registry.Add<MenuButton>();
    registry.Add<OkCanvas>();
    registry.Add<OptionManager>();
    registry.Add<PriceButton>();
    // The header of this container also brings SoundData, which has a Describe of its own but no
    // entry in this list.
    registry.Add<SFXContainer>();
    registry.Add<SelectLanguageButton>();
    registry.Add<SelectLanguageCanvas>();
    registry.Add<SettingCanvas>();
    registry.Add<SoundManager>();
    registry.Add<StackCanvas>();
    registry.Add<TableDataManager>();
    registry.Add<TermsCanvas>();
    registry.Add<TermsConfirmCanvas>();
    registry.Add<TitleCanvas>();
    registry.Add<ToastCanvas>();
    registry.Add<TooltipCanvas>();
    registry.Add<TutorialLinkAccountCanvas>();
    registry.Add<UIString>();
    // Another type without an include of its own name.
    registry.Add<UnlocalizedText>();
    registry.Add<YesNoCanvas>();
}
