/*
 * Lists the public data members of BattleManager for the Fields description; the battle mode is
 * not among them, as it arrives through Initialize.
 */
#include "game/battle/battle_manager.h"

#include "game/looks/animation_curve_asset.h"

void BattleManager::Describe(Fields& fields) {
    using B = BattleManager;
    // The members are template arguments, so a wrong name fails to compile. A newly added member
    // is not described until it is named here too.
    fields.Add<&B::canvases, &B::monsterDieDissolveCurve, &B::bossMonsterDieDissolveCurve,
               &B::monsterDieAshParticlePrefab, &B::blowPrefab, &B::hardBlowPrefab, &B::breakPrefab,
               &B::breakInGoldPrefab, &B::manyFallPrefab, &B::targetCircleObject, &B::targetCircleSleepObject,
               &B::playerSpawnEffectPrefab, &B::playerLevelUpEffectPrefab, &B::levelPackGainEffectPrefab,
               &B::healEffectPrefab, &B::lastFoePrefab, &B::lastLampPrefab, &B::fireworksPrefab,
               &B::ultimateCirclePrefab, &B::monsterHPGaugePrefab, &B::portalPrefab, &B::portalGaugePrefab,
               &B::portalMoveEffectPrefab, &B::onOffColliderAreaPrefab, &B::diagonalNwayGeneratorPrefab,
               &B::leftRightNwayGeneratorPrefab, &B::backNwayGeneratorPrefab>();
}
