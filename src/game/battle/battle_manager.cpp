#include "game/battle/battle_manager.h"

#include "game/looks/animation_curve_asset.h"

void BattleManager::Describe(Fields& fields) {
    using B = BattleManager;
    fields.Add<&B::playerHPGaugePrefab, &B::bossMonsterHPGaugePrefab, &B::skillSlotCanvasPrefab, &B::damageCanvasPrefab,
               &B::battleToastCanvasPrefab, &B::floatingDamageTextRootCanvasPrefab, &B::playerIgnoreEvadeCanvasPrefab,
               &B::playerIndicatorPrefab, &B::levelUpIndicatorPrefab, &B::levelPackGainEffectPrefab,
               &B::pauseCanvasPrefab, &B::battleResultPrefab, &B::monsterDieDissolveCurve,
               &B::bossMonsterDieDissolveCurve, &B::monsterDieAshParticlePrefab, &B::targetCircleObject,
               &B::targetCircleSleepObject, &B::playerSpawnEffectPrefab, &B::playerLevelUpEffectPrefab,
               &B::healEffectPrefab, &B::lastLampPrefab, &B::lampOutPrefab, &B::ultimateCirclePrefab,
               &B::rangeIndicatorPrefab, &B::monsterHPGaugePrefab, &B::portalPrefab, &B::portalGaugePrefab,
               &B::portalMoveEffectPrefab, &B::onOffColliderAreaPrefab, &B::diagonalNwayGeneratorPrefab,
               &B::leftRightNwayGeneratorPrefab, &B::backNwayGeneratorPrefab>();
}
