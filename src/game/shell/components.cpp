#include "game/shell/components.h"

#include "engine/core/component_type.h"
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
#include "game/shell/screens/back_key_button.h"
#include "game/shell/screens/home_button.h"
#include "game/shell/screens/select_language_button.h"
#include "game/shell/screens/select_language_canvas.h"
#include "game/shell/screens/setting_canvas.h"
#include "game/shell/screens/terms_canvas.h"
#include "game/shell/screens/terms_confirm_canvas.h"
#include "game/shell/screens/tutorial_link_account_canvas.h"
#include "game/shell/sound/bgm_info.h"
#include "game/shell/sound/effect_sound_controller.h"
#include "game/shell/sound/sfx_container.h"
#include "game/shell/start/loading_canvas.h"
#include "game/shell/start/lobby_download_canvas.h"
#include "game/shell/start/lobby_only.h"
#include "game/shell/start/main_scene_builder.h"
#include "game/shell/start/title_canvas.h"
#include "game/shell/table_data_manager.h"
#include "game/shell/text/localized_text.h"
#include "game/shell/widgets/button_scale.h"
#include "game/shell/widgets/button_sound.h"
#include "game/shell/widgets/menu_button.h"
#include "game/shell/widgets/price_button.h"
#include "game/shell/widgets/timed_object.h"

void AddShellComponents(ComponentRegistry& registry) {
    registry.Add<AlarmObject>("AlarmObject");
    registry.Add<BGMInfo>("BGMInfo");
    registry.Add<BackKeyButton>("BackKeyButton");
    registry.Add<ButtonScale>("ButtonScale");
    registry.Add<ButtonSound>("ButtonSound");
    registry.Add<CommonCanvasGroup>("CommonCanvasGroup");
    registry.Add<ConfirmSpendCanvas>("ConfirmSpendCanvas");
    registry.Add<CurrencySmallInfo>("CurrencySmallInfo");
    registry.Add<CurrencySmallInfoCanvas>("CurrencySmallInfoCanvas");
    registry.Add<DelayedLoadingCanvas>("DelayedLoadingCanvas");
    registry.Add<DestroyObject>("DestroyObject");
    registry.Add<DisableObject>("DisableObject");
    registry.Add<EffectSoundController>("EffectSoundController");
    registry.Add<FadeCanvas>("FadeCanvas");
    registry.Add<FullscreenYesNoCanvas>("FullscreenYesNoCanvas");
    registry.Add<HomeButton>("HomeButton");
    registry.Add<LoadingCanvas>("LoadingCanvas");
    registry.Add<LobbyDownloadCanvas>("LobbyDownloadCanvas");
    registry.Add<LobbyOnly>("LobbyOnly");
    registry.Add<LocalizedText>("LocalizedText");
    registry.Add<MainSceneBuilder>("MainSceneBuilder");
    registry.Add<MaintenanceCanvas>("MaintenanceCanvas");
    registry.Add<MenuButton>("MenuButton");
    registry.Add<PriceButton>("PriceButton");
    registry.Add<OkCanvas>("OkCanvas");
    registry.Add<SFXContainer>("SFXContainer");
    registry.Add<SelectLanguageButton>("SelectLanguageButton");
    registry.Add<SelectLanguageCanvas>("SelectLanguageCanvas");
    registry.Add<SettingCanvas>("SettingCanvas");
    registry.Add<TableDataManager>("TableDataManager");
    registry.Add<TermsCanvas>("TermsCanvas");
    registry.Add<TermsConfirmCanvas>("TermsConfirmCanvas");
    registry.Add<TitleCanvas>("TitleCanvas");
    registry.Add<ToastCanvas>("ToastCanvas");
    registry.Add<TooltipCanvas>("TooltipCanvas");
    registry.Add<TutorialLinkAccountCanvas>("TutorialLinkAccountCanvas");
    registry.Add<UnlocalizedText>("UnlocalizedText");
    registry.Add<YesNoCanvas>("YesNoCanvas");
}
