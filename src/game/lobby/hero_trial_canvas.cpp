/*
 * Lets a hero fight two short bouts on the battlefield and then hands control on. Begin starts
 * Prepare, which loads the prefabs, opens the canvas, clears the field and puts the hero where the
 * player's actor stands; if a load fails, it goes straight to the callback instead. Lead then runs
 * the two fights between Enter and Leave. The routines share _hero and _hasEnough, which the
 * button sets and the fights and pauses look at.
 */
#include "game/lobby/hero_trial_canvas.h"

#include <algorithm>
#include <array>

#include "data/actor_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/drop_in.h"
#include "game/battle/field/ground.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/sequential_monster.h"
#include "game/battle/targeting_processor.h"
#include "game/run/battle_mode_processor_base.h"
#include "game/run/result/battle_result_canvas.h"

namespace {

using Foes = std::vector<Ref<MonsterActor>>;

constexpr float kHeight = 3;  // from which everybody comes down

/// As the hero sees them, around the middle of their group.
constexpr std::array<Vec3, 7> kFlock{
    {{0, 0, 0}, {-1, 0, 0.3f}, {1, 0, 0.3f}, {-2, 0, 1.1f}, {2, 0, 1.1f}, {-0.6f, 0, -1.1f}, {0.6f, 0, -1.1f}}};

/// Fights count for nothing from then on, and those who fight are counted anew.
void EndWalk() {
    BattleManager::instance().Initialize(std::make_unique<BattleModeProcessorBase>());
}

/// Nothing of the walk is left there: neither who fights, nor what still flies, nor who would still have come.
void ClearField() {
    // Runs twice in a trial: from Prepare before the hero is made, and from Leave when the fights
    // are over.
    BattleManager::instance().OnPreInstantiateMap();
    EndWalk();  // nobody wins it by that
    std::vector<SequentialMonster*> waves;
    for (const SceneObject* root : Scene::roots()) root->GetAllInChildren(waves);
    for (SequentialMonster* wave : waves) wave->object().SetActive(false);
    BattleInstanceManager::instance().FinalizeAllMonsters();
}

/// Up the screen if there is room, where his blows reach without a step.
Vec3 FindRoom(const PlayerActor& hero) {
    constexpr float kNearest = 1.8f, kFarthest = 4, kReached = 0.8f, kAround = 2, kTurn = 45;
    // A range of 3 gives 2.4, a range of 1 is raised to 1.8, and a range of 10 is cut to 4.
    const float away = std::clamp(hero.playerAI->currentAttackRange() * kReached, kNearest, kFarthest);
    const Vec3 place = hero.transform().position();
    const Ref<Ground>& ground = BattleInstanceManager::instance().currentGround;
    // Straight ahead comes first, then 45 degrees to either side, and so on until right behind
    // him; the first free place wins.
    for (float turn = 0; turn <= 180; turn += kTurn)
        for (const float side : {1.f, -1.f}) {
            const Vec3 way = AngleAxis(side * turn, kUp) * kForward;
            // The bound is tested 2 beyond the middle, because the two at the back of the flock
            // stand 1.1 farther away than it. Without a ground there is no bound to keep.
            const bool isInside = !ground || ground->IsInQuadBound(place + way * (away + kAround));
            if (isInside && !TargetingProcessor::CheckWall(place, place + way * away, 0.3f)) return place + way * away;
        }
    // With no free direction he gets them straight ahead all the same, so a fight always has a
    // place.
    return place + kForward * away;
}

Foes Call(const PlayerActor& hero, std::span<const Ref<SceneObject>> prefabs) {
    const Vec3 middle = FindRoom(hero);
    const Quat facing = LookRotation(hero.transform().position() - middle);
    Foes foes;
    for (std::size_t i = 0; i < prefabs.size(); ++i) {
        foes.push_back(BattleInstanceManager::instance()
                           .GetCachedObject(prefabs[i], middle + facing * kFlock.at(i), facing)
                           ->Get<MonsterActor>());
        foes.back()->summonMonster = true;  // leaves nothing behind
        DropIn(*foes.back(), kHeight, 0, nullptr);
    }
    return foes;
}

// A Ref that has become empty counts as fallen, and so does an empty list, which ends a fight
// without foes at once.
bool HaveFallen(const Foes& foes) {
    return std::ranges::all_of(foes, [](const Ref<MonsterActor>& foe) { return !foe || foe->actorStatus->IsDie(); });
}

}  // namespace

void HeroTrialCanvas::Describe(Fields& fields) {
    using H = HeroTrialCanvas;
    fields.Add<&H::nameText, &H::lessonText, &H::OnClickEnough>();
}

// Has to hold before Begin is called, since Lead takes the last foe without asking whether there
// is one.
bool HeroTrialCanvas::IsFor(const ActorTableData& actor) {
    return !actor.trialFoes.empty();
}

// Only the address of the row is kept, so the row must live until `then` has been called.
void HeroTrialCanvas::Begin(const ActorTableData& actor, Action then) {
    Scheduler::Run(Prepare(&actor, std::move(then)));
}

