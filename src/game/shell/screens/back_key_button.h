#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/ref.h"

/// The device's back key presses the button on the same object, if no other such button was shown later.
class BackKeyButton final : public Component {
public:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    static std::vector<Ref<BackKeyButton>> s_backKeyButtonList;  // in the order in which they were shown
};
