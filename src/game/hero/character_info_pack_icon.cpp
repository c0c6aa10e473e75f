#include "game/hero/character_info_pack_icon.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr Color kColoredTitle{1, 0.627f, 0.25f};

}  // namespace

void CharacterInfoPackIcon::Describe(Fields& fields) {
    fields.Add<&CharacterInfoPackIcon::iconImage, &CharacterInfoPackIcon::exclusiveText>();
}

void CharacterInfoPackIcon::Initialize(const LevelPackTableData& row, int level) {
    _row = &row;
    const auto show = Bind([this, &row](const Asset<Sprite>& sprite) {
        if (_row == &row) iconImage->sprite = sprite;  // it may show another one by now
    });
    AddressableAssetLoadManager::GetAddressableSprite(row.iconAddress, show);
    SetLocalizedText(exclusiveText, GetString("GameUI_Lv", level));
    exclusiveText->color = row.colored ? kColoredTitle : Color();
    object().SetActive(true);
}
