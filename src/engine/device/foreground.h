#pragma once
#include <functional>

class Component;

/// Whether the player has the game before him. The program tells it when its window is hidden or comes back.
class Foreground {
public:
    /// Leaving it saves the settings and silences the loudspeakers: the system may end a hidden program at any time.
    static void Set(bool isThere);
    static bool Get() { return s_isThere; }

    /// Calls back on each change, until the component is gone.
    static void Listen(Component& owner, std::function<void(bool isThere)> listener);

private:
    inline static bool s_isThere = true;
};
