// How what has opened is shown to the player, one thing after the other.

#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/ok_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/equip/loft/open_time_space_portal.h"
#include "game/lobby/daily_box_gauge_canvas.h"
#include "game/lobby/event_info_canvas.h"
#include "game/lobby/event_manager.h"
#include "game/lobby/new_chapter_canvas.h"
#include "game/lobby/open_chaos_event_gate_pillar.h"
#include "game/lobby/recruit_canvas.h"
#include "game/nodewar/node_war_portal.h"
#include "game/run/energy_gauge_canvas.h"
#include "game/run/gate_pillar.h"

namespace {

constexpr Vec3 kParkingPlace{0, 0, -100};
constexpr Vec3 kTreasureChestPlace{-2, 0, 4};
constexpr float kPopupBackgroundAlpha = 0.585f;

}  // namespace

void EventManager::OnLobby() {
    if (_queServerEventInfo.empty()) return OnCompleteLobbyEvent();
    const eServerEvent event = _queServerEventInfo.front();
    _queServerEventInfo.pop_front();
    switch (event) {
        case chaos:
            return PresentChaos();
        case node:
            return PresentNodeWar();
        case research:
            reservedOpenResearchEvent = true;
            break;
        case balance:
            reservedOpenBalanceEvent = true;
            break;
        case reconstruct:
            reservedOpenReconstructEvent = true;
            break;
    }
    OnLobby();
}

void EventManager::OnCompleteLobbyEvent() {
    if (!_queClientEventInfo.empty()) PlayClientEvent(_queClientEventInfo);
}

bool EventManager::OnExitBattleResult() {
    if (_queClientEventInfoForBattleResult.empty()) return false;
    PlayClientEvent(_queClientEventInfoForBattleResult);
    return true;
}

void EventManager::PlayClientEvent(std::deque<ClientEventInfo>& queue) {
    const ClientEventInfo event = queue.front();
    queue.pop_front();
    UIInstanceManager& screens = UIInstanceManager::instance();
    switch (event.eventType) {
        case GainNewCharacter: {
            screens.ShowCanvasAsync("RecruitCanvas", [event] { RecruitCanvas::instance().ShowCanvas(event.sValue); });
            // That screen leads to the lobby. Without it there must still be a way.
            auto load = AddressableAssetLoadManager::GetAddressableGameObject("RecruitCanvas", "Canvas");
            load.handle.Then([load] {
                if (load.Failed()) Scene::Load();
            });
            break;
        }
        case NewChapter:
            screens.ShowCanvasAsync(
                "NewChapterCanvas", [event] { NewChapterCanvas::instance().RefreshChapterInfo(event.iValue); }, false);
            break;
        case OpenTimeSpace:
            PresentTimeSpace();
            break;
        case ClearMaxChapter:
            OkCanvas::instance().ShowCanvas(true, GetString("SystemUI_Info"), GetString("GameUI_WaitForUpdateEvent"),
                                            Bind([this] { OnCompleteLobbyEvent(); }), -1, true);
            break;
        case OpenSecondDailyBox:
            PresentSecondDailyBox();
            break;
    }
}

/// What cannot be loaded, or is not there, is left out: the popup always comes.
Routine EventManager::Present(Ref<EventManager> self, Presentation presentation) {
    auto popup = AddressableAssetLoadManager::GetAddressableGameObject("EventInfoCanvas", "Canvas");
    AsyncOperationGameObjectResult effect;
    if (!presentation.effectAddress.empty())
        effect = AddressableAssetLoadManager::GetAddressableGameObject(presentation.effectAddress, "Event");
    auto lock = AddressableAssetLoadManager::GetAddressableGameObject("EventInputLockCanvas", "Canvas");
    self->_waitTouch = true;
    UIInstanceManager::instance().ShowCanvasAsync("EventInputLockCanvas");
    co_await lock;
    if (lock.Failed()) self->_waitTouch = false;
    co_await effect;
    co_await Until([self] { return !self->_waitTouch; });

    self->_waitCompleteAnimation = presentation.touched != nullptr;
    if (presentation.touched) presentation.touched();
    if (effect.Result())
        BattleInstanceManager::instance().GetCachedObject(effect.Result(), presentation.effectPlace, kNoRotation);
    co_await Until([self] { return !self->_waitCompleteAnimation; });
    co_await Seconds(presentation.wait);
    if (presentation.moved) presentation.moved();
    co_await Seconds(presentation.rest);

    co_await popup;
    if (!popup.Failed())
        UIInstanceManager::instance().ShowCanvasAsync("EventInfoCanvas", [presentation] { ShowPopup(presentation); });
    else
        ShowPopup(presentation);
}

