/*
 * Shows one line above the road and decides on each update whether it may start, has to make way
 * or comes again. A sign waits in _indicatorShowRemainTime, where 0 means that nothing is due, and
 * then shows its canvas until it is read, pushed aside or finished. The signs share s_lastShown,
 * so a new one ends the one before it, and the post ends them too.
 */
#include "game/run/road_sign.h"

#include "engine/core/game_time.h"
#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/indicator_canvases.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/player_actor.h"
#include "game/run/gate_pillar.h"

namespace {

bool IsHeroStriking() {
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    return hero && hero->actionController->mecanimState->IsState(eMecanimState::Attack);
}

bool IsOnRedGround() {
    constexpr float kFeet = 0.5f;
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    return hero && WarnedGround::instance().IsNear(hero->transform().position(), kFeet);
}

}  // namespace

void RoadSign::Describe(Fields& fields) {
    fields.Add<&RoadSign::uiStringKey>();
    fields.AddOptional<&RoadSign::untilHeStrikes, &RoadSign::isStory>();
}

void RoadSign::OnEnabled() {
    // Without this start nothing ever falls due, so a stage that was already cleared stays silent.
    if (!ClientSaveData::instance().IsLoadingClearedStage()) _indicatorShowRemainTime = 0.4f;
}

void RoadSign::OnUpdate() {
    constexpr float kRead = 2.5f, kRuleRead = 4, kFaded = 6.5f, kAgain = 2;  // seconds
    if (GatePillar::IsShown()) return End();  // learnt, and the post has a word of its own
    // A strike counts only after the words have been there to be followed.
    _hasStruck |= _shownFor > 0 && IsHeroStriking();
    if (untilHeStrikes && _hasStruck) _indicatorShowRemainTime = 0;
    const bool isRule = !untilHeStrikes && !isStory;
    const bool waits = BattleToastCanvas::IsShown() || (!isRule && IsOnRedGround());
    if (!_objectIndicatorCanvas) {
        if (!waits && IsDue(_indicatorShowRemainTime)) ShowIndicator();
        return;
    }
    _shownFor += Time::delta();
    const bool isInTheWay = _objectIndicatorCanvas->Need<MultipleLineIndicatorCanvas>().HidesSomebody();
    const bool isEnough = _shownFor > kRead && (isInTheWay || (untilHeStrikes && _hasStruck));
    // Something more urgent hides it at once. Otherwise a rule stays 4 seconds and the rest 6.5,
    // or less from 2.5 on if it covers somebody or was obeyed.
    if (!waits && !isEnough && _shownFor < (isRule ? kRuleRead : kFaded)) return;
    HideIndicator();
    // A lesson returns until he strikes. Others return only if cut short: hidden after 1 second
    // yes, after 3 no.
    if (untilHeStrikes ? !_hasStruck : _shownFor < kRead) _indicatorShowRemainTime = kAgain;
}

void RoadSign::ShowIndicator() {
    if (s_lastShown && s_lastShown != this) s_lastShown->End();
    s_lastShown = this;
    _shownFor = 0;
    AddressableAssetLoadManager::GetAddressableGameObject(
        isStory ? "StoryLine" : "MultipleLineIndicator", Bind([this](const Ref<SceneObject>& prefab) {
            // The prefab may arrive later, when this sign is gone or another one has spoken.
            if (!activeAndEnabled() || s_lastShown != this) return;
            _objectIndicatorCanvas = ObjectIndicatorCanvas::Place(prefab, object());
            SetLocalizedText(_objectIndicatorCanvas->Need<MultipleLineIndicatorCanvas>().contextText,
                             GetString(uiStringKey));
        }));
}

void RoadSign::End() {
    _indicatorShowRemainTime = 0;
    HideIndicator();
}

void RoadSign::HideIndicator() {
    if (_objectIndicatorCanvas) _objectIndicatorCanvas->object().SetActive(false);
    _objectIndicatorCanvas = nullptr;
}
