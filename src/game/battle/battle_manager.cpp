#include "game/battle/battle_manager.h"

#include "game/presentation/animation_curve_asset.h"

void BattleManager::Describe(Fields& fields) {
    using B = BattleManager;
    fields("playerHPGaugePrefab", &B::playerHPGaugePrefab)("bossMonsterHPGaugePrefab", &B::bossMonsterHPGaugePrefab);
    fields("skillSlotCanvasPrefab", &B::skillSlotCanvasPrefab)("damageCanvasPrefab", &B::damageCanvasPrefab);
    fields("battleToastCanvasPrefab", &B::battleToastCanvasPrefab);
    fields("floatingDamageTextRootCanvasPrefab", &B::floatingDamageTextRootCanvasPrefab);
    fields("playerIgnoreEvadeCanvasPrefab", &B::playerIgnoreEvadeCanvasPrefab);
    fields("playerIndicatorPrefab", &B::playerIndicatorPrefab);
    fields("levelUpIndicatorPrefab", &B::levelUpIndicatorPrefab);
    fields("levelPackGainEffectPrefab", &B::levelPackGainEffectPrefab);
    fields("pauseCanvasPrefab", &B::pauseCanvasPrefab);
    fields("battleResultPrefab", &B::battleResultPrefab);
    fields("monsterDieDissolveCurve", &B::monsterDieDissolveCurve);
    fields("bossMonsterDieDissolveCurve", &B::bossMonsterDieDissolveCurve);
    fields("monsterDieAshParticlePrefab", &B::monsterDieAshParticlePrefab);
    fields("targetCircleObject", &B::targetCircleObject)("targetCircleSleepObject", &B::targetCircleSleepObject);
    fields("playerSpawnEffectPrefab", &B::playerSpawnEffectPrefab);
    fields("playerLevelUpEffectPrefab", &B::playerLevelUpEffectPrefab);
    fields("healEffectPrefab", &B::healEffectPrefab)("lastLampPrefab", &B::lastLampPrefab);
    fields("lampOutPrefab", &B::lampOutPrefab);
    fields("ultimateCirclePrefab", &B::ultimateCirclePrefab);
    fields("rangeIndicatorPrefab", &B::rangeIndicatorPrefab);
    fields("monsterHPGaugePrefab", &B::monsterHPGaugePrefab);
    fields("portalPrefab", &B::portalPrefab)("portalGaugePrefab", &B::portalGaugePrefab);
    fields("portalMoveEffectPrefab", &B::portalMoveEffectPrefab);
    fields("onOffColliderAreaPrefab", &B::onOffColliderAreaPrefab);
    fields("diagonalNwayGeneratorPrefab", &B::diagonalNwayGeneratorPrefab);
    fields("leftRightNwayGeneratorPrefab", &B::leftRightNwayGeneratorPrefab);
    fields("backNwayGeneratorPrefab", &B::backNwayGeneratorPrefab);
}
