#include "engine/core/scene_object.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"

// The wings that the player has chosen for the character.

namespace {

/// Null when none are to be seen. Hidden ones are only seen on the character's own screen.
const WingLookTableData* FindShownWing(const std::string& actorId) {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    if (!character || !character->HasWing()) return nullptr;
    const bool onItsScreen = StackCanvas::IsInStack(CurrentScene::instance().heroList) && !StackCanvas::IsProcessHome();
    if (character->wingHide && !onItsScreen) return nullptr;
    return TableDataManager::instance().FindWingLookTableData(character->wingLookId);
}

}  // namespace

void PlayerActor::RefreshWing() {
    const WingLookTableData* look = wingRootTransform ? FindShownWing(actorId) : nullptr;
    if (!look) return DisableWing();
    const auto show = [self = Ref<PlayerActor>(this), look](const Ref<SceneObject>& prefab) {
        if (!self || FindShownWing(self->actorId) != look) return;  // another one has been chosen meanwhile
        self->DisableWing();
        self->_wingObject = BattleInstanceManager::instance().GetCachedObject(prefab, self->wingRootTransform.Get());
    };
    AddressableAssetLoadManager::GetAddressableGameObject(look->prefabAddress, show);
}

void PlayerActor::RefreshWingHide() {
    const bool shown = FindShownWing(actorId);
    if (shown != bool(_wingObject)) RefreshWing();
}

void PlayerActor::DisableWing() {
    if (_wingObject) _wingObject->SetActive(false);
    _wingObject = nullptr;
}