void EventManager::ShowPopup(const Presentation& presentation) {
    if (EventInputLockCanvas::Exists()) EventInputLockCanvas::instance().object().SetActive(false);
    if (presentation.popupShown) presentation.popupShown();
    if (!EventInfoCanvas::Exists()) return presentation.confirmed();
    const std::string& id = presentation.textId;
    EventInfoCanvas::instance().ShowCanvas(true, GetString(id + "Name"),
                                           presentation.message.empty() ? GetString(id + "Desc") : presentation.message,
                                           GetString(id + "More"), presentation.confirmed, kPopupBackgroundAlpha);
}

/// The lobby was built with a post that can be shaken. The real one takes its place.
void EventManager::PresentChaos() {
    Presentation presentation{.textId = "GameUI_OpenChaos"};
    presentation.confirmed = [] { instance().CompleteServerEvent(chaos); };
    if (OpenChaosEventGatePillar::Exists()) {
        const Ref<SceneObject> pillar = BattleInstanceManager::instance().GetCachedObject(
            StageManager::instance().gatePillarPrefab, kParkingPlace, kNoRotation);
        presentation.touched = [] { OpenChaosEventGatePillar::instance().OnTouch(); };
        presentation.popupShown = [pillar] {
            OpenChaosEventGatePillar::instance().object().SetActive(false);
            const Vec3 place = StageManager::instance().currentGatePillarSpawnPosition;
            pillar->transform.SetPosition(place);
            pillar->Get<GatePillar>()->descriptionObjectIndicatorShowDelayTime = 0.5f;
            if (EnergyGaugeCanvas::IsShown()) EnergyGaugeCanvas::instance().transform().SetPosition(place);
        };
    }
    Scheduler::Run(Present(this, presentation));
}

void EventManager::PresentNodeWar() {
    Presentation presentation{.textId = "GameUI_OpenNodeWar"};
    if (NodeWarPortal::Exists()) {
        presentation.effectAddress = "OpenNodeWarPortalEffect";
        presentation.effectPlace = NodeWarPortal::instance().transform().position();
        presentation.wait = 6;
        presentation.moved = [] { NodeWarPortal::instance().object().SetActive(true); };
        presentation.rest = 0.5f;
    }
    presentation.confirmed = [] {
        instance().CompleteServerEvent(node);
        instance().OnCompleteLobbyEvent();
    };
    Scheduler::Run(Present(this, presentation));
}

void EventManager::PresentTimeSpace() {
    Presentation presentation{.textId = "GameUI_OpenTimeSpace"};
    if (OpenTimeSpacePortal::Exists()) presentation.touched = [] { OpenTimeSpacePortal::instance().OnTouch(); };
    presentation.confirmed = [] { instance().OnCompleteLobbyEvent(); };
    Scheduler::Run(Present(this, presentation));
}

void EventManager::PresentSecondDailyBox() {
    Presentation presentation{.textId = "GameUI_OriginBig"};
    if (PlayerData::instance().sharedDailyBoxOpened)
        presentation.message = GetString("GameUI_OriginBigDesc") + "\n\n" + GetString("GameUI_OriginBigDescDone");
    presentation.effectAddress = "OpenSecondDailyBoxEffect";
    presentation.effectPlace = kTreasureChestPlace;
    presentation.wait = 1.3f;
    presentation.moved = [] {
        if (DailyBoxGaugeCanvas::Exists()) DailyBoxGaugeCanvas::instance().RefreshGauge(false);
    };
    presentation.rest = 1.5f;
    presentation.confirmed = [] { instance().OnCompleteLobbyEvent(); };
    Scheduler::Run(Present(this, presentation));
}
