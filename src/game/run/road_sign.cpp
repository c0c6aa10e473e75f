#include "game/run/road_sign.h"

#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/indicator_canvases.h"
#include "game/run/gate_pillar.h"

void RoadSign::Describe(Fields& fields) {
    fields.Add<&RoadSign::uiStringKey>();
}

void RoadSign::OnEnabled() {
    if (!ClientSaveData::instance().IsLoadingClearedStage()) _indicatorShowRemainTime = 0.4f;
}

void RoadSign::OnUpdate() {
    if (IsDue(_indicatorShowRemainTime)) ShowIndicator();
    if (GatePillar::IsShown()) HideIndicator();  // learnt, and the post has a word of its own
}

void RoadSign::ShowIndicator() {
    AddressableAssetLoadManager::GetAddressableGameObject(
        "MultipleLineIndicator", Bind([this](const Ref<SceneObject>& prefab) {
            if (!activeAndEnabled()) return;
            _objectIndicatorCanvas = ObjectIndicatorCanvas::Place(prefab, object());
            SetLocalizedText(_objectIndicatorCanvas->Need<MultipleLineIndicatorCanvas>().contextText,
                             GetString(uiStringKey));
        }));
}

void RoadSign::HideIndicator() {
    if (_objectIndicatorCanvas) _objectIndicatorCanvas->object().SetActive(false);
    _objectIndicatorCanvas = nullptr;
}
