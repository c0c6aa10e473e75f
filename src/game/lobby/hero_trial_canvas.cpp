#include "game/lobby/hero_trial_canvas.h"

#include "engine/core/game_time.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/text.h"
#include "game/account/event_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/experience_canvas.h"
#include "game/hero/experience_ground.h"
#include "game/lobby/hero_choice.h"
#include "game/run/gate_pillar.h"

namespace {

constexpr float kFadeSeconds = 0.3f, kLastFallSeconds = 1;
constexpr double kLongestWay = 10, kLongestRounds = 40;  // seconds

bool IsOnStage(const std::string& actorId) {
    return CharacterListCanvas::IsShown() && CharacterListCanvas::instance().selectedPlayerActor() &&
           CharacterListCanvas::instance().selectedPlayerActor()->actorId == actorId;
}

void FellAll() {
    const std::vector<Ref<MonsterActor>> left = BattleInstanceManager::instance().GetLiveMonsterList();
    for (const Ref<MonsterActor>& monster : left) monster->actorStatus->AddHP(-monster->actorStatus->GetHP());
}

std::string TellSkill(const std::string& actorId) {
    return GetString(TableDataManager::instance().FindActorTableData(actorId)->descId);
}

template <class Screen>
void Close() {
    if (Screen::IsShown()) Screen::instance().object().SetActive(false);
}

void LeaveArena() {
    if (!ExperienceCanvas::Exists()) return;
    FellAll();
    ExperienceCanvas::instance().backButton->object().SetActive(true);
    Close<ExperienceCanvas>();
}

}  // namespace

void HeroTrialCanvas::Describe(Fields& fields) {
    using H = HeroTrialCanvas;
    fields.Add<&H::lessonObject, &H::nameText, &H::lessonText, &H::endingObject, &H::useText, &H::stayChoice,
               &H::leadChoice, &H::staySkillText, &H::leadSkillText, &H::OnClickEnough, &H::OnClickStayButton,
               &H::OnClickLeadButton>();
}

void HeroTrialCanvas::Begin(const std::string& actorId) {
    UIInstanceManager::instance().ShowCanvasAsync("HeroTrialCanvas", [actorId] {
        instance()._actorId = actorId;
        instance().Run(Lead(&instance()));
    });
}

/// The stage for heroes becomes the arena, and is the stage again when he has shown what he can do.
Routine HeroTrialCanvas::Lead(Ref<HeroTrialCanvas> self) {
    self->_shown = true;
    self->_hasEnough = false;
    self->lessonObject->SetActive(false);
    self->endingObject->SetActive(false);
    FadeCanvas::instance().FadeOut(kFadeSeconds);
    co_await Seconds(kFadeSeconds);
    UIInstanceManager::instance().ShowCanvasAsync("CharacterListCanvas", [self] {
        if (self) CharacterListCanvas::instance().OnClickListItem(self->_actorId);
    });
    const double latest = Time::unscaledNow() + kLongestWay;
    co_await Until([self, latest] { return IsOnStage(self->_actorId) || Time::unscaledNow() > latest; });
    if (!IsOnStage(self->_actorId)) co_return self->GoHome();
    co_await NextFrame();  // from then on he has his status
    UIInstanceManager::instance().ShowCanvasAsync("ExperienceCanvas");
    co_await Until([latest] { return ExperienceGround::IsShown() || Time::unscaledNow() > latest; });
    if (!ExperienceGround::IsShown()) co_return self->GoHome();

    ExperienceCanvas::instance().backButton->object().SetActive(false);
    ExperienceGround::instance().BeginRounds();
    FadeCanvas::instance().FadeIn(kFadeSeconds);
    self->ShowLesson();
    self->_latest = Time::now() + kLongestRounds;
    co_await Until([self] { return self->IsOver() || ExperienceGround::instance().IsLastRound(); });
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(self->_actorId);
    SetLocalizedText(self->lessonText, GetString(row->ultimateId));
    co_await Until([self] { return self->IsOver(); });

    co_await Seconds(self->_hasEnough ? 0 : kLastFallSeconds);
    FadeCanvas::instance().FadeOut(kFadeSeconds);
    co_await Seconds(kFadeSeconds);
    LeaveArena();
    co_await NextFrame();
    if (!CharacterListCanvas::IsShown()) co_return self->GoHome();
    CharacterListCanvas::instance().Need<Canvas>().SetEnabled(false);  // only its stage
    FadeCanvas::instance().FadeIn(kFadeSeconds);
    self->AskWhoWalks();
    CharacterListCanvas::instance().Cheer();
}

void HeroTrialCanvas::ShowLesson() {
    SetLocalizedText(nameText, GetString(TableDataManager::instance().FindActorTableData(_actorId)->nameId));
    SetLocalizedText(lessonText, TellSkill(_actorId));
    lessonObject->SetActive(true);
}

bool HeroTrialCanvas::IsOver() const {
    return _hasEnough || !ExperienceCanvas::IsShown() || ExperienceGround::instance().AreRoundsOver() ||
           Time::now() > _latest;
}

void HeroTrialCanvas::OnClickEnough() {
    _hasEnough = true;
}

void HeroTrialCanvas::AskWhoWalks() {
    const std::string& leader = PlayerData::instance().mainCharacterId;
    const bool isNewBetter = HeroChoice::DoesAsWell(_actorId, leader);
    lessonObject->SetActive(false);
    stayChoice->Show(leader, !isNewBetter);
    leadChoice->Show(_actorId, isNewBetter);
    HeroChoice::TellUse(*useText, _actorId);
    SetLocalizedText(staySkillText, TellSkill(leader));
    SetLocalizedText(leadSkillText, TellSkill(_actorId));
    endingObject->SetActive(true);
}

void HeroTrialCanvas::OnClickStayButton() {
    WalkNextWith(PlayerData::instance().mainCharacterId);
}

void HeroTrialCanvas::OnClickLeadButton() {
    WalkNextWith(_actorId);
}

void HeroTrialCanvas::WalkNextWith(const std::string& actorId) {
    GatePillar::KeepWhoWalks(PlayerData::instance().selectedChapter);
    if (PlayerData::instance().mainCharacterId == actorId) return GoHome();
    PlayFabApiManager::instance().RequestSelectMainCharacter(
        actorId, Bind([this, actorId] {
            if (PlayerActor* hero = BattleInstanceManager::instance().GetCachedPlayerActor(actorId))
                hero->OnChangedMainCharacter();
            GoHome();
        }));
}

void HeroTrialCanvas::GoHome() {
    if (_way.IsDone()) _way = Run(Return(this));
}

Routine HeroTrialCanvas::Return(Ref<HeroTrialCanvas> self) {
    FadeCanvas::instance().FadeOut(kFadeSeconds);
    co_await Seconds(kFadeSeconds);
    LeaveArena();
    co_await NextFrame();
    if (CharacterListCanvas::Exists()) CharacterListCanvas::instance().Need<Canvas>().SetEnabled(true);
    Close<CharacterListCanvas>();
    FadeCanvas::instance().FadeIn(kFadeSeconds);
    self->_shown = false;
    self->object().SetActive(false);
    EventManager::instance().OnCompleteLobbyEvent();
}
