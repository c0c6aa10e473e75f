/*
 * Turns addresses into loaded assets, either as work that first waits for the download of what is
 * needed, or at once with `LoadNow`. `MakeInstance` goes the second way when a template is named
 * like the component type, and otherwise puts the component on a bare new object. Loads in the
 * same frame share one byte count, kept by `Turn`.
 */
#include "engine/content/load.h"

#include <unordered_set>

#include "engine/content/content.h"
#include "engine/core/game_time.h"
#include "engine/core/instances.h"
#include "engine/core/log.h"

namespace {

/// What loads have read in this frame.
class Turn {
public:
    static bool IsOver() {
        constexpr std::int64_t kMost = 4 << 10;
        // The first question in a new frame sets the count back to 0.
        if (std::exchange(s_frame, Time::frame()) != Time::frame()) s_bytes = 0;
        // Asked before reading, so a file of any size gets its turn: after one of 5,000 bytes the
        // next load waits, after one of 100 it goes on.
        return Content::loadsTakeTurns && s_bytes > kMost;
    }
    ~Turn() { s_bytes += Assets::bytesRead() - _before; }

private:
    inline static int s_frame = -1;
    inline static std::int64_t s_bytes = 0;
    std::int64_t _before = Assets::bytesRead();
};

}  // namespace

ContentWork detail::BeginLoad(const AssetType& type, const std::string& address) {
    // What is not in the cache yet is downloaded first.
    return ContentWork([&type, address, download = Content::Download({address})](ContentWork::State& state) {
        if (!download.IsDone() || Turn::IsOver()) return false;
        // Lives until the end of this step, so that its destructor adds what `Get` has read.
        const Turn turn;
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
