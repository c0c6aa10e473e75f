#include "game/battle/gauges/monster_hp_gauge.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/energy_bar.h"
#include "engine/ui/widgets/slider.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/gauge_bite.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/group_monster.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

namespace {

constexpr float kNear = 0.005f;  // parts of the gauge
constexpr float kFaint = 0.25f;  // close to the hero
constexpr float kMostJump = 0.6f;

}  // namespace

void MonsterHPGauge::Describe(Fields& fields) {
    fields.Add<&MonsterHPGauge::widthRectTransform, &MonsterHPGauge::hpRatioSlider,
               &MonsterHPGauge::lateFillRectTransform, &MonsterHPGauge::hits, &MonsterHPGauge::bite,
               &MonsterHPGauge::look>();
}

void MonsterHPGauge::OnCreated() {
    _defaultWidth = widthRectTransform->width();
}

void MonsterHPGauge::InitializeGauge(MonsterActor& monsterActor) {
    widthRectTransform->SetWidth(_defaultWidth * monsterActor.monsterHpGaugeWidth);
    hpRatioSlider->SetValue(1);
    _lateFill.Reset(1);
    bite->Forget();
    _jump = 0;
    _place.Follow(monsterActor);
    _monster = &monsterActor;
}

/// A hero who has grown, or has a new skill, sees fewer parts.
void MonsterHPGauge::ShowHits() {
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().fightingActor();
    const int count = _monster && hero ? BaseDamageAffector::HitsToFell(*_monster, *hero) : 0;
    hits->SetMaxValue(float(count));
    hits->segment = count <= kMostParts ? 1 : 0;
}

void MonsterHPGauge::OnChangedHP(float hpRatio) {
    ShowHits();
    _jump = std::max(_jump, std::min(hpRatioSlider->value() - hpRatio, kMostJump));
    bite->Take(hpRatioSlider->value(), hpRatio);
    hpRatioSlider->SetValue(hpRatio);
    _lateFill.Follow(hpRatio);
}

void MonsterHPGauge::OnLateUpdate() {
    _place.Apply(transform());
    PlayerGaugeCanvas::KeepClear(transform());
    look->alpha = MoveTowards(look->alpha, FindAlpha(), Time::delta() * 6);
    _jump = MoveTowards(_jump, 0, Time::delta() * 3);
    widthRectTransform->transform().SetLocalScale(Vec3(1 + _jump));
    _lateFill.Update(kNear);
    lateFillRectTransform->SetAnchors(Vec2(0), {_lateFill.value(), 1});
}

/// Only the foe whom the hero strikes shows his health, and large ones who are hurt: more bars than that bury whoever
/// is about to strike. Of those who share their health all lose some then: one gauge tells it.
float MonsterHPGauge::FindAlpha() const {
    if (PlayerGaugeCanvas::HidesHero(transform())) return 0;
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    const Collider* struck = hero && hero->playerAI ? hero->playerAI->targetCollider.Get() : nullptr;
    if (!struck || _place.target() == &struck->object()) return 1;
    const bool sharesHealth = _monster && _monster->group && _monster->group->shareCurrentHp;
    if (!_monster || _monster->monsterHpGaugeWidth <= 1 || sharesHealth) return 0;
    return PlayerGaugeCanvas::CrowdsHero(transform()) ? kFaint : 1;
}
