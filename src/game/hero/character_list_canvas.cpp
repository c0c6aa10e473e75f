/*
 * Lists all characters, puts the chosen one on stage and opens the info page. RefreshGrid builds
 * the items; a tap sets _selectedActorId, and BringToStage shows the actor at once or has
 * LoadPlayerActor fetch it. Until it is there, _playerActor is still the one before, and
 * _opensWhenThere remembers that the info page was asked for meanwhile. OnPopStack brings back the
 * actor of the battle. The static Show functions open the list from elsewhere and go straight on
 * to the info page.
 */
#include "game/hero/character_list_canvas.h"

#include <utility>

#include "engine/animation/animator.h"
#include "engine/core/scene_object.h"
#include "engine/core/settings.h"
#include "engine/core/tween.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button_face.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/hero/catch_up_button.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_list_canvas_fake_item.h"
#include "game/hero/growth_step.h"
#include "game/hero/swap_canvas_list_item.h"
#include "game/showcase/sort_button.h"

namespace {

constexpr const char* kSortSetting = "_CharacterListSort";
constexpr int kColumns = 3, kColumnsOfAWidePage = 6;

}  // namespace

void CharacterListCanvas::Describe(Fields& fields) {
    CharacterShowCanvasBase::Describe(fields);
    using C = CharacterListCanvas;
    fields
        .Add<&C::panel, &C::sortButton, &C::contentItemPrefab, &C::contentRootRectTransform, &C::contentFakeItemPrefab,
             &C::catchUpButton, &C::showButton, &C::OnClickYesButton, &C::OnClickBackButton, &C::OnClickHomeButton>();
}

/// The hero stands in the middle of any screen. What a tall phone has below is for more heroes.
void CharacterListCanvas::OnCreated() {
    // Both offsets are read before the anchors change. The upper one counts from the middle of the
    // screen afterwards, so half of the canvas height is taken off it.
    const Vec2 low = panel->offsetMin(), high = panel->offsetMax();
    panel->SetAnchors({0, 0}, {1, 0.5f});
    panel->SetOffsets(low, high - Vec2(0, Canvas::kHeight / 2));
}

void CharacterListCanvas::OnEnabled() {
    CurrentScene::instance().heroList = object();
    // A negative sort type marks the first opening. The button gets the saved type before its
    // callback, so that this setting doesn't already rebuild the grid.
    if (_currentSortType < 0) {
        _currentSortType = Settings::GetInt(kSortSetting);
        sortButton->SetSortType(_currentSortType);
        sortButton->onChangedCallback = Bind([this](int sortType) { OnChangedSortType(sortType); });
    }
    const bool seenAgain = StackCanvas::Push(object(), false, {}, Bind([this] { OnPopStack(); }));
    DragThresholdController::instance().ApplyUIDragThreshold();
    // On return from a page above, the grid, the choice and the actor on stage are kept.
    if (seenAgain) return;
    _playerActor = BattleInstanceManager::instance().playerActor;
    if (!_playerActor) return;
    SetInfoCameraMode(true, _playerActor->actorId);
    _playerActor->RefreshWingHide();
    // Comes after _playerActor is set, because the grid ends by choosing a character and
    // BringToStage compares it with the one on stage.
    RefreshGrid(true);
}

void CharacterListCanvas::OnDisabled() {
    // The controller may be gone already when the scene is torn down.
    if (DragThresholdController::Exists()) DragThresholdController::instance().ResetUIDragThreshold();
    // If the stack has nothing to pop for this canvas, the clean-up is done here.
    if (!StackCanvas::Pop(object())) OnPopStack();
}

void CharacterListCanvas::OnPopStack() {
    if (!BattleInstanceManager::Exists() || !_playerActor) return;
    // The actor of the battle returns first, so that the wing refresh below applies to it and not
    // to the one looked at.
    ShowPlayerActor(BattleInstanceManager::instance().playerActor);
    SetInfoCameraMode(false, "");
    _playerActor->RefreshWingHide();
    for (const Ref<SwapCanvasListItem>& item : _listSwapCanvasListItem) item->ShowAlarm(false);
}

void CharacterListCanvas::ShowPlayerActor(const Ref<PlayerActor>& playerActor) {
    // One actor is on stage at a time: the old one is switched off before the new one takes its
    // place, and the same one is left alone.
    if (playerActor == _playerActor) return;
    _playerActor->object().SetActive(false);
    _playerActor = playerActor;
    _playerActor->object().SetActive(true);
}

void CharacterListCanvas::OnChangedSortType(int sortType) {
    _currentSortType = sortType;
    Settings::Set(kSortSetting, sortType);
    RefreshGrid(false);
}

