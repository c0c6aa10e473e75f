#pragma once
#include <vector>

#include "engine/core/component.h"

/// On things of the lobby that are gone once a run begins.
class LobbyOnly final : public Component {
public:
    static void HideAll();

    void OnEnabled() override { s_shown.push_back(this); }
    void OnDisabled() override { std::erase(s_shown, this); }

private:
    inline static std::vector<LobbyOnly*> s_shown;
};
