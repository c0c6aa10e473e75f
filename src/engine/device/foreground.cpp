/*
 * Spreads a change of foreground in a fixed order: the sound is paused or goes on, then the
 * listeners whose owner still lives are called. Settings are saved last when the game is left, so
 * what a listener has just set is saved too.
 */
#include "engine/device/foreground.h"

#include <vector>

#include "engine/audio/sound_device.h"
#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/core/settings.h"

namespace {

struct Listener {
    Ref<Component> owner;
    std::function<void(bool)> call;
};
std::vector<Listener> s_listeners;

}  // namespace

void Foreground::Listen(Component& owner, std::function<void(bool)> listener) {
    // Set merely skips listeners without an owner; they are removed here.
    std::erase_if(s_listeners, [](const Listener& one) { return !one.owner; });
    s_listeners.push_back({owner, std::move(listener)});
}

void Foreground::Set(bool isThere) {
    if (isThere == s_isThere) return;
    s_isThere = isThere;
    SoundDevice::SetPaused(!isThere);
    const std::vector<Listener> listeners = s_listeners;  // one of them may add more
    for (const Listener& listener : listeners)
        if (listener.owner) RunGuarded("change of foreground", [&] { listener.call(isThere); });
    if (!isThere) Settings::Save();
}
