#include "engine/core/object.h"

#include <vector>

namespace {

// Slot 0 is never given out: it is what an empty Ref looks at.
std::vector<ObjectSlot>& Slots() {
    static auto* s_slots = new std::vector<ObjectSlot>(1);  // outlives every static that holds a Ref
    return *s_slots;
}

std::vector<std::uint32_t>& FreeSlots() {
    static auto* s_free = new std::vector<std::uint32_t>;
    return *s_free;
}

int s_lastInstanceId = 0;

}  // namespace

void ThrowMissing() {
    throw Missing("used what is gone or was never set");
}

void ThrowMissing(std::string_view className) {
    throw Missing("there is no " + std::string(className) + " here");
}

ObjectSlot* g_objectSlots = Slots().data();

Object::Object() : _instanceId(++s_lastInstanceId) {
    auto& free = FreeSlots();
    if (free.empty()) {
        _slot = std::uint32_t(Slots().size());
        Slots().emplace_back();
        g_objectSlots = Slots().data();
    } else {
        _slot = free.back();
        free.pop_back();
    }
    // A Ref taken while the former object was already going must not find this one.
    ++g_objectSlots[_slot].generation;
    g_objectSlots[_slot].object = this;
}

void Object::Forget() {
    ObjectSlot& slot = g_objectSlots[_slot];
    if (slot.object != this) return;
    slot.object = nullptr;
    ++slot.generation;
}

Object::~Object() {
    Forget();
    FreeSlots().push_back(_slot);
}
