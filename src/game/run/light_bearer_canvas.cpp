/*
 * Offers a choice between two heroes and hands the outcome to a callback. Ask opens the canvas and
 * passes the callback to Show, which writes the promise and gives both candidates to the choices;
 * the pick goes on to Send, which has the main character changed where needed before the callback
 * runs. When nobody is sent, the canvas closes and the callback gets false for both flags.
 */
#include "game/run/light_bearer_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/open_water.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/hero_choices.h"
#include "game/run/gate_pillar.h"
#include "game/run/sea_wish.h"

void LightBearerCanvas::Describe(Fields& fields) {
    using L = LightBearerCanvas;
    fields.Add<&L::choices, &L::promiseText, &L::OnClickBack>();
}

void LightBearerCanvas::Ask(const Answer& answer) {
    UIInstanceManager::instance().ShowCanvasAsync("LightBearerCanvas", [=] { instance().Show(answer); });
}

void LightBearerCanvas::Show(const Answer& answer) {
    const CharacterData* hero = SeaWish::WhoIsSent();
    if (!hero) {
        object().SetActive(false);
        return answer(false, false);
    }
    SetLocalizedText(promiseText, GetString("GameUI_LightFor", CharacterData::GetLowNameByActorId(hero->actorId),
                                            OpenWater::LampOfLights()));
    choices->Ask({.stays = PlayerData::instance().mainCharacterId,
                  .leads = hero->actorId,
                  .isLeadAdvised = true,
                  .findWay = [](const std::string&) { return HeroChoices::Way{GatePillar::TellWhereTo()}; },
                  .answer = Bind([=, this](const std::string& actorId, bool buysLevels) {
                      // Compared before Send, because afterwards the chosen one may already be the
                      // main character and the difference would be gone.
                      const bool changes = actorId != PlayerData::instance().mainCharacterId;
                      Send(actorId, [=] { answer(changes, buysLevels); });
                  })});
}

void LightBearerCanvas::Send(const std::string& actorId, const Action& then) {
    object().SetActive(false);
    if (actorId != PlayerData::instance().mainCharacterId)
        return PlayFabApiManager::instance().RequestSelectMainCharacter(actorId, then);
    // Only a pick of the present main character comes this far: there is nothing to request, so
    // the answer follows at once.
    SeaWish::LetLightWait();
    then();
}

/// He stays where he is, and is asked again.
void LightBearerCanvas::OnClickBack() {
    // The answer isn't called here, so the caller hears nothing of it.
    object().SetActive(false);
}
