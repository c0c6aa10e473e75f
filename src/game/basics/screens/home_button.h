#pragma once
#include <vector>

#include "engine/core/component.h"

/// A click on the button beside it clicks those of all other screens as well, so that each closes in its own way.
class HomeButton final : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override { s_homeButtonList.push_back(this); }
    void OnDisabled() override { std::erase(s_homeButtonList, this); }

private:
    void OnClick();

    inline static std::vector<HomeButton*> s_homeButtonList;  // in the order in which they were shown
    inline static bool s_clickingAll = false;
};
