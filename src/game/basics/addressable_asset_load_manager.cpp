/*
 * Keeps one load for each address, in one table for templates and one for sprites. The first
 * request starts the load and stores it; later ones get a copy of the same entry, whether it is
 * under way, done or failed. Both tables last until ReleaseAll lets go of their loads and empties
 * them.
 */
#include "game/basics/addressable_asset_load_manager.h"

#include <unordered_map>

#include "engine/ui/draw/sprite.h"

namespace {

template <class T>
using Entries = std::unordered_map<std::string, AsyncOperationResult<T>>;

// Never destroyed: what it holds may refer to things that are gone when the program ends.
auto& s_prefabs = *new Entries<SceneObject>;
auto& s_sprites = *new Entries<Sprite>;

template <class T, class Callback>
AsyncOperationResult<T> Get(Entries<T>& entries, const std::string& address, Callback callback) {
    const auto [found, isNew] = entries.try_emplace(address);
    // A copy, so that a callback may ask for further addresses: a table that grows would leave the
    // iterator behind.
    AsyncOperationResult<T> entry = found->second;
    if (isNew) entry = found->second = {Load<T>(address)};
    if (!callback) return entry;
    if (entry.handle.Succeeded())
        callback(entry.Result());
    else
        entry.handle.Then([entry, callback] {
            // After a failure the callback is dropped. The entry stays, so asking again does not
            // load again before ReleaseAll.
            if (!entry.Failed()) callback(entry.Result());
        });
    return entry;
}

template <class T>
void Release(Entries<T>& entries) {
    for (auto& [address, entry] : entries) entry.handle.Release();
    entries.clear();
}

}  // namespace

AsyncOperationGameObjectResult AddressableAssetLoadManager::GetAddressableGameObject(const std::string& address,
                                                                                     GameObjectCallback callback) {
    return Get(s_prefabs, address, std::move(callback));
}

AsyncOperationSpriteResult AddressableAssetLoadManager::GetAddressableSprite(const std::string& address,
                                                                             SpriteCallback callback) {
    return Get(s_sprites, address, std::move(callback));
}

void AddressableAssetLoadManager::ReleaseAll() {
    Release(s_prefabs);
    Release(s_sprites);
}
