/*
 * Plays the named sound effect when the toggle on the same object turns on or, where there is no
 * toggle, when the button is clicked.
 */
#include "game/basics/widgets/button_sound.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/toggle.h"
#include "game/basics/sound/sound_manager.h"

void ButtonSound::Describe(Fields& fields) {
    fields.Add<&ButtonSound::SFXName>();
}

void ButtonSound::OnCreated() {
    // SFXName is read at each play, so a later change counts.
    const auto play = Bind([this] { SoundManager::instance().PlaySFX(SFXName); });
    if (auto* toggle = Get<Toggle>())
        toggle->turnedOn.Add(play);
    else
        Need<Button>().click.Add(play);
}
