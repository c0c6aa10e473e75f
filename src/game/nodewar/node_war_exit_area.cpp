/*
 * Runs the exit from the player's first touch to the victory. The touch starts the healing circle,
 * the damage outside of it and the counter; from then on each update measures the circle first and
 * then hurts or heals by it. Fallen monsters raise the counter, and the last one starts a routine
 * that darkens the world, waits, and succeeds only if the player is still alive. An arrow follows
 * the player in the late update until the exit has succeeded. Success stops the updates and hides
 * the display.
 */
#include "game/nodewar/node_war_exit_area.h"

#include "data/text_format.h"
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/dialogs/flash_canvas.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/environment_setting.h"
#include "game/battle/field/player_side.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/lens_dirt.h"

namespace {

constexpr float kOutAreaDamageTimeMin = 3, kOutAreaDamageTimeMax = 8;
constexpr float kOutAreaMultiAtk = 1.5f;
// Range and scale belong together: an effect scaled to 4 in x stands for a circle of radius 9.
constexpr float kBaseHealAreaRange = 9;
constexpr float kBaseHealAreaScaleX = 4;
constexpr float kHealAreaTick = 1.25f;

PlayerActor& Player() {
    return *BattleInstanceManager::instance().playerActor;
}

void Show(const Ref<SceneObject>& effect, const Vec3& position, SceneObject* parent = nullptr) {
    BattleInstanceManager::instance().GetCachedObject(effect, position, kNoRotation, parent);
}

void ShowWarning(const char* stringId) {
    BattleToastCanvas::instance().ShowToast(GetString(stringId), 2.5f);
}

float DrawOutAreaTime() {
    return Random::global().Range(kOutAreaDamageTimeMin, kOutAreaDamageTimeMax);
}

}  // namespace

void NodeWarExitArea::Describe(Fields& fields) {
    using N = NodeWarExitArea;
    fields.Add<&N::areaOverTransform, &N::areaHealEffectPrefab, &N::sacrificeEffectPrefab,
               &N::outAreaAttackEffectPrefab, &N::areaActiveEffectPrefab, &N::canvasGroup, &N::sacrificeCountText,
               &N::healAreaEffectTransform, &N::arrowIndicatorPrefab>();
}

void NodeWarExitArea::OnStart() {
    canvasGroup->alpha = 0;
    // The arrow is an object of its own in the scene, not a child of the exit, and is therefore
    // moved to the player by hand.
    _arrowIndicatorTransform = Instantiate(arrowIndicatorPrefab, Player().transform().position(), kNoRotation);
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(Player().actorId);
    // Without a row the base is the full 100, so the last monsters are announced only when none is
    // missing.
    _currentLastCountBase = row ? row->nodeWarLastCount : SacrificeMax;
}

void NodeWarExitArea::OnUpdate() {
    if (_triggerEntered && !_killProcessed) UpdateSacrificeArea();
}

/// Shows the way as long as the exit is not in sight.
void NodeWarExitArea::UpdateArrowIndicator() {
    if (!_arrowIndicatorTransform || !_arrowIndicatorTransform->activeSelf()) return;
    constexpr float kNear = 3, kTurnSpeed = 4;
    Transform& arrow = _arrowIndicatorTransform->transform;
    arrow.SetPosition(Player().transform().position());
    const Vec3 way = Flat(transform().position() - arrow.position());
    // Turns by a share of the remaining angle: at 0.02 seconds a frame that is 4 times 0.02, or 8
    // percent, so the arrow slows down as it nears the direction.
    arrow.SetRotation(Slerp(arrow.rotation(), LookRotation(way), kTurnSpeed * Time::delta()));
    // Only the child is hidden near the exit. The arrow itself stays active, so the test at the
    // top lets it go on and the child can come back; success switches off the arrow as a whole.
    _arrowIndicatorTransform->children().front()->SetActive(SquaredLength(way) >= kNear * kNear);
}

// ---- The player has come

void NodeWarExitArea::OnTriggerEnter(Collider& other) {
    // Works once. A touch by something else, or during loading, leaves the flag alone, so the
    // player can still set it off later.
    if (_triggerEntered || !FindPlayerSideActor(other) || DelayedLoadingCanvas::IsShow()) return;
    _triggerEntered = true;
    areaOverTransform->SetActive(true);
    BattleManager::instance().OnTryActiveExitArea();
    canvasGroup->alpha = 1;
    RefreshSacrificeCount();
    healAreaEffectTransform->SetActive(true);
    // Drawn here because the field starts at 0, which would hurt him in the first frame outside.
    _outAreaRemainTime = DrawOutAreaTime();
    Run(ShowHint(this));
}

// Fifteen seconds after the touch the player is told about the healing, unless the exit has been
// won by then.
Routine NodeWarExitArea::ShowHint(Ref<NodeWarExitArea> self) {
    co_await Seconds(15);
    if (!self->_killProcessed) ShowWarning("GameUI_NodeWarPortalHealWeak");
}

bool NodeWarExitArea::IsInHealAreaRange() const {
    // Height does not count. Before the first measurement the range is 0, and as the comparison is
    // strict, nobody is inside.
    return Length(Flat(Player().transform().position() - transform().position())) < _lastHealAreaWorldRange;
}

