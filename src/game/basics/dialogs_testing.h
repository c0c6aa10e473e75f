/*
 * Lets a test see which common dialog is open and answer it through the dialog's own click
 * handlers.
 */
#pragma once
#include "game/basics/dialogs/ok_canvas.h"
#include "game/basics/dialogs/yes_no_canvas.h"

/// What a player sees of the common dialogs, and his answers.
struct Dialogs {
    template <class Dialog>
    static bool IsShown() {
        // Exists comes first, so that asking does not reach for a dialog that is not there.
        return Dialog::Exists() && Dialog::instance().object().activeInHierarchy();
    }
    static bool Ask() { return IsShown<YesNoCanvas>(); }
    static void Yes() { YesNoCanvas::instance().OnClickYesButton(); }
    static void No() { YesNoCanvas::instance().OnClickNoButton(); }

    static bool Tell() { return IsShown<OkCanvas>(); }
    static void Ok() { OkCanvas::instance().OnClickOkButton(); }
};
