#pragma once
#include <memory>
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class FrameDrawer;

/// For developers: the key C keeps the picture that is on the screen. Nothing happens in what players get.
class SaveScreenshot final : public Component {
public:
    static void Describe(Fields& fields);

    std::string screenFilePrefix = "screenshot_";

    SaveScreenshot();
    ~SaveScreenshot() override;

    void OnUpdate() override;

private:
    std::unique_ptr<FrameDrawer> _camera;  // there for the frame that it keeps
};
