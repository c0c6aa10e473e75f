#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// A screen of the lobby with a way back and a way home. It takes part in the stack of screens, and its lists want a
/// finger to move further before a tap becomes a drag.
class LobbyScreen : public Component {
public:
    static void Describe(Fields& fields);

    virtual void OnClickBackButton();
    void OnClickHomeButton();

    /// Also each time when a screen above it has gone.
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // Only when it really opens or closes.
    virtual void OnOpened() {}
    virtual void OnClosed() {}
};
