#pragma once
#include "engine/content/assets.h"
#include "engine/content/content_work.h"
#include "engine/core/scene_object.h"

namespace detail {
ContentWork BeginLoad(const AssetType& type, const std::string& address);
Ref<SceneObject> RootOf(const std::shared_ptr<const void>& asset);
std::shared_ptr<const void> LoadNow(const AssetType& type, const std::string& address);

template <class T>
auto ResultOf(const std::shared_ptr<const void>& asset) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return RootOf(asset);
    else
        return std::static_pointer_cast<const T>(asset);
}
}  // namespace detail

/// Loads what has that address: a template to instantiate, or with `Load<Clip>` another kind of asset.
///
///     auto load = Load("OkCanvas");
///     co_await load;
///     if (load.Failed()) co_return;  // after undoing a spinner, a fade, a lock
///     Instantiate(load.result());
///
/// What it has loaded stays at least until the last copy of this is gone or released.
template <class T = SceneObject>
class Load final : public ContentWork {
public:
    Load() = default;
    explicit Load(const std::string& address) : ContentWork(detail::BeginLoad(AssetTypeOf<T>(), address)) {}

    /// None before it has succeeded and after its release.
    auto result() const { return detail::ResultOf<T>(Succeeded() ? _state->asset : nullptr); }
};

/// For the few things that must be there before anything can be waited for, such as the loading screen. A template
/// that is loaded this way stays. None after an error line when it cannot be read.
template <class T = SceneObject>
auto LoadNow(const std::string& address) {
    return detail::ResultOf<T>(detail::LoadNow(AssetTypeOf<T>(), address));
}