/// The result stays until everything is there. What cannot be loaded is left out.
Routine HeroTrialCanvas::Prepare(const ActorTableData* actor, Action then) {
    // All loads are started before the first is awaited, so they run side by side.
    std::vector<AsyncOperationGameObjectResult> loads;
    for (const std::string& foe : actor->trialFoes)
        loads.push_back(AddressableAssetLoadManager::GetAddressableGameObject(foe));
    auto hero = AddressableAssetLoadManager::GetAddressableGameObject(actor->prefabAddress);
    auto screen = AddressableAssetLoadManager::GetAddressableGameObject("HeroTrialCanvas");
    for (const AsyncOperationGameObjectResult& load : loads) co_await load;
    co_await hero;
    co_await screen;
    // One failure is enough to skip the whole trial. Nothing on the field has been touched yet, so
    // `then` can follow directly.
    if (hero.Failed() || screen.Failed() || std::ranges::any_of(loads, &AsyncOperationGameObjectResult::Failed))
        co_return then();
    // The order of the table is kept, because Lead takes the last entry for the flock.
    std::vector<Ref<SceneObject>> foes;
    for (const AsyncOperationGameObjectResult& load : loads) foes.push_back(load.Result());
    // Everything is captured by copy, as this routine may have ended when the canvas is there.
    UIInstanceManager::instance().ShowCanvasAsync("HeroTrialCanvas", [=] {
        const Vec3 place = BattleInstanceManager::instance().playerActor->transform().position();
        BattleResultCanvas::MakeRoom();
        ClearField();
        instance()._hero = Instantiate(hero.Result(), place, kNoRotation)->Get<PlayerActor>();
        instance().Run(Lead(&instance(), actor, foes, then));
    });
}

Routine HeroTrialCanvas::Lead(Ref<HeroTrialCanvas> self, const ActorTableData* actor,
                              std::vector<Ref<SceneObject>> foes, Action then) {
    // The first two are pauses in seconds; the other three go to Fight as its attacks.
    constexpr float kPause = 0.3f, kLastBlow = 0.6f, kAlone = 4, kInCompany = 1.2f, kInFlock = 1.5f;  // attacks
    SetLocalizedText(self->nameText, GetString(actor->nameId));
    SetLocalizedText(self->lessonText, GetString(actor->descId));
    self->_hasEnough = false;
    co_await NextFrame();  // from then on he has his status
    self->Enter();
    // Taken before pop_back, which removes that foe from the first fight. With A, B and C in the
    // table, A and B come first and then seven of C; with A alone, the first fight is empty and
    // the seven follow.
    const std::vector<Ref<SceneObject>> flock(kFlock.size(), foes.back());
    foes.pop_back();
    Routine first = Fight(self, foes, foes.size() == 1 ? kAlone : kInCompany);
    co_await first;
    co_await Seconds(self->_hasEnough ? 0 : kPause);

    SetLocalizedText(self->lessonText, GetString(actor->ultimateId));
    ActorStatus& status = *self->_hero->actorStatus;
    // Adds just what is missing, so that his ultimate is ready for the flock: at 30 of 100 it
    // would be 70.
    status.AddSP(status.GetValue(eActorStatus::MaxSp) - status.GetSP());
    Routine second = Fight(self, flock, kInFlock);
    co_await second;
    co_await Seconds(self->_hasEnough ? 0 : kLastBlow);
    // Reached after a touch on the button too, because that only shortens the fights and pauses.
    self->Leave();
    then();
}

/// Until they have fallen, or his ultimate has shown what it does.
Routine HeroTrialCanvas::Fight(Ref<HeroTrialCanvas> self, std::vector<Ref<SceneObject>> prefabs, float attacks) {
    constexpr double kLongest = 12, kAfterUltimate = 2.5;
    // After a touch during the first fight, the flock is not even called.
    if (self->_hasEnough) co_return;
    const Foes foes = Call(*self->_hero, prefabs);
    co_await NextFrame();  // from then on they have theirs
    for (const Ref<MonsterActor>& foe : foes) foe->actorStatus->ChangeExperienceMode(*self->_hero, attacks);
    double ends = Time::now() + kLongest;
    co_await Until([self, &foes, &ends] {
        // The end can only move closer. If the ultimate is first seen 3 after the start, the end
        // falls from 12 to 5.5, and later frames of it change nothing; first seen at 11, it leaves
        // the end at 12.
        if (self->_hero->actionController->mecanimState->IsState(eMecanimState::Ultimate))
            ends = std::min(ends, Time::now() + kAfterUltimate);
        return self->_hasEnough || HaveFallen(foes) || self->_hero->actorStatus->IsDie() || Time::now() > ends;
    });
}

// Does nothing outside a trial, so callers need not ask first. The toast is switched off only if
// there is one.
void HeroTrialCanvas::TellIfShown(const std::string& stringId) {
    if (!IsShown()) return;
    SetLocalizedText(instance().lessonText, GetString(stringId));
    if (BattleToastCanvas::Exists()) BattleToastCanvas::instance().object().SetActive(false);
}

void HeroTrialCanvas::Enter() {
    // Set before EndWalk, so he is already known there when the battle manager is initialized
    // again.
    BattleInstanceManager::instance().experienceActor = _hero;
    EndWalk();
    CustomFollowCamera::instance().targetTransform = _hero->object();
    SkillSlotCanvas::instance().object().SetActive(true);
    SkillSlotCanvas::instance().InitializeSkillSlot(*_hero);
    SoundManager::instance().PlayBattleBgm(_hero->actorId, 0.5f);
    DropIn(*_hero, kHeight, 0, BattleManager::instance().playerSpawnEffectPrefab);
}

// The field is emptied while he is still the experienceActor. He is resurrected because a fight
// also ends when he dies, and the time scale goes back to 1 whatever the fight has left it at.
void HeroTrialCanvas::Leave() {
    ClearField();
    SkillSlotCanvas::instance().HideSkillSlot();
    if (BattleToastCanvas::Exists()) BattleToastCanvas::instance().object().SetActive(false);
    BattleInstanceManager::instance().experienceActor = nullptr;
    _hero->Resurrect();
    Time::SetScale(1);
    object().SetActive(false);
}

// Only leaves a mark; Fight sees it at its next check, and Lead then goes through to Leave without
// pauses.
void HeroTrialCanvas::OnClickEnough() {
    _hasEnough = true;
}
