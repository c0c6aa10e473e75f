// Hits that bring further effects with them.

#include "engine/core/random.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"

namespace {

// A processor without an actor counts as no boss.
bool IsBoss(const AffectorProcessor& processor) {
    return processor.actor && processor.actor->IsMonsterActor() &&
           static_cast<const MonsterActor&>(*processor.actor).bossMonster;
}

}  // namespace

void AttackWeightHitObjectAffector::OnEvent(AffectorProcessor& affectorProcessor,
                                            AffectorProcessor& defenderAffectorProcessor, float attackWeight,
                                            bool isStrike) {
    // Several such effects roll independently, and a return in here skips just the one at hand.
    affectorProcessor.ForEach<AttackWeightHitObjectAffector>([&](AttackWeightHitObjectAffector& own) {
        const Row& row = own._row;
        if (row.iValue3 == 1 && !isStrike) return;
        if (!own._actor || (row.iValue2 == 1 && TeleportingHitObjectAffector::CheckIgnore(defenderAffectorProcessor)))
            return;
        // A share of 0.2 at a weight of 0.5 gives a chance of 0.1. Bosses have a share of their
        // own.
        const float chance = (IsBoss(defenderAffectorProcessor) ? row.fValue3 : row.fValue2) * attackWeight;
        // The first test matters because a roll of exactly 0 would otherwise pass with no chance
        // at all.
        if (chance > 0 && Random::global().Value() <= chance)
            defenderAffectorProcessor.ApplyAffectorValue(row.sValue2,
                                                         AffectorProcessor::MakeHitParameter(*own._actor, row.level));
    });
}

void CertainHpHitObjectAffector::OnEvent(AffectorProcessor& affectorProcessor,
                                         AffectorProcessor& defenderAffectorProcessor, float hpRatio, bool isStrike) {
    affectorProcessor.ForEach<CertainHpHitObjectAffector>(
        [&](CertainHpHitObjectAffector& own) { own.OnEvent(defenderAffectorProcessor, hpRatio, isStrike); });
}

void CertainHpHitObjectAffector::OnEvent(AffectorProcessor& defenderAffectorProcessor, float hpRatio,
                                         bool isStrike) const {
    if (_row.iValue1 == 1 && !isStrike) return;
    if (!_actor || (_row.iValue2 == 1 && TeleportingHitObjectAffector::CheckIgnore(defenderAffectorProcessor))) return;
    // The defender remembers how far down the last threshold had taken it.
    const std::string& mark = _row.affectorValueId;
    // Without a mark the defender counts as having had full HP.
    const float before = DefaultContainerAffector::ContainsValue(defenderAffectorProcessor, mark)
                             ? DefaultContainerAffector::GetFloatValue2(defenderAffectorProcessor, mark)
                             : 1;
    const std::vector<float>& thresholds = BattleInstanceManager::instance().GetCachedMultiHitDamageRatioList(
        IsBoss(defenderAffectorProcessor) ? sValue4() : _row.sValue3);
    // With thresholds of 0.7 and 0.4, a fall to 0.65 passes the first, 0.5 then passes none and
    // 0.3 passes the second. A fall from 1 to 0.3 passes both but counts once. After healing, a
    // threshold at or above the mark does not count again.
    if (std::none_of(thresholds.begin(), thresholds.end(),
                     [=](float threshold) { return hpRatio <= threshold && threshold < before; }))
        return;
    // Marked before the roll, so a failed roll uses up the threshold too. The mark stays as it was
    // when no threshold is passed.
    DefaultContainerAffector::Mark(*defenderAffectorProcessor.actor, mark, -1, hpRatio);
    if (_row.fValue2 > 0 && Random::global().Value() <= _row.fValue2)
        defenderAffectorProcessor.ApplyAffectorValue(_row.sValue2,
                                                     AffectorProcessor::MakeHitParameter(*_actor, _row.level));
}
