/*
 * Holds the fight while it is enabled and shows the perks that the player has taken. OnEnabled
 * keeps the time scale and stops time, then fills the grid and the stage penalty; OnDisabled puts
 * time back, so the two belong together. A chosen list item comes back through OnClickListItem,
 * which writes its name and description. The way home asks first, then cancels whichever kind of
 * game is being played and loads the scene anew.
 */
#include "game/run/pause_canvas.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/ui/layout/boxes.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/event_manager.h"
#include "game/account/newest_road.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/tutorial_link_account_canvas.h"
#include "game/basics/dialogs/yes_no_canvas.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/run/pause_canvas_list_item.h"

namespace {

/// Some effects of this character count in parts of the frame time and must never see a frame without any.
constexpr const char* kNeedsTime = "Actor1039";
constexpr float kAlmostStopped = 0.000001f;

using LevelPack = std::pair<const std::string, LevelPackInfo>;

/// Own ones first, then what was taken most often, then the special ones.
bool IsBefore(const LevelPack* a, const LevelPack* b) {
    // Compared from left to right, larger first: an exclusive perk taken once stands before a
    // common one taken five times, and colored decides only between equal stacks.
    const auto rank = [](const LevelPackInfo& info) {
        return std::make_tuple(info.exclusive, info.stackCount, info.colored);
    };
    return rank(a->second) > rank(b->second);
}

}  // namespace

void PauseCanvas::Describe(Fields& fields) {
    using P = PauseCanvas;
    ControlOptions::Describe(fields);
    fields.Add<&P::baseRoot, &P::heightWithoutPerks, &P::battlePauseSimpleMenuRoot, &P::levelPackNameLineObject,
               &P::levelPackNameText, &P::levelPackDescText, &P::emptyLevelPackObject, &P::contentItemPrefab,
               &P::contentRootRectTransform, &P::stagePenaltyObject, &P::stagePenaltyText, &P::OnClickBackButton,
               &P::OnClickHomeButton, &P::OnClickSimplePlayButton, &P::OnClickSimpleSettingButton>();
}

void PauseCanvas::ShowBattlePauseSimpleMenu(bool show) {
    baseRoot->SetActive(!show);
    battlePauseSimpleMenuRoot->SetActive(show);
}

// ---- Opening and closing

void PauseCanvas::OnCreated() {
    // Must be read before RefreshGrid sets a height of its own, because the full one is kept
    // nowhere else.
    _fullHeight = baseRoot->Need<Rect>().height();
}

void PauseCanvas::OnEnabled() {
    ShowOtherButtons(false);
    StopFight();
    ShowControlOptions();
    RefreshGrid();
    RefreshStagePenalty();
    DragThresholdController::instance().ApplyUIDragThreshold();
}

void PauseCanvas::OnDisabled() {
    // While the scene ends nothing is put back, and no other instance is touched.
    if (Scene::ending()) return;
    ShowOtherButtons(true);
    // Filled only if StopFight took the animator off unscaled time. It is emptied afterwards, so
    // that a later pause doesn't change an animator it never touched.
    if (_prevAnimator) _prevAnimator->unscaledTime = true;
    _prevAnimator = nullptr;
    Time::SetScale(_prevTimeScale);
    DragThresholdController::instance().ResetUIDragThreshold();
}

void PauseCanvas::ShowOtherButtons(bool show) {
    // The news tells whether the game is paused, so it is the opposite of whether the buttons
    // show.
    SceneNews::paused(!show);
    if (TutorialLinkAccountCanvas::IsShown()) TutorialLinkAccountCanvas::instance().buttonObject->SetActive(show);
}

void PauseCanvas::StopFight() {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    const Ref<Animator> animator = player ? player->actionController->animator : nullptr;
    // An animator on unscaled time would go on moving at a time scale of 0, so it is put on scaled
    // time and remembered for OnDisabled.
    if (animator && animator->unscaledTime) {
        _prevAnimator = animator;
        animator->unscaledTime = false;
    }
    // Has to be read before the scale is set, or closing the canvas would bring back the stopped
    // time.
    _prevTimeScale = Time::scale();
    Time::SetScale(player && player->actorId == kNeedsTime ? kAlmostStopped : 0);
}

void PauseCanvas::OnClickBackButton() {
    object().SetActive(false);
}

