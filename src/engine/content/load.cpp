#include "engine/content/load.h"

#include <unordered_set>

#include "engine/content/content.h"
#include "engine/core/instances.h"
#include "engine/core/log.h"

ContentWork detail::BeginLoad(const AssetType& type, const std::string& address) {
    // What is not in the cache yet is downloaded first.
    return ContentWork([&type, address, download = Content::Download({address})](ContentWork::State& state) {
        if (!download.IsDone()) return false;
        state.error = download.error();
        if (state.error.empty()) state.asset = Assets::Get(type, address, state.error);
        if (!state.error.empty()) Log::Error("{}", state.error);
        return true;
    });
}

std::shared_ptr<const void> detail::LoadNow(const AssetType& type, const std::string& address) {
    std::string error;
    auto asset = Assets::Get(type, address, error);
    if (!asset) Log::Error("{}", error);
    static auto& s_kept = *new std::unordered_set<std::shared_ptr<const void>>;
    if (asset && !type.folder) s_kept.insert(asset);
    return asset;
}

Component* detail::MakeInstance(const ComponentType& type) {
    if (Scene::ending()) return nullptr;
    const std::string name(type.name);
    if (Content::HasTemplates(name)) {
        const Ref<SceneObject> copy = Instantiate(::LoadNow(name));
        return copy ? copy->GetInChildren(type) : nullptr;
    }
    const Ref<SceneObject> object = SceneObject::Create(name);
    return object ? object->Add(type) : nullptr;
}
