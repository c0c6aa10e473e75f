#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/instance_pool.h"

class AlarmObject;

/// Opens screens by address, and has pools for the small things that others place in the world or on a screen.
///
/// A screen is loaded and made once in a scene; from then on it is only switched on and off. What comes from a pool is
/// given back by switching it off.
class UIInstanceManager final : public SceneService<UIInstanceManager> {
public:
    /// The address is the name of the screen's class. The callback runs once it is shown: inside the call when it has
    /// been there before, and never when it cannot be loaded. The spinner covers everything until then.
    void ShowCanvasAsync(const std::string& canvasAddress, Action callback = {}, bool showDelayedLoadingCanvas = true);
    /// A quick hand has opened something just before the player is taken elsewhere. What is still being loaded does not
    /// come any more.
    void CloseAllScreens();

    /// On one canvas below all screens.
    Ref<SceneObject> GetCachedGauge(const Ref<SceneObject>& prefab) { return GetCachedObject(prefab, GaugeRoot()); }
    /// Not as long as nobody sees where they are measured from.
    void ShowGauges(bool show);
    Ref<SceneObject> GetCachedObject(const Ref<SceneObject>& prefab, const Ref<SceneObject>& parent);
    Ref<AlarmObject> GetCachedAlarmObject(const Ref<SceneObject>& parent);
    Ref<AlarmObject> GetCachedTutorialPlusAlarmObject(const Ref<SceneObject>& parent);

    void OnUpdate() override;

private:
    /// A screen that is still being loaded.
    struct LoadCanvasAsync {
        std::string canvasAddress;
        AsyncOperationGameObjectResult handleCanvasPrefab;
        Action callback;
    };
    void ShowLoaded(const LoadCanvasAsync& loaded);
    SceneObject* GaugeRoot();

    std::vector<LoadCanvasAsync> _listAsyncOperationResult;
    bool _spinnerShown = false;
    std::unordered_map<std::string, Ref<SceneObject>> _dicCanvasPool;

    InstancePool _instancePool;
    Ref<SceneObject> _gaugeRoot;
};
