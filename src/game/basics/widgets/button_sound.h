#pragma once
#include <string>

#include "engine/core/component.h"

class Fields;

/// The sound of the button or toggle on the same object.
class ButtonSound final : public Component {
public:
    static void Describe(Fields& fields);

    std::string SFXName = "Click";

    void OnCreated() override;
};
