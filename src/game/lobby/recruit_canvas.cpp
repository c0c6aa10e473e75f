/*
 * Stages a newcomer between two edges of the screen and turns the player's answer into who walks
 * next and where. ShowCanvas notes both heroes, gets the figure at once from the cache or later
 * from a load, and fills in the texts without waiting for it. From Present on, OnLateUpdate
 * measures him frame by frame and sets the camera. The cards and the way home both end in
 * WalkNextWith, which leads to a scene load.
 */
#include "game/lobby/recruit_canvas.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/animation/animator.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/character_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/unseen_heroes.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/player_actor.h"
#include "game/hero/hero_choice.h"
#include "game/hero/hero_choices.h"
#include "game/lobby/lobby_canvas.h"
#include "game/run/gate_pillar.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/way_on.h"
#include "game/showcase/figure_bounds.h"

namespace {

/// Comes with the first chapter, when nobody has chosen a hero yet.
constexpr const char* kFirstCompanion = "Actor1002";
constexpr float kTooltipWidth = 400;

}  // namespace

void RecruitCanvas::Describe(Fields& fields) {
    using R = RecruitCanvas;
    CharacterShowCanvasBase::Describe(fields);
    fields.Add<&R::characterNameText, &R::characterNameTextButton, &R::characterNameButtonImage, &R::storyText,
               &R::useText, &R::acceptingNoteText, &R::acceptingDescTransform, &R::whoObject, &R::effectPrefab,
               &R::choices, &R::titleRect, &R::walletRect, &R::rise, &R::OnClickDescButton, &R::OnClickDetailButton,
               &R::OnClickHomeButton>();
}

void RecruitCanvas::Introduce(const std::string& actorId) {
    UIInstanceManager::instance().ShowCanvasAsync("RecruitCanvas", [actorId] { instance().ShowCanvas(actorId); });
    // Watches the same asset for a failure; load is copied into the lambda because Failed is asked
    // after this function has returned.
    auto load = AddressableAssetLoadManager::GetAddressableGameObject("RecruitCanvas");
    load.handle.Then([load] {
        if (load.Failed()) Scene::Load();
    });
}

void RecruitCanvas::ShowCanvas(const std::string& actorId) {
    _actorId = actorId;
    // Noted before anything changes: he is the one who may stay, and the one the way home goes
    // back to.
    _lastActorId = BattleInstanceManager::instance().playerActor->actorId;
    if (PlayerActor* known = BattleInstanceManager::instance().GetCachedPlayerActor(actorId)) {
        _playerActor = known;
        known->object().SetActive(true);
    }
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().object().SetActive(false);
    SkillSlotCanvas::instance().HideSkillSlot();
    SetInfoCameraMode(true, actorId);
    BattleResultCanvas::MakeRoom();
    if (_playerActor)
        Present(*_playerActor);
    else
        AddressableAssetLoadManager::GetAddressableGameObject(
            CharacterData::GetAddressByActorId(actorId), Bind([this](const Ref<SceneObject>& prefab) {
                if (auto* actor = Instantiate(prefab)->Get<PlayerActor>()) Present(*actor);
            }));
    RefreshInfo();
}

/// How he fights has just been seen, or will be: here he stands still.
void RecruitCanvas::Present(PlayerActor& actor) {
    _playerActor = actor;
    OnLoadedPlayerActor(false);
    actor.actionController->animator->Play(Animator::Hash("Idle"));
    // Somebody else's size must not count, so measuring starts anew.
    _figure.reset();
    _isPosed = false;
    BattleInstanceManager::instance().GetCachedObject(effectPrefab, rootOffsetPosition, kNoRotation);
}

