/*
 * Shows one pooled word over an actor, from its start to its fade. InitializeText picks the text,
 * look, size and drift target and resets what the last use left behind. OnLateUpdate then follows
 * the actor, drifts the word towards its target and counts a timer down, at whose end the tween
 * starts that switches the object off. Words over monsters are brief: the same timer also fades
 * them, and GiveWay shortens it.
 */
#include "game/battle/gauges/floating_damage_text.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/layout.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/monster_actor.h"

namespace {

constexpr float kFirstPositionAniDuration = 1;
constexpr float kRescueSeconds = 2.5f;  // who fights for his life has no eye for quick words
constexpr float kDriftSpeed = 5;
// Many foes are struck at once: what is said over them is small and soon gone, so that words never pile up.
constexpr float kSize = 0.8f, kBriefSize = 0.66f, kBriefSeconds = 0.4f, kBriefFade = 0.2f;
constexpr float kCriticalSize = 1.15f;  // seldom, and of a great blow
constexpr float kLinesOverHead = 1.2f;  // of the hero's bar, which stays readable below
constexpr float kLinesOverFoe = 0.75f;  // of his bar
constexpr float kLinesOverBoss = 2.6f;  // his hat is higher than what is struck of him, and his face tells what he does

const char* WordOf(eFloatingDamageType type, const Actor& actor) {
    switch (type) {
        case eFloatingDamageType::Miss:
            return "GameUI_Miss";
        case eFloatingDamageType::Invincible:
            return actor.affectorProcessor->IsContinuousAffectorType(eAffectorType::InvincibleTortoise)
                       ? "GameUI_Shut"
                       : "GameUI_Invincible";
        case eFloatingDamageType::Headshot:
            return "GameUI_Headshot";
        case eFloatingDamageType::Immortal:
            return "GameUI_ImmortalWill";
        case eFloatingDamageType::ReduceContinuousDamage:
            return "GameUI_ReduceContinuousDmg";
        case eFloatingDamageType::DefenseStrongDamage:
            return actor.IsMonsterActor() ? "GameUI_Shut" : "GameUI_DefenseStrongDmg";
        case eFloatingDamageType::PaybackSp:
            return "GameUI_PaybackSp";
        case eFloatingDamageType::HealSpOnAttack:
            return "GameUI_HealSp";
        case eFloatingDamageType::Critical:
            return "GameUI_Critical";
    }
    return "";
}

}  // namespace

void FloatingDamageText::Describe(Fields& fields) {
    using F = FloatingDamageText;
    fields.Add<&F::damageText, &F::positionAnimationTransform, &F::alphaTweenAnimation, &F::look>();
}

void FloatingDamageText::InitializeText(eFloatingDamageType floatingDamageType, Actor& actor,
                                        const Vec3& targetPosition) {
    // The text comes first, since the height over the bar is counted in lines of it: Measure below
    // has to see the new words.
    SetLocalizedText(damageText, GetString(WordOf(floatingDamageType, actor)));
    _actor = &actor;
    _word = floatingDamageType;
    _place.Follow(actor);
    _place.Apply(transform());
    _isBrief = actor.IsMonsterActor();
    SetLook(floatingDamageType == eFloatingDamageType::Critical);
    if (!_isBrief) Layout::ArrangeAll();  // as wide as it is, it stays inside the picture from the start
    // A brief word ends its last use with alpha 0.
    look->alpha = 1;
    // Only _isBrief makes the cast valid, so it is tested first.
    const bool isBoss = _isBrief && static_cast<const MonsterActor&>(actor).bossMonster;
    const float lines = isBoss ? kLinesOverBoss : _isBrief ? kLinesOverFoe : kLinesOverHead;
    const Vec3 overHisBar(0, lines * damageText->Measure().y, 0);
    positionAnimationTransform->transform.SetLocalPosition(overHisBar);
    const float size = floatingDamageType == eFloatingDamageType::Critical ? kCriticalSize
                       : _isBrief                                          ? kBriefSize
                                                                           : kSize;
    positionAnimationTransform->transform.SetLocalScale(Vec3(size));
    // Start and target carry the same lift, so targetPosition is just the way that the word
    // drifts.
    _targetPosition = targetPosition + overHisBar;
    const bool isRescue = !_isBrief && floatingDamageType == eFloatingDamageType::Immortal;
    _firstPositionAniRemainTime = isRescue ? kRescueSeconds : kFirstPositionAniDuration;
    alphaTweenAnimation->Rewind();
}

