// HP and SP for what happens in a fight.

#include "engine/core/random.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/damage_steps.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/field/stage_manager.h"

namespace {

ActorStatus* LivingStatus(const AffectorProcessor& affectorProcessor) {
    ActorStatus* status = affectorProcessor.actor ? affectorProcessor.actor->actorStatus.Get() : nullptr;
    return status && !status->IsDie() ? status : nullptr;
}

}  // namespace

void HealSpOnDamageAffector::OnDamage(AffectorProcessor& affectorProcessor, bool byBossMonsterActor) {
    ActorStatus* status = LivingStatus(affectorProcessor);
    float share = 0;
    affectorProcessor.ForEach<HealSpOnDamageAffector>([&](const HealSpOnDamageAffector& own) {
        if (own._row.iValue1 != 1 || byBossMonsterActor) share += own._row.fValue2;
    });
    if (status && share != 0) status->AddSP(share * status->GetValue(eActorStatus::MaxSp));
}

void HealSpOnHitAffector::OnHit(AffectorProcessor& affectorProcessor) {
    static const std::string kMark = "HealSpOnHit";
    const float quickness = affectorProcessor.Sum<HealSpOnHitAffector>(&Row::fValue2);
    const float luck = affectorProcessor.Sum<HealSpOnHitAffector>(&Row::fValue3);
    if (quickness == 0 || luck == 0) return;
    ActorStatus* status = LivingStatus(affectorProcessor);
    if (!status || status->GetSPRatio() >= 1 || DefaultContainerAffector::ContainsValue(affectorProcessor, kMark))
        return;
    if (Random::global().Value() > 0.27f + luck * 0.06f) return;
    status->AddSP(8.5f);
    ShowWord(eFloatingDamageType::HealSpOnAttack, *affectorProcessor.actor);
    DefaultContainerAffector::Mark(*affectorProcessor.actor, kMark, 24 / (quickness + 2));
}

// ---- Vampire

namespace {

/// What the summed strength for an event heals of a base; `least` is how many times less than the base it always is.
void Suck(const AffectorProcessor& affectorProcessor, float AffectorValueLevelTableData::*slot, float least,
          float damage = 0) {
    const float strength = affectorProcessor.Sum<VampireAffector>(slot);
    ActorStatus* status = strength != 0 ? LivingStatus(affectorProcessor) : nullptr;
    if (!status) return;
    // Blows on him are a share of his HP: what heals him may not outgrow it as his attack does.
    const float maxHp = status->GetValue(eActorStatus::MaxHp);
    // Far out each of them would heal as much as he can bear, and many strike at once: nobody could send him home.
    constexpr float kOnOpenWater = 0.02f;
    const float most = StageManager::IsOnOpenWater() ? kOnOpenWater * maxHp : maxHp;
    const float base = damage != 0 ? std::min(damage, most) : maxHp;
    status->AddHP(strength / (strength + 1) / least * base);
}

}  // namespace

void VampireAffector::OnCritical(AffectorProcessor& affectorProcessor) {
    Suck(affectorProcessor, &Row::fValue2, 65);
}

void VampireAffector::OnHit(AffectorProcessor& affectorProcessor, float damage) {
    if (damage > 0) Suck(affectorProcessor, &Row::fValue4, 50, damage);
}

void VampireAffector::OnKill(AffectorProcessor& affectorProcessor) {
    Suck(affectorProcessor, &Row::fValue3, 35);
}

// ---- The ultimate's cost

float PaybackSpAffector::GetValue(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<PaybackSpAffector>();
    return own ? Random::global().Range(own->_row.fValue2, own->_row.fValue3) : 0;
}

void PaybackSpFullAffector::OnEventStartStage(AffectorProcessor& affectorProcessor) {
    if (auto* own = affectorProcessor.First<PaybackSpFullAffector>()) own->_readyForPayback = true;
}

bool PaybackSpFullAffector::OnUseUltimateSp(AffectorProcessor& affectorProcessor) {
    auto* own = affectorProcessor.First<PaybackSpFullAffector>();
    return own && std::exchange(own->_readyForPayback, false);
}
