#include "game/lobby/recruit_canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/animator.h"
#include "engine/core/scene.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/character_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/unseen_heroes.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_bonus_affectors.h"
#include "game/battle/affector/attack_state_affectors.h"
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
               &R::choices, &R::homeAlarmObject, &R::rise, &R::OnClickDescButton, &R::OnClickDetailButton,
               &R::OnClickHomeButton>();
}

void RecruitCanvas::Introduce(const std::string& actorId) {
    UIInstanceManager::instance().ShowCanvasAsync("RecruitCanvas", [actorId] { instance().ShowCanvas(actorId); });
    auto load = AddressableAssetLoadManager::GetAddressableGameObject("RecruitCanvas");
    load.handle.Then([load] {
        if (load.Failed()) Scene::Load();
    });
}

void RecruitCanvas::ShowCanvas(const std::string& actorId) {
    _actorId = actorId;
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

/// How he fights is better seen than told: the blow first that is his alone.
Routine RecruitCanvas::ShowBlows(Ref<RecruitCanvas> self) {
    constexpr float kAfterCheering = 1.9f, kBetweenTwo = 2.6f, kAside = 32;
    const Vec3 kBeside{-1.05f, 0, -0.7f};
    co_await Seconds(kAfterCheering);
    if (self)
        EchoAffector::ShowAt(*self->_playerActor->affectorProcessor,
                             self->_playerActor->transform().TransformPoint(kBeside));
    // Aside, or what he throws flies past the eye.
    if (self) {
        Transform& hero = self->_playerActor->transform();
        hero.SetRotation(AngleAxis(kAside, kUp) * hero.rotation());
    }
    for (bool isGreat = true; self; isGreat = !isGreat) {
        const PlayerActor& hero = *self->_playerActor;
        const int special = ChangeAttackStateAffector::SpecialAttack(*hero.affectorProcessor);
        hero.actionController->animator->CrossFade(special ? special : Animator::Hash(isGreat ? "Ultimate" : "Attack"),
                                                   0.1f);
        co_await Seconds(kBetweenTwo);
    }
}

void RecruitCanvas::Present(PlayerActor& actor) {
    _playerActor = actor;
    OnLoadedPlayerActor(false);
    Cheer();
    Run(ShowBlows(this));
    BattleInstanceManager::instance().GetCachedObject(effectPrefab, rootOffsetPosition, kNoRotation);
}

/// Whoever whirls in his great blow only sways here: a new face is to be seen, not a back.
void RecruitCanvas::KeepFacing(Transform& body) {
    constexpr float kSway = 15;
    const Quat& pose = body.localRotation();
    if ((pose * kUp).y <= 0) return;  // in a somersault
    const Vec3 forward = pose * kForward;
    const float turn = std::atan2(forward.x, forward.z);
    body.SetLocalRotation(AngleAxis(kSway * std::sin(turn) - turn / kDegrees, kUp) * pose);
}

/// Some leap higher than the picture, and hold up what they strike with: it rises with them and steps back.
void RecruitCanvas::OnLateUpdate() {
    constexpr float kMost = 3, kOver = 1.25f, kBack = 6;
    SceneObject* body = _playerActor ? _playerActor->object().FindInTree("root") : nullptr;
    if (!body || !CustomFollowCamera::Exists()) return;
    KeepFacing(body->transform);
    const float leap = body->transform.position().y - _playerActor->transform().position().y;
    Transform& camera = CustomFollowCamera::instance().transform();
    const float high = std::clamp(leap, 0.f, kMost);
    camera.SetPosition(StageCamera::view().position + kUp * (kOver * high) - camera.forward() * (kBack * high));
}

void RecruitCanvas::RefreshInfo() {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(_actorId);
    if (!row) return;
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
                      [this](const std::string& actorId) {
                          const bool setsOut = SetsOut(actorId);
                          return HeroChoices::Way{setsOut ? GatePillar::TellWhereTo() : GetString("GameUI_BackToLobby"),
                                                  setsOut};
                      },
                  .answer = Bind([this](const std::string& actorId, bool buysLevels) {
                      WalkNextWith(actorId, SetsOut(actorId), buysLevels);
                  })});
    constexpr float kRowOfLevels = 84;
    if (!choices->OffersLevels()) rise->to.y = -kRowOfLevels;
    if (WayOn::IsOpen() && WayOn::HasGiftsAtHome()) AlarmObject::Show(homeAlarmObject);
}

/// The first companion shows on the Landing how one grows.
bool RecruitCanvas::SetsOut(const std::string& actorId) const {
    return _actorId != kFirstCompanion && WayOn::IsOpenFor(actorId);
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
    UnseenHeroes::Remove(_actorId);
    GatePillar::KeepWhoWalks(PlayerData::instance().selectedChapter);
    const auto leave = [](Action firstStep) {
        NextScene::instance().firstStep = std::move(firstStep);
        Scene::Load();
    };
    const Action go = [=] { setsOut ? WayOn::Begin(buysLevels, leave) : leave({}); };
    if (PlayerData::instance().mainCharacterId == actorId) return go();
    PlayFabApiManager::instance().RequestSelectMainCharacter(actorId, go);
}