void PauseCanvas::OnClickSimplePlayButton() {
    object().SetActive(false);
    // Brings the full view back, so that the next opening doesn't begin with the simple menu.
    ShowBattlePauseSimpleMenu(false);
}

// ---- The perks

/// More than two rows are smaller: the third would end behind the description.
void PauseCanvas::FitCells(std::size_t perks) const {
    constexpr std::size_t kInTwoRows = 10;
    constexpr float kUsual = 96, kSmall = 72;
    // Ten perks still get cells of 96, eleven get 72. The grid and the items are given the same
    // size, so that they keep matching.
    const float size = perks > kInTwoRows ? kSmall : kUsual;
    contentRootRectTransform->Need<Grid>().cellSize = Vec2(size);
    for (const Ref<PauseCanvasListItem>& item : _container.items()) item->SetSize(size);
}

void PauseCanvas::RefreshGrid() {
    // The items are used again from one opening to the next, so those of the last time are hidden
    // before any is asked for.
    _container.HideAll();
    std::vector<const LevelPack*> packs;
    if (const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor)
        for (const LevelPack& pack : player->skillProcessor->dicLevelPack())
            if (pack.second.stackCount > 0) packs.push_back(&pack);
    levelPackNameLineObject->SetActive(!packs.empty());
    emptyLevelPackObject->SetActive(packs.empty());
    baseRoot->Need<Rect>().SetHeight(packs.empty() ? heightWithoutPerks : _fullHeight);
    // Past this point there is at least one item, which front() below relies on.
    if (packs.empty()) return;
    // Stable, so perks of equal rank keep the order in which the player's collection lists them.
    std::stable_sort(packs.begin(), packs.end(), &IsBefore);
    for (const LevelPack* pack : packs)
        _container.GetCachedItem(contentItemPrefab, contentRootRectTransform)->Initialize(pack->second);
    FitCells(packs.size());
    _container.items().front()->Select();
}

void PauseCanvas::OnClickListItem(const LevelPackInfo& levelPackInfo) {
    // Takes the mark from all items, the chosen one included; none is set here.
    for (const Ref<PauseCanvasListItem>& item : _container.items()) item->selectObject->SetActive(false);
    std::string name = GetString(levelPackInfo.nameId);
    // Line breaks in the name become spaces, so that it stands in one line above the description.
    std::replace(name.begin(), name.end(), '\n', ' ');
    SetLocalizedText(levelPackNameText, name);
    SetLocalizedText(levelPackDescText, GetString(levelPackInfo.descriptionId, levelPackInfo.descriptionParameterList));
}

void PauseCanvas::RefreshStagePenalty() {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    // Without a player the name is empty, which hides the penalty just as having none does.
    const std::string penalty = player ? player->GetStagePenaltyName() : "";
    stagePenaltyObject->SetActive(!penalty.empty());
    SetLocalizedText(stagePenaltyText, penalty);
}

// ---- The way out

void PauseCanvas::OnClickHomeButton() {
    const bool nodeWar = BattleManager::IsNodeWar();
    // A node war is never a challenge as well, so at most one of the two flags is set. The
    // challenge also needs the chaos event to be complete; otherwise leaving is an ordinary
    // cancel.
    const bool challenge = !nodeWar && PlayerData::instance().currentChallengeMode() &&
                           EventManager::instance().IsCompleteServerEvent(EventManager::chaos);
    std::string message = GetString(nodeWar ? "GameUI_CancelNodeWarDescription" : "GameUI_BackToLobbyDescription");
    if (challenge && LevelForChallenge() > 0) message += '\n' + GetString("GameUI_BackToLobbyDescriptionChallenge");
    YesNoCanvas::instance().ShowCanvas(true, GetString("GameUI_BackToLobby"), message, GetString("GameUI_ExitGame"),
                                       [=] {
                                           PlayFabApiManager& backEnd = PlayFabApiManager::instance();
                                           // Here the loading is handed to the request as its
                                           // follow-up, and the return keeps the line at the end
                                           // from loading as well. The other two kinds send their
                                           // cancel and load right after it.
                                           if (challenge) return backEnd.RequestCancelChallenge(&Scene::Load);
                                           if (nodeWar)
                                               backEnd.RequestCancelNodeWar();
                                           else
                                               backEnd.RequestCancelGame();
                                           Scene::Load();
                                       });
    YesNoCanvas::instance().yesFace->flat = true;
}
