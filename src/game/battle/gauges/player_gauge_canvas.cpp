/*
 * Keeps the hero's health bar over his head and decides when it is seen. OnChangedHP compares the
 * new ratio with the last one to tell a loss from a gain, and starts the damage screen, the sounds
 * and the trail. OnLateUpdate places the bar, moves the trail and fades the bar at full health.
 * The static methods measure other gauges and words against the place and scale it last stored.
 */
#include "game/battle/gauges/player_gauge_canvas.h"

#include "engine/core/game_time.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/energy_bar.h"
#include "game/account/client_save_data.h"
#include "game/basics/sound/sound_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/damage_canvas.h"
#include "game/battle/player_actor.h"

namespace {

constexpr float kLateFillDelay = 0.9f;
constexpr float kAlphaDelayTime = 5;
constexpr float kAlphaFadeTime = 0.5f;
constexpr float kDamageScreenTime = 1.2f;
constexpr float kLowHealth = 0.3f;

/// One mark of the bar stands for so much health: more of it gives more marks, ever more slowly.
float SegmentFor(float maxHp) {
    // The logarithm is the natural one. 100 health gives about 3.8 marks of 26 each, 1000 about
    // 6.6 marks of 151. Below about 4.6 health the formula gives no marks, and a mark is worth 1.
    const float marks = std::log(std::max(maxHp, 1.f)) * 1.2332f - 1.8884f;
    return marks > 0 ? std::max(maxHp / marks, 1.f) : 1;
}

/// Eyes are on the foes. What strikes a wall sounds otherwise, and a fall has its own sound.
void LetHearLoss(float before, float now) {
    constexpr const char* kHurt = "Hurt";
    SoundManager& sounds = SoundManager::instance();
    if (now <= 0) return;
    // It sounds on crossing the limit: from 0.35 to 0.25 it plays, from 0.25 to 0.2 it does not.
    if (now < kLowHealth && before >= kLowHealth) sounds.PlaySFX("LowHealth");
    if (sounds.CheckSameFrameSound(kHurt)) return;
    sounds.RegisterCharacterSound(kHurt);
    sounds.PlaySFX(kHurt);
}

}  // namespace

void PlayerGaugeCanvas::Describe(Fields& fields) {
    fields.Add<&PlayerGaugeCanvas::canvasGroup, &PlayerGaugeCanvas::offsetRootObject, &PlayerGaugeCanvas::energyBar,
               &PlayerGaugeCanvas::lowHeart, &PlayerGaugeCanvas::lowFill>();
}

void PlayerGaugeCanvas::OnEnabled() {
    _lateFillDelayRemainTime = 0;
    // Makes the next OnChangedHP start afresh from the health it finds, instead of comparing it
    // with that of an earlier use.
    _initialized = false;
    canvasGroup->alpha = kAlpha;
}

void PlayerGaugeCanvas::InitializeGauge(PlayerActor& playerActor) {
    const ActorStatus& status = *playerActor.actorStatus;
    // The worth of a mark is fixed here, while ShowValue updates the maximum: health gained later
    // adds marks and leaves their worth alone.
    energyBar->segment = SegmentFor(status.GetMaxHpWithoutLevelPack());
    ShowValue(playerActor);
    energyBar->damage = 0;
    _lastRatio = status.GetHPRatio();
    _lastMaxValue = energyBar->maxValue();
    _place.Follow(playerActor);
    _initialized = true;
}

void PlayerGaugeCanvas::ShowValue(const PlayerActor& playerActor) {
    const ActorStatus& status = *playerActor.actorStatus;
    energyBar->SetMaxValue(status.GetValue(eActorStatus::MaxHp));
    energyBar->SetValue(status.GetHP());
    // This must come before the fill is exchanged below, or a hero who starts with low health
    // would have the low fill kept as his usual one.
    if (!_usualFill) _usualFill = energyBar->fill;
    const bool isLow = status.GetHPRatio() < kLowHealth;
    energyBar->fill = isLow ? lowFill : _usualFill;
    lowHeart->SetActive(isLow);
}

void PlayerGaugeCanvas::OnChangedHP(PlayerActor& playerActor) {
    // The first call sets _lastRatio to the present ratio, so it counts neither as a loss nor as a
    // gain.
    if (!_initialized) InitializeGauge(playerActor);
    // A new delay starts when the trail has caught up and no delay is running. Blows 0.3 seconds
    // apart thus share one wait of 0.9 seconds instead of putting it off each time.
    const bool trailRests = energyBar->IsDamageZero() && _lateFillDelayRemainTime <= 0;
    ShowValue(playerActor);
    const float ratio = playerActor.actorStatus->GetHPRatio();
    // Also what he gains: nobody comes back weaker than he left, and who rises again must not be taken for fallen.
    if (ratio != _lastRatio && !ClientSaveData::instance().IsLoadingInProgressGame())
        ClientSaveData::instance().hpRatio = ratio;
    // At full health a larger maximum leaves the ratio at 1, as from 100 of 100 to 120 of 120, so
    // the maximum is compared too.
    if (ratio > _lastRatio || (ratio == 1 && _lastRatio == 1 && energyBar->maxValue() > _lastMaxValue)) {
        ShowGauge();
    } else {
        if (ratio < _lastRatio && !ClientSaveData::instance().IsLoadingInProgressGame()) {
            DamageCanvas::instance().ShowDamageScreen(kDamageScreenTime, _lastRatio - ratio);
            LetHearLoss(_lastRatio, ratio);
        }
        if (trailRests) _lateFillDelayRemainTime = kLateFillDelay;
    }
    _lastRatio = ratio;
    _lastMaxValue = energyBar->maxValue();
}

