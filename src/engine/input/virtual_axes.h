#pragma once
#include <string>

/// Directions by name, written by what steers on the screen (a joystick) and read by what moves. The arrow keys and
/// WASD steer the axes "Horizontal" and "Vertical" while these are registered.
class VirtualAxes {
public:
    static void Register(const std::string& name);
    static void Remove(const std::string& name);
    /// Does nothing for a name that is not registered.
    static void Set(const std::string& name, float value);
    /// 0 for a name that is not registered.
    static float Get(const std::string& name);
};