void CharacterListCanvas::RefreshGrid(bool onEnable) {
    // The items go back to a cache and may come out for another character, so their alarms are
    // cleared first.
    for (const Ref<SwapCanvasListItem>& item : _listSwapCanvasListItem) item->ShowAlarm(false);
    _container.HideAll();
    _subContainer.HideAll();
    _listSwapCanvasListItem.clear();
    // Only onEnable reads the table and the player's characters anew. Otherwise the entries stay
    // and are just sorted and drawn again, so a character gained in between isn't noticed.
    if (onEnable) {
        _listAllCharacterInfo.clear();
        for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
            _listAllCharacterInfo.push_back({&row, PlayerData::instance().GetCharacterData(row.actorId)});
    }
    SortCharacters(_listAllCharacterInfo, _currentSortType);

    int owned = 0;
    for (const CharacterInfo& info : _listAllCharacterInfo) {
        // Relies on the sorting to put owned characters first. With 4 owned, the fifth entry finds
        // 4 items and 4 owned, and the fillers go in; at the sixth there are 5 items, so it
        // happens once. With none owned there is no row to complete.
        if (!info.characterData && !_listSwapCanvasListItem.empty() && owned == int(_listSwapCanvasListItem.size()))
            AddFakeItems(owned);
        const Ref<SwapCanvasListItem> item = _container.GetCachedItem(contentItemPrefab, contentRootRectTransform);
        const auto click = Bind([this](const std::string& actorId) { OnClickListItem(actorId); });
        if (info.characterData)
            item->Initialize(*info.characterData, click), item->ShowWayToBest(*info.characterData), ++owned;
        else
            item->Initialize(info.actorTableData->actorId, 0, 0, {}, {}, Bind([this](const std::string& actorId) {
                                 OnClickListItem(actorId);
                                 TellWhereToMeet(actorId);
                             }));
        // Cached items keep their old place among the siblings; moving each to the end makes the
        // screen follow the sorting.
        item->object().SetAsLastSibling();
        // Pushed once for each entry, so both lists share their index, which RefreshAlarmList
        // needs.
        _listSwapCanvasListItem.push_back(item);
    }
    RefreshAlarmList();
    // Opening chooses the actor of the battle, a redraw keeps the choice.
    OnClickListItem(onEnable ? BattleInstanceManager::instance().playerActor->actorId : _selectedActorId);
}

/// Completes the last row of owned characters, and draws a line below it.
void CharacterListCanvas::AddFakeItems(int ownedCount) {
    const int columns = Need<Canvas>().isSpread() ? kColumnsOfAWidePage : kColumns;
    // With 3 columns and 4 owned, 2 items fill the row and 3 more make the line, 5 in all. With 6
    // owned the row is full, the outer remainder turns 3 into 0, and only the line is added.
    const int count = (columns - ownedCount % columns) % columns + columns;
    for (int i = 0; i < count; ++i) {
        const Ref<CharacterListCanvasFakeItem> item =
            _subContainer.GetCachedItem(contentFakeItemPrefab, contentRootRectTransform);
        // True for the last full row, which forms the line.
        item->Initialize(i >= count - columns);
        item->object().SetAsLastSibling();
    }
}

void CharacterListCanvas::RefreshAlarmList() {
    for (std::size_t i = 0; i < _listSwapCanvasListItem.size(); ++i) {
        const CharacterDataPtr& character = _listAllCharacterInfo[i].characterData;
        _listSwapCanvasListItem[i]->ShowAlarm(false);
        if (!character) continue;
        // A real alarm comes first; the second argument is true only when nothing but a growth
        // step calls.
        if (const bool alarm = character->IsAlarmState(); alarm || GrowthStep::Calls(*character))
            _listSwapCanvasListItem[i]->ShowAlarm(true, !alarm);
    }
}

void CharacterListCanvas::OnClickListItem(const std::string& actorId) {
    // A new choice cancels an info page still waiting for the character chosen before.
    StopWaiting();
    _selectedActorId = actorId;
    for (const Ref<SwapCanvasListItem>& item : _listSwapCanvasListItem)
        item->ShowSelectObject(item->actorId == actorId);
    showButton->flat = catchUpButton->Show(actorId, Bind([this] {
                                               RefreshGrid(false);
                                               Cheer();
                                           }));
    BringToStage();
}

void CharacterListCanvas::TellWhereToMeet(const std::string& actorId) {
    const ActorTableData* actor = TableDataManager::instance().FindActorTableData(actorId);
    const std::string where = actor ? CharacterData::TellWhereToMeet(*actor) : "";
    if (where.empty()) return ShowToast("GameUI_MainCharacterDontHave");
    ToastCanvas::instance().ShowToast(where);
}

/// Whoever is chosen stands there at once, or as soon as he is loaded.
void CharacterListCanvas::BringToStage() {
    if (!_playerActor || _playerActor->actorId == _selectedActorId) return;
    // An actor in the cache needs no loading and takes the stage within the same call.
    if (PlayerActor* cached = BattleInstanceManager::instance().GetCachedPlayerActor(_selectedActorId))
        HopIn(*cached);
    else
        Scheduler::Run(LoadPlayerActor(this, _selectedActorId));
}