void PlayerGaugeCanvas::ShowGauge() {
    offsetRootObject->SetActive(true);
    canvasGroup->alpha = lowHeart->activeSelf() ? 1 : kAlpha;
    _alphaRemainTime = 0;
    _alphaFadeRemainTime = 0;
}

void PlayerGaugeCanvas::OnLateUpdate() {
    _place.Apply(offsetRootObject->transform);
    // Comes after Apply, which sets the position anew each frame and would undo it.
    StayOnScreen();
    if (_lateFillDelayRemainTime > 0)
        _lateFillDelayRemainTime = std::max(_lateFillDelayRemainTime - Time::delta(), 0.f);
    else
        energyBar->UpdateLerpDamage();
    UpdateAlpha();
}

void PlayerGaugeCanvas::StayOnScreen() {
    constexpr float kHalfWidth = 80;
    Transform& gauge = offsetRootObject->transform;
    _scale = Need<Canvas>().scaleFactor();
    // At a scale of 1.5 the middle stays 120 pixels from either edge, so between 120 and 960 on a
    // screen 1080 wide.
    const float room = kHalfWidth * _scale;
    const Vec3 place = gauge.position();
    gauge.SetPosition({std::clamp(place.x, room, float(Screen::size().x) - room), place.y, place.z});
}

void PlayerGaugeCanvas::KeepClear(Transform& gauge) {
    constexpr float kWidth = 120, kBelow = -26, kAbove = 30;  // with its heart
    if (!IsShown()) return;
    const Vec2 way = WayTo(gauge);
    // The other gauge ends up exactly kAbove units higher than this one: from 10 units above it
    // rises by 20, which is 30 pixels at a scale of 1.5.
    if (std::fabs(way.x) < kWidth && way.y > kBelow && way.y < kAbove)
        gauge.SetPosition(gauge.position() + Vec3(0, kAbove - way.y, 0) * instance()._scale);
}

Vec3 PlayerGaugeCanvas::WayAside(const Transform& word, float width) {
    constexpr float kHalfGauge = 66, kHeight = 170, kAbove = 52;
    if (!IsShown()) return Vec3(0);
    const float scale = instance()._scale;
    const Vec2 way = WayTo(word);
    // What is still covered sideways, in pixels. At a scale of 2 a word 100 wide and 60 units
    // aside lacks 132 + 50 - 120 = 62. It leaves on the side where it already is, and to the right
    // from the very middle.
    const float missing = kHalfGauge * scale + width / 2 - std::fabs(way.x) * scale;
    if (missing <= 0 || way.y < -kHeight || way.y > kAbove) return Vec3(0);
    return {way.x < 0 ? -missing : missing, 0, 0};
}

float PlayerGaugeCanvas::WayUp(const Vec2& middle, const Vec2& half) {
    constexpr float kHalfGauge = 84, kAbove = 42, kHero = 130;
    if (!IsShown()) return 0;
    const float scale = instance()._scale;
    // Unlike WayTo this leads from the box to the gauge and stays in pixels, as both arguments
    // are.
    const Vec2 way = Vec2(instance().offsetRootObject->transform.position()) - middle;
    const bool isOverHim = way.y - kHero * scale < half.y && std::fabs(way.x) < half.x + kHalfGauge * scale;
    // The lower edge of the box comes to lie kAbove over the gauge. At a scale of 1, with the
    // gauge 10 above the middle and a half height of 20, the box rises by 10 + 42 + 20 = 72.
    return isOverHim ? std::max(way.y + kAbove * scale + half.y, 0.f) : 0;
}

bool PlayerGaugeCanvas::HidesHero(const Transform& gauge) {
    constexpr float kWidth = 75, kHeight = 170;  // of the tallest
    if (!IsShown()) return false;
    const Vec2 way = WayTo(gauge);
    return std::fabs(way.x) < kWidth && way.y <= 0 && way.y > -kHeight;
}

// Reaches further than HidesHero in each direction, and also above the gauge. A caller that treats
// the two differently has to ask HidesHero first.
bool PlayerGaugeCanvas::CrowdsHero(const Transform& gauge) {
    constexpr float kWidth = 195, kAbove = 170, kBelow = 190;
    if (!IsShown()) return false;
    const Vec2 way = WayTo(gauge);
    return std::fabs(way.x) < kWidth && way.y < kAbove && way.y > -kBelow;
}

Vec2 PlayerGaugeCanvas::WayTo(const Transform& gauge) {
    const PlayerGaugeCanvas& own = instance();
    // Dividing by the scale lets the limits of the callers hold at any resolution.
    return Vec2(gauge.position() - own.offsetRootObject->transform.position()) / own._scale;
}

void PlayerGaugeCanvas::UpdateAlpha() {
    // While health is missing or a boss is shown, this resets both timers each frame, so the wait
    // begins anew once neither holds.
    if (_lastRatio < 1 || BossMonsterGaugeCanvas::IsShow()) return ShowGauge();
    // An alpha of exactly kAlpha means shown and not yet fading. The first step of the fade lowers
    // it, which keeps the wait from starting again.
    if (_alphaRemainTime == 0 && canvasGroup->alpha == kAlpha) _alphaRemainTime = kAlphaDelayTime;
    if (_alphaRemainTime > 0) {
        _alphaRemainTime = std::max(_alphaRemainTime - Time::delta(), 0.f);
        if (_alphaRemainTime > 0) return;
        _alphaFadeRemainTime = kAlphaFadeTime;
    }
    if (_alphaFadeRemainTime <= 0) return;
    _alphaFadeRemainTime = std::max(_alphaFadeRemainTime - Time::delta(), 0.f);
    canvasGroup->alpha = kAlpha * _alphaFadeRemainTime / kAlphaFadeTime;
    if (_alphaFadeRemainTime == 0) offsetRootObject->SetActive(false);
}
