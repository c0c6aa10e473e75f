#pragma once
#include <vector>

#include "engine/core/component.h"

/// The device's back key presses the button on the same object, if no other such button was shown later.
class BackKeyButton final : public Component {
public:
    void OnEnabled() override { s_backKeyButtonList.push_back(this); }
    void OnUpdate() override;
    void OnDisabled() override { std::erase(s_backKeyButtonList, this); }

private:
    inline static std::vector<BackKeyButton*> s_backKeyButtonList;  // in the order in which they were shown
};
