#pragma once
#include <functional>
#include <string>

#include "engine/content/load.h"

struct Sprite;

/// What the asset cache knows of one address. Copies mean the same load. Waits end when it is over, well or not:
///
///     auto map = AddressableAssetLoadManager::GetAddressableGameObject(address);
///     co_await map;
///     if (map.Failed()) …
template <class T>
struct AsyncOperationResult {
    Load<T> handle;

    bool IsDone() const { return handle.IsDone(); }
    bool Failed() const { return handle.Failed(); }
    /// None before it is loaded, when that has failed, and after the cache was emptied.
    auto Result() const { return handle.result(); }
};
using AsyncOperationGameObjectResult = AsyncOperationResult<SceneObject>;
using AsyncOperationSpriteResult = AsyncOperationResult<Sprite>;

/// The cache through which templates and sprites are loaded by address: one load for each address, however many ask.
/// It is emptied when a scene ends.
class AddressableAssetLoadManager {
public:
    using GameObjectCallback = std::function<void(const Ref<SceneObject>& prefab)>;
    using SpriteCallback = std::function<void(const Asset<Sprite>& sprite)>;

    // The callback runs inside the call when the asset is there already, else in the frame in which it arrives, and
    // never when the load fails.
    static AsyncOperationGameObjectResult GetAddressableGameObject(const std::string& address,

                                                                   GameObjectCallback callback = {});
    static AsyncOperationSpriteResult GetAddressableSprite(const std::string& address, SpriteCallback callback = {});

    static void ReleaseAll();
};
