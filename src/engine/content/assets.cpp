/*
 * Turns an address into one shared object, found through the catalog and kept in a map by file and
 * type. Reading a file may ask for others, so Get can run again inside type.read, and a stack of
 * slots records which file uses which. UnloadUnused follows these records later to tell what is
 * still needed. AssetReader puts file and field into error lines and finds objects inside
 * templates.
 */
#include "engine/content/assets.h"

#include <map>

#include "data/file.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/log.h"

namespace {

struct Slot {
    std::shared_ptr<const void> asset;
    // Plain pointers hold, because a std::map does not move its elements and none is erased here.
    std::vector<Slot*> uses;  // the templates that its references point to
    bool reading = false;
    bool marked = false;
};

// By file as it lies on the disk, so that a newer version is another one, and by what it was read as: a name at the
// wrong place must not pass for something else. Never destroyed: statics may still use it.
auto& s_slots = *new std::map<std::pair<std::string, const AssetType*>, Slot>;
std::vector<Slot*> s_reading;
// Counts a file again when it is read again after unloading; one that does not parse adds nothing.
std::int64_t s_bytesRead = 0;

// Marks all that can be reached from the slot; stopping at one already marked ends circles.
void Mark(Slot& slot) {
    if (std::exchange(slot.marked, true)) return;
    for (Slot* used : slot.uses) Mark(*used);
}

}  // namespace

std::shared_ptr<const void> Assets::Get(const AssetType& type, const std::string& address, std::string& error) {
    const std::string wanted = type.folder ? fmt::format("{}/{}.json", type.folder, address) : "";
    const Catalog& catalog = Content::catalog();
    const ContentEntry* entry = type.folder ? catalog.FindFile(wanted) : catalog.FindTemplate(address);
    if (!entry) {
        error = type.folder ? fmt::format("there is no file content/{}", wanted)
                            : fmt::format("there is no template with the address \"{}\"", address);
        return nullptr;
    }
    const std::filesystem::path file = Content::ReadablePathOf(*entry);
    Slot& slot = s_slots[{file.string(), &type}];
    // Noted before the early return below, so that a use of something already loaded counts too.
    if (!s_reading.empty()) s_reading.back()->uses.push_back(&slot);
    // Comes before the check for circles: a type.read that sets its asset early lets files refer
    // back to it while it is still being read.
    if (slot.asset) return slot.asset;
    if (slot.reading) {
        error = fmt::format("content/{} includes itself in a circle", entry->file);
        return nullptr;
    }

    std::string text, problem;
    Json json;
    if (!ReadFile(file, text)) {
        error = fmt::format("content/{} cannot be read", entry->file);
    } else if (!Json::Parse(text, json, &problem)) {
        error = fmt::format("content/{}: {}", entry->file, problem);
    } else {
        s_bytesRead += std::int64_t(text.size());
        slot.reading = true;
        s_reading.push_back(&slot);
        try {
            type.read(json, *entry, slot.asset);
        } catch (const std::exception& exception) {
            slot.asset = nullptr;
            error = fmt::format("content/{}: {}", entry->file, exception.what());
        }
        s_reading.pop_back();
        slot.reading = false;
    }
    return slot.asset;
}

// Repeats until a round frees nothing. If only A holds B, the first round finds B with a count of
// 2 (map and A) and frees A; in the second B is down to 1 and goes.
void Assets::UnloadUnused() {
    for (bool changed = true; changed;) {
        changed = false;
        for (auto& [file, slot] : s_slots) slot.marked = false;
        // The map itself holds one reference, so a count above 1 means a user elsewhere. Marking
        // then keeps what is reached by plain pointers, such as those from Resolve, which no count
        // shows.
        for (auto& [file, slot] : s_slots)
            if (slot.asset.use_count() > 1) Mark(slot);
        for (auto& [file, slot] : s_slots)
            if (slot.asset && !slot.marked) {
                slot.asset = nullptr;
                slot.uses.clear();
                changed = true;  // what it held may be free now
            }
    }
}

std::int64_t Assets::bytesRead() {
    return s_bytesRead;
}

AssetReader::AssetReader(const ContentEntry& entry) : _file("content/" + entry.file) {}

void AssetReader::Error(const std::string& message) {
    std::string line = _file;
    const std::string place = Place();
    if (!place.empty()) line += ": " + place;
    if (!path().empty()) line += (place.empty() ? ": " : ".") + path();
    Log::Error("{}: {}", line, message);
}

Object* AssetReader::Resolve(const std::string& path, bool (*isWanted)(Component&)) {
    if (!path.starts_with('@')) {
        Error("only templates have objects; here an address such as \"@Name\" is needed");
        return nullptr;
    }
    std::string error;
    const Ref<SceneObject> root = detail::RootOf(Assets::Get(AssetTypeOf<SceneObject>(), path.substr(1), error));
    if (!root) {
        Error(error);
        return nullptr;
    }
    if (!isWanted) return root.Get();
    std::vector<Component*> components;
    root->GetAllInChildren(components);
    for (Component* component : components)
        if (isWanted(*component)) return component;
    Error(fmt::format("\"{}\" has no component of the type that belongs here", path));
    return nullptr;
}

void AssetReader::Bind(const Json&, EventBindings&) {
    Error("only templates can bind events");
}