void NodeWarExitArea::UpdateSacrificeArea() {
    // Measured anew in each update because the effect may change its size: a scale of 2 gives 2 /
    // 4 * 9 = 4.5. It must come before the question whether the player is inside.
    _lastHealAreaWorldRange =
        healAreaEffectTransform->transform.localScale().x / kBaseHealAreaScaleX * kBaseHealAreaRange;
    const bool inArea = IsInHealAreaRange();
    if (!inArea) UpdateOutArea();
    UpdateHeal(inArea);
}

void NodeWarExitArea::UpdateOutArea() {
    // Shown once. With all sacrifices made it is skipped, and the flag then stays as it was.
    if (_sacrificeCount < SacrificeMax && !std::exchange(_outAreaForText, true))
        ShowWarning("GameUI_NodeWarWarningOutside");
    // Runs only while he is outside. If 5 seconds were drawn and he returns after 2, the remaining
    // 3 wait for his next step out.
    _outAreaRemainTime -= Time::delta();
    if (_outAreaRemainTime > 0) return;
    // Added, not set, so the overshoot counts: at -0.01 a draw of 4 leaves 3.99.
    _outAreaRemainTime += DrawOutAreaTime();
    AffectorValueLevelTableData damage;
    damage.fValue1 = kOutAreaMultiAtk;
    damage.iValue1 = 1;
    // There is no table row and no attacker for this damage, so the values are filled in by hand
    // and the player is passed as the source too.
    Player().affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CollisionDamage, damage, &Player());
    Show(outAreaAttackEffectPrefab, Player().transform().position());
}

void NodeWarExitArea::UpdateHeal(bool inArea) {
    // The beat goes on inside and outside alike. Who steps in waits for the next beat, up to about
    // 1.25 seconds, and a beat that falls while he is outside is lost.
    if (_healAreaTickRemainTime > 0) {
        _healAreaTickRemainTime = std::max(_healAreaTickRemainTime - Time::delta(), 0.f);
        return;
    }
    _healAreaTickRemainTime += kHealAreaTick;
    if (!inArea) return;
    HealAffector::Apply(Player(), 0.1f);
    Show(areaHealEffectPrefab, Player().transform().position(), &Player().object());
    if (!std::exchange(_inAreaForEffect, true)) FlashCanvas::Flash(0.6f, 1);
}

// ---- Monsters fall

void NodeWarExitArea::RefreshSacrificeCount() {
    sacrificeCountText->text = FormatText("{0:N0} / {1:N0}", {_sacrificeCount, SacrificeMax});
}

void NodeWarExitArea::OnSacrifice(MonsterActor& monsterActor) {
    // Monsters that fall after the hundredth no longer count, so the line that starts the
    // activation is reached with a full counter only once.
    if (_sacrificeCount >= SacrificeMax) return;
    ++_sacrificeCount;
    Show(sacrificeEffectPrefab, monsterActor.transform().position());
    RefreshSacrificeCount();
    if (_sacrificeCount == SacrificeMax && !std::exchange(_processing, true)) Scheduler::Run(ActiveProcess(this));
}

/// Darkens the world and lets it glow, as long as the exit awakes.
void NodeWarExitArea::ShowActivation(bool show) {
    // Does nothing if the state is already as asked. So OnDisabled may call it without having
    // darkened anything, and the light is not reset twice.
    if (std::exchange(_activationShown, show) == show) return;
    if (show)
        EnvironmentSetting::SetGlobalLightIntensityRatio(0.4f, 0, 5);
    else
        EnvironmentSetting::ResetGlobalLightIntensityRatio(3);
    ShowLensDirt(show);
}

/// Also when the player goes home meanwhile: else it would be dark there.
void NodeWarExitArea::OnDisabled() {
    ShowActivation(false);
}

/// The exit awakes. Only who still lives then has won.
Routine NodeWarExitArea::ActiveProcess(Ref<NodeWarExitArea> self) {
    SoundManager::instance().StopBGM(1.5f);
    self->ShowActivation(true);
    Instantiate(self->areaActiveEffectPrefab, self->transform().position(), kNoRotation);
    co_await Seconds(2.8f);
    const auto isLost = [] { return Player().actorStatus->IsDie(); };
    if (!self) co_return;
    // Asked twice, here and after the fade, because the player may die during either wait. Both
    // ways out give the light back and leave the exit without success.
    if (isLost()) {
        self->ShowActivation(false);
        self->_processing = false;
        co_return;
    }
    FadeCanvas::instance().FadeOut(0.2f, 0.7f, false);
    co_await Seconds(0.2f);
    if (!self) co_return;
    // The light returns while the screen is faded, so the change is covered.
    self->ShowActivation(false);
    self->_processing = false;
    if (isLost()) {
        FadeCanvas::instance().FadeIn(0.4f);
        co_return;
    }
    self->Succeed();
    FadeCanvas::instance().FadeIn(0.6f);
}

void NodeWarExitArea::Succeed() {
    // The decision is passed on first. The counter is full by now, so monsters that die because of
    // it do not change the number shown.
    BattleManager::instance().OnSuccessExitArea();
    // Ends healing and damage in OnUpdate and keeps the late hint from appearing.
    _killProcessed = true;
    for (const Ref<SceneObject>& shown : {_arrowIndicatorTransform, areaOverTransform, healAreaEffectTransform})
        shown->SetActive(false);
    canvasGroup->alpha = 0;
}
