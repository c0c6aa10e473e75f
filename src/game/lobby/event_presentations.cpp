// How what has opened is shown to the player.

#include "data/actor_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/routine.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/account_news.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/equip/auto_equip_result_canvas.h"
#include "game/equip/loft/open_time_space_portal.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/equip/tool_choice.h"
#include "game/lobby/components.h"
#include "game/lobby/daily_box_gauge_canvas.h"
#include "game/lobby/hero_trial_canvas.h"
#include "game/lobby/keepsakes.h"
#include "game/lobby/new_chapter_canvas.h"
#include "game/lobby/open_chaos_event_gate_pillar.h"
#include "game/lobby/recruit_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/nodewar/node_war_portal.h"
#include "game/run/energy_gauge_canvas.h"
#include "game/run/gate_pillar.h"
#include "game/run/result/battle_result_canvas.h"

namespace {

// The new pillar is fetched to this spot while the old post still shakes. PresentChaos moves it to
// the spawn position only when the popup comes.
constexpr Vec3 kParkingPlace{0, 0, -100};
constexpr Vec3 kTreasureChestPlace{-2, 0, 4};

/// Something moves as soon as the player has seen where he is, then a note explains it.
struct Presentation {
    // ShowPopup appends "Name", "Desc" and "More" to it, so "GameUI_SeaLit" needs the text
    // "GameUI_SeaLitName" and its two siblings.
    std::string textId;         // names the texts of the popup
    std::string message;        // if it is not the one of `textId`
    std::string effectAddress;  // shown at `effectPlace`
    Vec3 effectPlace{0};
    // Runs after the player's look around, before the effect and the wait for `movement`. Like
    // `moved` it is a plain function pointer, so its lambda can capture nothing; the two Actions
    // below can.
    void (*begun)() = nullptr;
    Ref<TweenAnimation> movement;
    // Seconds between the end of `movement` and `moved`. Without a movement they count from the
    // moment the effect is placed.
    float wait = 0.2f;  // after it
    void (*moved)() = nullptr;
    // Seconds between `moved` and the popup.
    float rest = 0;
    Action popupShown;
    // Has to be set for every presentation: ShowPopup calls it without a check when there is no
    // canvas to confirm on.
    Action confirmed;
};

void PresentNext() {
    EventManager::instance().OnCompleteLobbyEvent();
}

void ShowPopup(const Presentation& presentation) {
    // The lock goes first, whether or not a popup follows, so that it is not left lying over the
    // lobby.
    if (EventInputLockCanvas::Exists()) EventInputLockCanvas::instance().object().SetActive(false);
    if (presentation.popupShown) presentation.popupShown();
    // With no canvas there is nothing to press, so the confirmation runs at once. Otherwise the
    // event would stay open and the next one would not be asked for.
    if (!EventInfoCanvas::Exists()) return presentation.confirmed();
    const std::string& id = presentation.textId;
    EventInfoCanvas::instance().ShowCanvas(true, GetString(id + "Name"),
                                           presentation.message.empty() ? GetString(id + "Desc") : presentation.message,
                                           GetString(id + "More"), presentation.confirmed);
}

/// What cannot be loaded, or is not there, is left out: the popup always comes.
Routine Present(Presentation presentation) {
    // All loads are started before the first co_await, so they run side by side, and the popup
    // loads while the player watches the movement.
    auto popup = AddressableAssetLoadManager::GetAddressableGameObject("EventInfoCanvas");
    AsyncOperationGameObjectResult effect;
    if (!presentation.effectAddress.empty())
        effect = AddressableAssetLoadManager::GetAddressableGameObject(presentation.effectAddress);
    auto lock = AddressableAssetLoadManager::GetAddressableGameObject("EventInputLockCanvas");
    UIInstanceManager::instance().ShowCanvasAsync("EventInputLockCanvas");
    co_await lock;
    co_await effect;
    constexpr float kLookSeconds = 0.7f;  // over the title he begins himself
    // Taken after the loads, so loading time does not shorten the look. If they end at 10.0, the
    // presentation begins once the clock has passed 10.7, or earlier on a touch. While the title
    // is shown, only a touch begins it.
    const double begins = Time::now() + kLookSeconds;
    // Without the lock canvas there is nothing to read a touch from, so the look around is
    // skipped.
    if (!lock.Failed())
        co_await Until([begins] {
            return EventInputLockCanvas::IsTouched() || (!TitleCanvas::IsShown() && Time::now() > begins);
        });
    EventInputLockCanvas::Begin();

    // Must come before the wait for the movement: PresentChaos touches the post here, and a tween
    // that is not yet playing would count as finished.
    if (presentation.begun) presentation.begun();
    if (effect.Result())
        BattleInstanceManager::instance().GetCachedObject(effect.Result(), presentation.effectPlace, kNoRotation);
    // The reference stays valid while this is suspended, because the presentation was passed by
    // value and lives in the routine's own frame.
    co_await Until([&presentation] { return !presentation.movement || !presentation.movement->isPlaying(); });
    co_await Seconds(presentation.wait);
    if (presentation.moved) presentation.moved();
    co_await Seconds(presentation.rest);

    // Awaited only now, so a slow popup delays the note but not the movement or the effect.
    co_await popup;
    // The callback takes a copy, since the canvas may appear after this routine has ended and its
    // frame is gone.
    if (!popup.Failed())
        UIInstanceManager::instance().ShowCanvasAsync("EventInfoCanvas", [presentation] { ShowPopup(presentation); });
    else
        ShowPopup(presentation);
}

/// The lobby was built with a post that can be shaken. The real one takes its place.
void PresentChaos() {
    // This text carries the number of the selected chapter, so it is formatted here and replaces
    // the "Desc" text that ShowPopup would look up.
    Presentation presentation{
        .textId = "GameUI_OpenChaos",
        .message = GetString("GameUI_OpenChaosDesc", GetChapterNumber(PlayerData::instance().selectedChapter))};
    presentation.confirmed = [] { EventManager::instance().CompleteServerEvent(EventManager::chaos); };
    // Without the post there is nothing to shake or replace, and only the note is shown.
    if (OpenChaosEventGatePillar::Exists()) {
        const Ref<SceneObject> pillar = BattleInstanceManager::instance().GetCachedObject(
            StageManager::instance().gatePillarPrefab, kParkingPlace, kNoRotation);
        presentation.begun = [] { OpenChaosEventGatePillar::instance().OnTouch(); };
        presentation.movement = OpenChaosEventGatePillar::instance().shakeTweenAnimation;
        // Post and pillar change places in one step, just before the popup, so that the player
        // sees neither both nor a gap. The pillar is captured by value because this runs long
        // after PresentChaos has returned.
        presentation.popupShown = [pillar] {
            OpenChaosEventGatePillar::instance().object().SetActive(false);
            const Vec3 place = StageManager::instance().currentGatePillarSpawnPosition;
            pillar->transform.SetPosition(place);
            pillar->Need<GatePillar>().descriptionObjectIndicatorShowDelayTime = 0.5f;
            // The gauge has to follow the pillar to its new place, but only if it is on screen.
            if (EnergyGaugeCanvas::IsShown()) EnergyGaugeCanvas::instance().transform().SetPosition(place);
        };
    }
    Scheduler::Run(Present(presentation));
}

void PresentNodeWar() {
    Presentation presentation{.textId = "GameUI_OpenNodeWar"};
    // The effect needs the portal's position, so without a portal only the note comes.
    if (NodeWarPortal::Exists()) {
        presentation.effectAddress = "OpenNodeWarPortalEffect";
        presentation.effectPlace = NodeWarPortal::instance().transform().position();
        // The effect plays alone for 6 seconds, then the portal is switched on beneath it. With
        // the rest of 0.5 the popup comes 6.5 seconds after the effect began.
        presentation.wait = 6;
        presentation.moved = [] { NodeWarPortal::instance().object().SetActive(true); };
        presentation.rest = 0.5f;
    }
    // The event is reported as done first, and only then is the next one asked for.
    presentation.confirmed = [] {
        EventManager::instance().CompleteServerEvent(EventManager::node);
        PresentNext();
    };
    Scheduler::Run(Present(presentation));
}

void PresentTimeSpace() {
    Presentation presentation{.textId = "GameUI_OpenTimeSpace"};
    if (OpenTimeSpacePortal::Exists()) {
        presentation.begun = [] {
            OpenTimeSpacePortal::instance().OnTouch();
            // Must happen before the popup, whose text tells of it.
            if (TimeSpaceData::instance().HasBetterEquip()) ToolChoice::TakeBest();  // the note says so
        };
        // No movement is handed over, so this pause alone gives the portal time after OnTouch; the
        // popup follows 3.4 seconds after it.
        presentation.wait = 3.2f;
        presentation.moved = [] {
            if (TimeSpacePortal::Exists()) TimeSpacePortal::instance().SetAutoRefreshAlarmRemainTime(1);
        };
        presentation.rest = 0.2f;
    }
    presentation.confirmed = &PresentNext;
    Scheduler::Run(Present(presentation));
}

// The place is a constant, so the effect does not depend on an object in the scene. The gauge is
// refreshed 1.3 seconds into it, and the popup comes after 1.3 + 1.5 = 2.8 seconds.
void PresentSecondDailyBox() {
    Presentation presentation{.textId = "GameUI_OriginBig", .message = GetString("GameUI_OriginBigHere")};
    presentation.effectAddress = "OpenSecondDailyBoxEffect";
    presentation.effectPlace = kTreasureChestPlace;
    presentation.wait = 1.3f;
    presentation.moved = [] {
        if (DailyBoxGaugeCanvas::Exists()) DailyBoxGaugeCanvas::instance().RefreshGauge(false);
    };
    presentation.rest = 1.5f;
    presentation.confirmed = [] {
        EventManager::instance().CompleteServerEvent(EventManager::bigChest);
        PresentNext();
    };
    Scheduler::Run(Present(presentation));
}

/// Of several who come at once only the first finds a place to fight.
void PresentCharacter(const std::string& actorId) {
    const ActorTableData& row = *TableDataManager::instance().FindActorTableData(actorId);
    // The order matters: the result canvas is asked only outside the lobby. If one condition
    // fails, the character is introduced straight away.
    if (!HeroTrialCanvas::IsFor(row) || CurrentScene::IsInLobby() || !BattleResultCanvas::instance().wantsTrial())
        return RecruitCanvas::Introduce(actorId);
    // The introduction is handed to the trial as its continuation. The id is captured by value,
    // since the reference may not live that long.
    HeroTrialCanvas::Begin(row, [actorId] { RecruitCanvas::Introduce(actorId); });
}

Routine NameChapter(int chapter) {
    // Both have to be clear at the same moment, so that the chapter's name does not cover another
    // message.
    co_await Until([] { return !AutoEquipResultCanvas::IsWaiting() && !CurrentScene::HasNotice(); });
    UIInstanceManager::instance().ShowCanvasAsync(
        "NewChapterCanvas", [chapter] { NewChapterCanvas::instance().RefreshChapterInfo(chapter); }, false);
}

void PresentChapter(int chapter) {
    // The routine waits on its own; the keepsake below does not wait for the chapter's name.
    Scheduler::Run(NameChapter(chapter));
    if (Keepsakes::Exists()) Keepsakes::instance().ShowNewest();
}

/// Behind the last road lies the sea.
void PresentEnd() {
    Presentation presentation{.textId = "GameUI_AllRoadsLit"};
    presentation.effectAddress = "Fireworks";
    // Read when the presentation is built, so a later change of the spawn position does not move
    // the fireworks.
    presentation.effectPlace = StageManager::instance().currentGatePillarSpawnPosition;
    presentation.wait = 3;
    presentation.confirmed = &PresentNext;
    Scheduler::Run(Present(presentation));
}

/// The end of the story. What is left to do is for those who stayed at home.
void PresentSeaLit() {
    Presentation presentation{.textId = "GameUI_SeaLit"};
    // The keepsake appears before the fireworks start, not with the popup.
    presentation.begun = [] {
        if (Keepsakes::Exists()) Keepsakes::instance().ShowNewest();
    };
    presentation.effectAddress = "Fireworks";
    presentation.effectPlace = StageManager::instance().currentGatePillarSpawnPosition;
    presentation.wait = 3.5f;
    presentation.confirmed = &PresentNext;
    Scheduler::Run(Present(presentation));
}

}  // namespace

// Connects each piece of news with its presentation. The handlers are free functions that hold no
// scene object, so they stay valid when a scene goes.
void HearWhatHasOpened() {
    AccountNews::chaosOpened.Add(&PresentChaos);
    AccountNews::nodeWarOpened.Add(&PresentNodeWar);
    AccountNews::timeSpaceOpened.Add(&PresentTimeSpace);
    AccountNews::secondDailyBoxOpened.Add(&PresentSecondDailyBox);
    AccountNews::allChaptersCleared.Add(&PresentEnd);
    AccountNews::seaLit.Add(&PresentSeaLit);
    AccountNews::chapterOpened.Add(&PresentChapter);
    AccountNews::characterGained.Add(&PresentCharacter);
}