/// A critical hit is called out. All else is a note on a plate.
void FloatingDamageText::SetLook(bool isShout) {
    constexpr Color kBlaze = Color::Hex(0xC2510A);
    constexpr float kThick = 6;
    // Each use writes the whole look, because the pooled word may have been a shout before.
    look->Need<Image>().SetEnabled(!isShout);
    damageText->outline = isShout ? kThick : 0;
    damageText->outlineColor = kBlaze;
}

bool FloatingDamageText::Says(eFloatingDamageType word, const Actor& actor) const {
    // An object back in its pool keeps its old word and actor, so the active state is asked too.
    return object().activeSelf() && _word == word && _actor == &actor;
}

void FloatingDamageText::GiveWay(const Actor& actor) {
    if (!_isBrief || _place.target() != &actor.object()) return;
    // 1 - 0.4 - 0.1 leaves 0.5 seconds, the moment at which the word has half faded; 0.1 seconds
    // later it is transparent. The minimum keeps a word that is further on from being set back,
    // and the target check above spares one that now stands over somebody else.
    const float rest = kFirstPositionAniDuration - kBriefSeconds - kBriefFade / 2;
    _firstPositionAniRemainTime = std::min(_firstPositionAniRemainTime, rest);
}

bool FloatingDamageText::ComesBefore(const FloatingDamageText& other) const {
    // Among words of the same duration, more time left means a later start. Equal times give false
    // both ways, as a sort needs.
    return _isBrief != other._isBrief ? other._isBrief
                                      : _firstPositionAniRemainTime > other._firstPositionAniRemainTime;
}

Area FloatingDamageText::GetArea() const {
    const Vec2 corner = damageText->Measure() / 2.f;
    const Transform& drift = positionAnimationTransform->transform;  // its size; the word itself springs up larger
    return {Vec2(drift.TransformPoint(Vec3(-corner, 0))), Vec2(drift.TransformPoint(Vec3(corner, 0)))};
}

void FloatingDamageText::OnLateUpdate() {
    const bool hasFallen = !_isBrief && _actor && _actor->actorStatus->IsDie();
    if (hasFallen) return object().SetActive(false);  // "Survived" is no longer true
    _place.Apply(transform());
    Transform& inner = positionAnimationTransform->transform;
    // Each frame covers a share of what is left: at 0.02 seconds 5 * 0.02 = 10 percent, so the
    // word starts fast and slows down.
    inner.SetLocalPosition(Lerp(inner.localPosition(), _targetPosition, Time::delta() * kDriftSpeed));
    if (_isBrief) {
        const Area area = GetArea();
        // The area is taken after the drift, so WayAside gets the place and width of this frame.
        transform().SetPosition(transform().position() + PlayerGaugeCanvas::WayAside(inner, area.max.x - area.min.x));
    }
    // Once the timer has run out, the tween goes on alone; without this it would restart every
    // frame.
    if (_firstPositionAniRemainTime <= 0) return;
    _firstPositionAniRemainTime -= Time::delta();
    const float shown = kFirstPositionAniDuration - _firstPositionAniRemainTime;
    // Full until 0.4 seconds and transparent from 0.6; at 0.5 it is 1 - 0.1 / 0.2 = 0.5.
    if (_isBrief) look->alpha = std::clamp(1 - (shown - kBriefSeconds) / kBriefFade, 0.f, 1.f);
    if (_firstPositionAniRemainTime <= 0) alphaTweenAnimation->Restart();
}
