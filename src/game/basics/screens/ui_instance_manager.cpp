/*
 * Opens screens by address and keeps their instances, so that a second request just switches the
 * object on. An unknown address goes into a list of loads, which OnUpdate polls; a finished one is
 * made, shown and its callback run. One spinner serves the whole list and goes when the list is
 * empty. Gauges and alarm objects come from a separate instance pool.
 */
#include "game/basics/screens/ui_instance_manager.h"

#include "engine/ui/canvas/canvas.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/common_canvas_group.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/screens/stack_canvas.h"

namespace {

constexpr int kBelowScreens = -10;

}  // namespace

void UIInstanceManager::ShowCanvasAsync(const std::string& canvasAddress, Action callback,
                                        bool showDelayedLoadingCanvas) {
    // The lookup adds an empty entry for a new address, which counts as not there and leads to a
    // load.
    if (const Ref<SceneObject> screen = _dicCanvasPool[canvasAddress]) {
        screen->SetActive(true);
        if (callback) callback();
        return;
    }
    // A second request during the load gets its own entry and callback; ShowLoaded still makes the
    // screen once.
    _listAsyncOperationResult.push_back(
        {canvasAddress, AddressableAssetLoadManager::GetAddressableGameObject(canvasAddress), std::move(callback)});
    if (showDelayedLoadingCanvas && !std::exchange(_spinnerShown, true)) DelayedLoadingCanvas::Show(true);
}

void UIInstanceManager::OnUpdate() {
    // A callback may ask for another screen: that one waits for its own turn.
    for (int i = int(_listAsyncOperationResult.size()) - 1; i >= 0; --i) {
        if (!_listAsyncOperationResult[std::size_t(i)].handleCanvasPrefab.IsDone()) continue;
        // Moved out before the callback runs, since that may add to the vector and so move its
        // elements.
        const LoadCanvasAsync loaded = std::move(_listAsyncOperationResult[std::size_t(i)]);
        // Erasing moves just the entries already visited, and a request added by the callback
        // lands at this index or above, where the loop does not come again in this update.
        _listAsyncOperationResult.erase(_listAsyncOperationResult.begin() + i);
        if (!loaded.handleCanvasPrefab.Failed()) RunGuarded(loaded.canvasAddress.c_str(), [&] { ShowLoaded(loaded); });
    }
    if (_listAsyncOperationResult.empty() && std::exchange(_spinnerShown, false)) DelayedLoadingCanvas::Show(false);
}

void UIInstanceManager::ShowLoaded(const LoadCanvasAsync& loaded) {
    // The reference stays valid even if the screen or its callback asks for further addresses, as
    // an unordered_map does not move its elements when it grows.
    Ref<SceneObject>& screen = _dicCanvasPool[loaded.canvasAddress];
    if (!screen) screen = Instantiate(loaded.handleCanvasPrefab.Result());
    screen->SetActive(true);
    if (loaded.callback) loaded.callback();
}

void UIInstanceManager::CloseAllScreens() {
    // Dropped without their callbacks. The spinner goes at the next OnUpdate, which finds the list
    // empty.
    _listAsyncOperationResult.clear();
    // Before the loop below: outside of Home, switching off the top screen would switch on the one
    // it covers. The loop then reaches those that are not in the stack.
    StackCanvas::Home();
    for (const auto& [address, screen] : _dicCanvasPool)
        if (screen) screen->SetActive(false);
}

Ref<SceneObject> UIInstanceManager::GetCachedObject(const Ref<SceneObject>& prefab, const Ref<SceneObject>& parent) {
    return _instancePool.Get(prefab, parent.Get());
}

Ref<AlarmObject> UIInstanceManager::GetCachedAlarmObject(const Ref<SceneObject>& parent) {
    return GetCachedObject(CommonCanvasGroup::instance().alarmObjectPrefab, parent)->Get<AlarmObject>();
}

Ref<AlarmObject> UIInstanceManager::GetCachedTutorialPlusAlarmObject(const Ref<SceneObject>& parent) {
    return GetCachedObject(CommonCanvasGroup::instance().tutorialPlusAlarmObjectPrefab, parent)->Get<AlarmObject>();
}

SceneObject* UIInstanceManager::GaugeRoot() {
    // Made at first use, and again if the old one is gone.
    if (!_gaugeRoot) {
        _gaugeRoot = SceneObject::Create("MonsterHPGaugeRootCanvas");
        _gaugeRoot->Add<Canvas>()->SetSortOrder(kBelowScreens);
    }
    return _gaugeRoot.Get();
}

void UIInstanceManager::ShowGauges(bool show) {
    // Makes the canvas if need be, so that hiding also holds for gauges that are fetched later.
    GaugeRoot()->SetActive(show);
}
