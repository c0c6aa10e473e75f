#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/ref.h"
#include "engine/core/routine.h"

class Fields;
class SoundSource;

/// For effects that bring their own sounds: as loud as the player has set, a little different each time, and silent
/// where the same has only just been heard.
class EffectSoundController final : public Component {
public:
    static void Describe(Fields& fields);

    bool multipleComponent = false;  ///< all sources of the object instead of the first
    bool checkDuplicate = false;
    float pitchRandomMultiplier = 1;
    float startDelay = 0;

    void OnCreated() override;
    void OnEnabled() override;

private:
    struct Source {
        Ref<SoundSource> source;
        float volume, pitch;  // of the template
    };
    void AdjustVolume();
    void SetSourcesEnabled(bool enabled);
    static Routine PlayLater(Ref<EffectSoundController> self);

    std::vector<Source> _sources;
};
