/*
 * Keeps one number for each registered name and answers reads from it, falling back to the held
 * keys while that number is 0. Register has to come before Set, and after Remove the keys no
 * longer steer that axis either.
 */
#include "engine/input/virtual_axes.h"

#include <map>

#include "engine/input/input.h"
#include "engine/input/window_events.h"

namespace {

std::map<std::string, float, std::less<>> s_axes;

float FromKeys(const std::string& name) {
    if (WindowEvents::textInput()) return 0;  // the letters belong to a text
    const auto held = [](eKey arrow, eKey letter) {
        return Input::KeyHeld(arrow) || Input::KeyHeld(letter) ? 1.f : 0.f;
    };
    if (name == "Horizontal") return held(eKey::Right, eKey::D) - held(eKey::Left, eKey::A);
    if (name == "Vertical") return held(eKey::Up, eKey::W) - held(eKey::Down, eKey::S);
    return 0;
}

}  // namespace

void VirtualAxes::Register(const std::string& name) {
    s_axes[name] = 0;
}

void VirtualAxes::Remove(const std::string& name) {
    s_axes.erase(name);
}

void VirtualAxes::Set(const std::string& name, float value) {
    if (const auto axis = s_axes.find(name); axis != s_axes.end()) axis->second = value;
}

float VirtualAxes::Get(const std::string& name) {
    const auto axis = s_axes.find(name);
    if (axis == s_axes.end()) return 0;
    // A stored 0.2 wins over a held arrow. Left and Right held together cancel out: 1 - 1 = 0.
    return axis->second != 0 ? axis->second : FromKeys(name);
}