void CharacterListCanvas::HopIn(PlayerActor& actor) {
    constexpr float kHeight = 0.35f, kSeconds = 0.28f;
    ShowPlayerActor(actor);
    OnLoadedPlayerActor(true);
    const Ref<SceneObject> model = actor.actionController->animator->object();
    // Ends a jump still under way, so that the next one starts from the resting place and quick
    // taps don't lift the model higher.
    Tween::CompleteAllOf(model);
    Tween::JumpLocal(model, model->transform.localPosition(), kHeight, kSeconds).Unscaled();
}

Routine CharacterListCanvas::LoadPlayerActor(Ref<CharacterListCanvas> self, std::string actorId) {
    // The canvas may be destroyed or another character chosen during each wait, so self is tested
    // again afterwards, and a load that was overtaken leaves the stage and the waiting to the
    // later one.
    auto load = AddressableAssetLoadManager::GetAddressableGameObject(CharacterData::GetAddressByActorId(actorId));
    co_await load;
    if (!self || self->_selectedActorId != actorId) co_return;
    const bool canShow = !load.Failed() && self->object().activeInHierarchy();
    if (canShow && self->_playerActor->actorId != actorId) {  // two taps load him twice
        const Ref<SceneObject> model = Instantiate(load.Result());
        if (PlayerActor* actor = model ? model->Get<PlayerActor>() : nullptr) self->HopIn(*actor);
        co_await NextFrame();  // from then on it has its status
    }
    // StopWaiting is asked before canShow, so the loading sign also goes away when the load failed
    // or the list was closed.
    if (self && self->StopWaiting() && canShow) ShowCharacterInfoCanvas();
}

// Tells whether the info page was waited for and forgets it in the same step, so one request opens
// the page once at most.
bool CharacterListCanvas::StopWaiting() {
    if (_opensWhenThere) DelayedLoadingCanvas::Show(false);
    return std::exchange(_opensWhenThere, false);
}

void CharacterListCanvas::OnClickYesButton() {
    // Further presses during the wait are ignored.
    if (_selectedActorId.empty() || _opensWhenThere || !object().activeInHierarchy()) return;
    const PlayerActor* ready = BattleInstanceManager::instance().GetCachedPlayerActor(_selectedActorId);
    // Being cached isn't enough, the actor must also be on stage. Otherwise the running load opens
    // the page when it is done.
    if (ready && ready == _playerActor) return ShowCharacterInfoCanvas();
    _opensWhenThere = true;
    DelayedLoadingCanvas::Show(true);
}

void CharacterListCanvas::ShowCharacterInfoCanvas() {
    UIInstanceManager::instance().ShowCanvasAsync("CharacterInfoCanvas", [] {
        // The wish for mastery is used up by the first info page that opens.
        if (std::exchange(instance()._isForMastery, false)) CharacterInfoCanvas::instance().OfferMastery();
    });
}

void CharacterListCanvas::OnClickBackButton() {
    object().SetActive(false);
}

void CharacterListCanvas::OnClickHomeButton() {
    SceneNews::home();
}

void CharacterListCanvas::ShowHero(const std::string& actorId) {
    UIInstanceManager::instance().ShowCanvasAsync("CharacterListCanvas", [actorId] {
        // The choice must come first, since the yes button reads _selectedActorId and counts on
        // the load that the choice starts.
        instance().OnClickListItem(actorId);
        instance().OnClickYesButton();
    });
}

void CharacterListCanvas::ShowLeader() {
    ShowLeaderFor(&CharacterInfoCanvas::OfferLevel);
}

void CharacterListCanvas::ShowLeaderForMastery() {
    ShowLeaderFor(&CharacterInfoCanvas::OfferMastery);
}

void CharacterListCanvas::ShowHeroForMastery(const std::string& actorId) {
    // The main character has its own way through ShowLeaderFor, which opens the info page without
    // choosing an item.
    if (actorId == PlayerData::instance().mainCharacterId) return ShowLeaderForMastery();
    UIInstanceManager::instance().ShowCanvasAsync("CharacterListCanvas", [actorId] {
        // Set before the yes button, which may open the info page at once.
        instance()._isForMastery = true;
        instance().OnClickListItem(actorId);
        instance().OnClickYesButton();
    });
}

void CharacterListCanvas::ShowLeaderForPoints() {
    ShowLeaderFor(&CharacterInfoCanvas::OfferPoints);
}

// One path for level, mastery and points, which differ only in the member function called at the
// end. The info page is asked for once the list is open, so it lies above it.
void CharacterListCanvas::ShowLeaderFor(void (CharacterInfoCanvas::*offer)()) {
    UIInstanceManager::instance().ShowCanvasAsync("CharacterListCanvas", [offer] {
        UIInstanceManager::instance().ShowCanvasAsync("CharacterInfoCanvas", [offer] {
            // The list was only passed through, so the info page's back button is given the call
            // that closes the list too.
            CharacterInfoCanvas::instance().ReserveBackButton([] { instance().OnClickBackButton(); });
            (CharacterInfoCanvas::instance().*offer)();
        });
    });
}
