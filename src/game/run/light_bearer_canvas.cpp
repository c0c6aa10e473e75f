#include "game/run/light_bearer_canvas.h"

#include <utility>

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/open_water.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/hero_choice.h"
#include "game/run/sea_wish.h"

void LightBearerCanvas::Describe(Fields& fields) {
    using L = LightBearerCanvas;
    fields.Add<&L::stayChoice, &L::lightChoice, &L::promiseText, &L::OnClickStayButton, &L::OnClickLightButton>();
}

void LightBearerCanvas::Ask(Action stays, Action changes) {
    UIInstanceManager::instance().ShowCanvasAsync("LightBearerCanvas", [=] {
        instance()._stays = stays;
        instance()._changes = changes;
        instance().Show();
    });
}

void LightBearerCanvas::Show() {
    const CharacterData* hero = SeaWish::WhoIsSent();
    if (!hero) return OnClickStayButton();
    _whoIsSent = hero->actorId;
    SetLocalizedText(promiseText, GetString("GameUI_LightFor", CharacterData::GetLowNameByActorId(_whoIsSent),
                                            OpenWater::kLampOfLights));
    stayChoice->Show(PlayerData::instance().mainCharacterId, false, true);
    lightChoice->Show(_whoIsSent, true, true);
}

void LightBearerCanvas::OnClickStayButton() {
    SeaWish::LetLightWait();
    object().SetActive(false);
    if (_stays) std::exchange(_stays, {})();
}

void LightBearerCanvas::OnClickLightButton() {
    object().SetActive(false);
    PlayFabApiManager::instance().RequestSelectMainCharacter(_whoIsSent, std::exchange(_changes, {}));
}