/// As for a photograph: however tall he is and whatever he carries, all of him is between the wallet and the title.
void RecruitCanvas::OnLateUpdate() {
    constexpr float kAir = 1.1f, kSides = 0.92f;
    // exchange returns the old flag: the first late update after Present only sets it, and
    // measuring begins with the next, which gives Idle a frame to take hold. It stands last, so
    // the flag waits until hero and camera are there.
    if (!_playerActor || !CustomFollowCamera::Exists() || !std::exchange(_isPosed, true)) return;
    const Transform& hero = _playerActor->transform();
    const Bounds now = BoundsOf(hero.object(), hero);
    _figure = _figure ? _figure->With(now) : now;  // he breathes, the picture doesn't
    const auto edge = [](const Rect& rect, const Vec2& corner) {
        return rect.transform().TransformPoint(Vec3(corner, 0)).y;
    };
    const Vec2 screen(Screen::size());
    const float low = edge(*titleRect, titleRect->area().max), high = edge(*walletRect, walletRect->area().min);
    // The tighter of height and width decides. A room of 660 pixels, a hero 2 m tall and 1 m wide
    // and a screen 1000 wide give min(660 / 2.2, 920 / 1) = 300 pixels a metre.
    const float pixelsOfMetre =
        std::min((high - low) / (kAir * _figure->size().y), kSides * screen.x / _figure->size().x);
    Transform& eye = CustomFollowCamera::instance().transform();
    // The distance stays and the angle of view does the scaling: on a screen 1200 high, 300 pixels
    // a metre from 2 m away need 2 * atan(600 / 600), which is 90 degrees.
    const float away = Length(StageCamera::view().position - hero.position());
    CustomFollowCamera::instance().Need<Camera>().fieldOfView =
        2 / kDegrees * std::atan(screen.y / 2 / (pixelsOfMetre * away));
    // How far the middle of the room lies above that of the screen, in metres at the hero: with a
    // room from 340 to 1000 on a screen 1200 high, (670 - 600) / 300 = 0.23. The camera goes down
    // by as much, so that he appears higher.
    const float above = ((high + low) / 2 - screen.y / 2) / pixelsOfMetre;
    const Vec3 middle = hero.TransformPoint({_figure->center().x, _figure->center().y, 0});
    eye.SetPosition(middle - eye.forward() * away - eye.up() * above);
}

void RecruitCanvas::RefreshInfo() {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(_actorId);
    if (!row) return;
    // The first companion comes with a note and a tooltip of its own instead of the question who
    // walks and the tooltip behind his name.
    const bool first = _actorId == kFirstCompanion;
    SetLocalizedText(characterNameText, GetString(row->nameId));
    SetLocalizedText(storyText, GetString(row->storyId));
    SetLocalizedText(useText, HeroChoice::UseOf(_actorId));
    characterNameTextButton->interactable = !first;
    characterNameButtonImage->SetActive(!first);
    acceptingDescTransform->SetActive(first);
    whoObject->SetActive(!first);
    SetLocalizedText(acceptingNoteText, GetString("GameUI_Chp1AcceptingNote"));
    choices->Ask({.stays = _lastActorId,
                  .leads = _actorId,
                  .findWay =
                      [this](const std::string&) {
                          return HeroChoices::Way{
                              WayOn::IsOpen() ? GatePillar::TellWhereTo() : GetString("GameUI_BackToLobby"),
                              WayOn::IsOpen(), _actorId == kFirstCompanion};
                      },
                  .answer = Bind([this](const std::string& actorId, bool buysLevels) {
                      WalkNextWith(actorId, WayOn::IsOpen(), buysLevels);
                  })});
    if (useText->text.empty()) {  // else an empty line would lie below his words
        Rect& story = storyText->Need<Rect>();
        story.SetOffsets({story.offsetMin().x, useText->Need<Rect>().offsetMin().y}, story.offsetMax());
    }
    constexpr float kRowOfLevels = 84;
    // Asked only after Ask, which gives the choices what they offer; without the row of levels the
    // sheet comes to rest 84 lower.
    if (!choices->OffersLevels()) rise->to.y = -kRowOfLevels;
}

void RecruitCanvas::OnClickDescButton() {
    if (const ActorTableData* row = TableDataManager::instance().FindActorTableData(_actorId))
        TooltipCanvas::Show(true, TooltipCanvas::Top, GetString(row->descId), kTooltipWidth,
                            characterNameText->object(), {0, 35});
}

void RecruitCanvas::OnClickDetailButton() {
    TooltipCanvas::Show(true, TooltipCanvas::Top, GetString("GameUI_Chp1AcceptingDesc"), kTooltipWidth,
                        acceptingDescTransform, {0, 30});
}

void RecruitCanvas::OnClickHomeButton() {
    WalkNextWith(_lastActorId, false, false);
}

void RecruitCanvas::WalkNextWith(const std::string& actorId, bool setsOut, bool buysLevels) {
    // The newcomer has been seen whatever the answer, so it is _actorId here and not the chosen
    // actorId.
    UnseenHeroes::Remove(_actorId);
    GatePillar::KeepWhoWalks(PlayerData::instance().selectedChapter);
    const auto leave = [](Action firstStep) {
        NextScene::instance().firstStep = std::move(firstStep);
        Scene::Load();
    };
    // Captured by value, because go may run only after the reply to a request, when the locals are
    // gone. Setting out hands leave to WayOn, which passes it the first step; otherwise that is
    // empty and the next scene opens without one.
    const Action go = [=] { setsOut ? WayOn::Begin(buysLevels, leave) : leave({}); };
    // No request when the hero stays the same.
    if (PlayerData::instance().mainCharacterId == actorId) return go();
    PlayFabApiManager::instance().RequestSelectMainCharacter(actorId, go);
}
