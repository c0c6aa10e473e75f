#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/ref.h"

/// A click on the button beside it clicks those of all other screens as well, so that each closes in its own way.
class HomeButton final : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnClick();

    static std::vector<Ref<HomeButton>> s_homeButtonList;  // in the order in which they were shown
};
