/*
 * Loads a callout for an object and keeps track of whether it is wanted. Show raises _spawned
 * before the load starts, Hide lowers it, and the arriving prefab is placed only if the flag still
 * stands. IsAway gives the owner the sign to hide it.
 */
#include "game/battle/field/indicator_owner.h"

#include "engine/core/scene_object.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/object_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"

bool IndicatorOwner::IsVisitor(const Collider& other) {
    const AffectorProcessor* affectors = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(&other);
    // Colliders that belong to no actor are not visitors.
    return affectors && affectors->actor && affectors->actor->team->teamId() != Team::DefaultMonster;
}

void IndicatorOwner::Show(Component& owner, const std::string& address, Shown shown) {
    _spawned = true;
    const Ref<Component> ref = owner;
    auto load = AddressableAssetLoadManager::GetAddressableGameObject(
        address, [this, ref, shown = std::move(shown)](const Ref<SceneObject>& prefab) {
            // While it loaded, the owner may have gone or been switched off, or Hide may have been
            // called. The owner is tested first because this object must live as long as he does:
            // its members are touched right after.
            if (!ref || !_spawned || IsShown() || !ref->object().activeInHierarchy()) return;
            _callout = ObjectIndicatorCanvas::Place(prefab, ref->object());
            if (shown) shown(*_callout);
        });
    load.handle.Then([this, ref, load] {
        if (ref && load.Failed()) _spawned = false;  // at the next visit it is tried again
    });
}

void IndicatorOwner::Hide() {
    if (_callout) _callout->object().SetActive(false);
    _spawned = false;
}

void IndicatorOwner::SetVisible(bool visible) {
    // Does nothing after Hide, so a callout that was sent away cannot come back through here.
    if (_callout && _spawned) _callout->object().SetActive(visible);
}

void IndicatorOwner::Forget() {
    Hide();
    _callout = nullptr;
}

bool IndicatorOwner::IsShown() const {
    return _callout && _callout->object().activeInHierarchy();
}

bool IndicatorOwner::IsPlayerBeyond(const Vec3& position, float distance) {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    // Compares squares, which spares a root; without a player nobody is beyond.
    return player && SquaredLength(Flat(player->transform().position() - position)) > distance * distance;
}

bool IndicatorOwner::IsAway(const Vec3& position, float distance) const {
    return _spawned && IsShown() && IsPlayerBeyond(position, distance);
}
