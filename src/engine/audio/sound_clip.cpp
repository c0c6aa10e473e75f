/*
 * Turns JSON into sound clips: reads the recipe, checks its times, reads the score and hands the
 * finished clip to the sound device. Errors are gathered in one list and reported together at the
 * end.
 */
#include "engine/audio/sound_clip.h"

#include "engine/audio/sound_device.h"
#include "engine/audio/sound_score.h"
#include "engine/content/catalog.h"
#include "engine/core/log.h"

namespace {

/// What would begin before the sound does, or fill the memory.
void CheckTimes(const SoundRecipe& recipe, std::vector<std::string>& errors) {
    const auto check = [&](const std::string& where, std::initializer_list<float> values, float least, float most) {
        // The negated test also refuses NaN, which fails both comparisons. The first bad value
        // ends the check, so each group gives at most one error.
        for (const float value : values)
            if (!(value >= least && value <= most))
                return errors.push_back(fmt::format("{} lies between {} and {}", where, least, most));
    };
    const auto checkLayers = [&](const std::string& where, const std::vector<SoundLayer>& layers) {
        for (const SoundLayer& layer : layers)
            check(where, {layer.at, layer.attack, layer.hold, layer.decay, layer.release}, 0, 60);
    };
    checkLayers("each time of a layer", recipe.layers);
    check("tempo", {recipe.tempo}, 10, 1000);
    for (const auto& [name, part] : recipe.parts) check("parts." + name + ".beats", {part.beats}, 0, 1000);
    for (const auto& [name, voice] : recipe.voices) {
        // The lower bound above 0 rules out a step that would never get on.
        check("voices." + name + ".step", {voice.step}, 0.01f, 1000);
        if (voice.instrument) checkLayers("voices." + name + ": each time of its layers", voice.instrument->layers);
    }
    // The length is worked out from the recipe, so it is asked for only when the single values are
    // in range.
    if (errors.empty()) check("the length of the whole", {recipe.Length()}, 0, 600);
}

}  // namespace

void FieldType<SoundClip>::Read(SoundClip& field, const Json& value, FieldReader& reader) {
    FieldType<SoundRecipe>::Read(field.recipe, value, reader);
    std::vector<std::string> errors;
    CheckTimes(field.recipe, errors);
    // The score is read only with times that passed. Otherwise the recipe is emptied, so that no
    // part of a refused one is used.
    if (errors.empty())
        ReadScore(field.recipe, errors);
    else
        field.recipe = {};
    for (const std::string& error : errors) reader.Error(error);
}

template <>
const AssetType& AssetTypeOf<SoundClip>() {
    static const AssetType s_type{SoundClip::kFolder,
                                  [](const Json& json, const ContentEntry& entry, std::shared_ptr<const void>& asset) {
                                      auto clip = std::make_shared<SoundClip>();
                                      clip->name = entry.address;
                                      AssetReader reader(entry);
                                      FieldType<SoundClip>::Read(*clip, json, reader);
                                      // Needs the complete recipe, and has to come before the move
                                      // below, which leaves `clip` empty.
                                      SoundDevice::Prepare(clip);
                                      asset = std::move(clip);
                                  }};
    return s_type;
}
