/*
 * Takes over the sound sources of its object, and at each enabling sets their volume and pitch
 * anew from the values they had at creation. The player's volume, a check for the same clip
 * shortly before and a random pitch go into this. With a start delay the sources are disabled and
 * come on later through a routine.
 */
#include "game/basics/sound/effect_sound_controller.h"

#include "engine/audio/sound_source.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/basics/option_manager.h"
#include "game/basics/sound/sound_manager.h"

void EffectSoundController::Describe(Fields& fields) {
    using E = EffectSoundController;
    fields.Add<&E::multipleComponent, &E::checkDuplicate, &E::pitchRandomMultiplier, &E::startDelay>();
}

void EffectSoundController::OnCreated() {
    for (Component* component : object().components()) {
        auto* source = dynamic_cast<SoundSource*>(component);
        if (!source) continue;
        source->group = SoundManager::kUiGroup;
        // Without a place in the world, the sound does not depend on distance.
        source->spatialBlend = 0;
        // Volume and pitch are kept as they were made, before AdjustVolume writes to the source.
        _sources.push_back({source, source->volume, source->pitch});
        if (!multipleComponent) break;
    }
}

void EffectSoundController::OnEnabled() {
    AdjustVolume();
    if (startDelay <= 0) return;
    // Off until PlayLater has waited; the volume and pitch set just before remain.
    SetSourcesEnabled(false);
    Run(PlayLater(this));
}

Routine EffectSoundController::PlayLater(Ref<EffectSoundController> self) {
    co_await Seconds(self->startDelay);
    self->SetSourcesEnabled(true);
}

void EffectSoundController::SetSourcesEnabled(bool enabled) {
    for (const Source& source : _sources) source.source->SetEnabled(enabled);
}

void EffectSoundController::AdjustVolume() {
    SoundManager& manager = SoundManager::instance();
    // The first source stands for the whole object when duplicates are looked for.
    const Asset<SoundClip> clip = _sources.empty() ? nullptr : _sources.front().source->clip;
    float factor = OptionManager::instance().systemVolume();
    if (checkDuplicate && clip) {
        // A muted one is not registered, so the waiting time counts from the one that was
        // registered before and does not grow with repetitions.
        if (manager.CheckSameFrameSound(clip->name))
            factor = 0;
        else
            manager.RegisterCharacterSound(clip->name);
    }
    float pitch = 1;
    if (const float range = pitchRandomMultiplier; range != 1) {
        static Random s_dice(3);  // what is heard draws no lots of the fight
        // With a range of 1.25 the pitch lies between 0.8 and 1 or between 1 and 1.25, with equal
        // chances for lower and higher.
        pitch = s_dice.Chance(0.5f) ? s_dice.Range(1 / range, 1) : s_dice.Range(1, range);
    }
    for (const Source& source : _sources) {
        // Worked out from the stored values, or the factors would pile up each time the effect is
        // enabled again.
        source.source->volume = factor * source.volume;
        source.source->pitch = pitch * source.pitch;
    }
}
