/*
 * Gives an icon its level pack and shows the icon at once; the sprite follows through a callback.
 */
#include "game/hero/character_info_pack_icon.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"

void CharacterInfoPackIcon::Describe(Fields& fields) {
    fields.Add<&CharacterInfoPackIcon::iconImage>();
}

void CharacterInfoPackIcon::Initialize(const LevelPackTableData& row, int level) {
    // Must be set before the sprite is requested, since the callback compares against it.
    _row = &row;
    _level = level;
    const auto show = Bind([this, &row](const Asset<Sprite>& sprite) {
        if (_row == &row) iconImage->sprite = sprite;  // it may show another one by now
    });
    AddressableAssetLoadManager::GetAddressableSprite(row.iconAddress, show);
    object().SetActive(true);
}
