#include "engine/audio/sound_clip.h"

#include "engine/audio/sound_device.h"
#include "engine/audio/sound_score.h"
#include "engine/content/catalog.h"

void FieldType<SoundClip>::Read(SoundClip& field, const Json& value, FieldReader& reader) {
    FieldType<SoundRecipe>::Read(field.recipe, value, reader);
    std::vector<std::string> errors;
    ReadScore(field.recipe, errors);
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
                                      SoundDevice::Prepare(clip);
                                      asset = std::move(clip);
                                  }};
    return s_type;
}
