#pragma once
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// The screens that lie over one another: opening one hides the one below, closing it shows that again.
///
/// Screens take part by themselves, so that opening and closing is only switching on and off:
///
///     void OnEnabled() override {
///         if (StackCanvas::Push(object())) return;  // only seen again
///         …opening steps…
///     }
///     void OnDisabled() override {
///         if (StackCanvas::Pop(object())) return;  // only covered
///         …closing steps…
///     }
///
/// A covered screen is off already when everything is closed by `Home`; its closing steps go in as
/// `optionalPopAction` too.
class StackCanvas final : public SceneService<StackCanvas> {
public:
    /// With `forceShow` it stays visible below others; it is told when they cover it (`optionalPopAction`) and when
    /// they are gone (`optionalPushAction`).
    static bool Push(const Ref<SceneObject>& canvasObject, bool forceShow = false, Action optionalPushAction = {},
                     Action optionalPopAction = {});
    static bool Pop(const Ref<SceneObject>& canvasObject);
    /// Closes all.
    static void Home();

    /// With `exceptFirst`: open, but covered.
    static bool IsInStack(const Ref<SceneObject>& canvasObject, bool exceptFirst = false);
    static bool IsStacked();
    static bool IsProcessHome();

private:
    struct CanvasStackInfo {
        Ref<SceneObject> canvasObject;
        bool forceShow = false;
        Action optionalPushAction;
        Action optionalPopAction;
    };

    static bool PopCovered(const Ref<SceneObject>& canvasObject);

    std::vector<CanvasStackInfo> _stackCanvas;  // the last one is on top
    bool _processHome = false;
};
