#include "data/actor_rows.h"

#include "data/columns.h"

void ActorTableData::Describe(Columns& columns) {
    columns("actorId", actorId)("lowNameId", lowNameId)("nameId", nameId)("storyId", storyId)("descId", descId)
        ("ultimateId", ultimateId)("grade", grade)("multiHp", multiHp)("multiAtk", multiAtk)
        ("attackDelay", attackDelay)("moveSpeed", moveSpeed)("powerSource", powerSource)("sp", sp)
        ("attackRange", attackRange)("multiTargetAngle", multiTargetAngle)
        ("attackHitObjectRange", attackHitObjectRange)("prefabAddress", prefabAddress)
        ("portraitAddress", portraitAddress)("targetingSphereRadius", targetingSphereRadius)
        ("checkNavMeshReachable", checkNavMeshReachable)("checkBurrow", checkBurrow)("checkGhost", checkGhost)
        ("flying", flying)("orderIndex", orderIndex)("charGachaWeight", charGachaWeight)("noHaveTimes", noHaveTimes)
        ("baseStr", baseStr)("baseDex", baseDex)("baseInt", baseInt)("baseVit", baseVit)("trainingHp", trainingHp)
        ("trainingAtk", trainingAtk)("trainingMin", trainingMin)("trainingMax", trainingMax)
        ("battltMusicOverriding", battltMusicOverriding)("nodeWarLastCount", nodeWarLastCount)("aniAdjust", aniAdjust);
}

void ActorInfoTableData::Describe(Columns& columns) {
    columns("actorId", actorId)("useInfoIdle", useInfoIdle)("infoLightIntensity", infoLightIntensity)
        ("useHeadLook", useHeadLook)("infoRotate", infoRotate);
}

void ActorLevelPackTableData::Describe(Columns& columns) {
    columns("actorId", actorId)("level", level)("levelPack", levelPack);
}

void ActionTableData::Describe(Columns& columns) {
    columns("actorId", actorId)("actionName", actionName)("listAllowingState", listAllowingState)
        ("listNotAllowingState", listNotAllowingState)("mecanimName", mecanimName)("fadeDuration", fadeDuration)
        ("controlId", controlId)("skillId", skillId)("actionCooltime", actionCooltime);
}

void ControlTableData::Describe(Columns& columns) {
    columns("id", id)("controlType", controlType)("inputType", inputType);
}

void MonsterTableData::Describe(Columns& columns) {
    columns("monsterId", monsterId)("multiHp", multiHp)("multiAtk", multiAtk)
        ("collisionDamageRate", collisionDamageRate)("attackDelay", attackDelay)("moveSpeed", moveSpeed)
        ("evadeRate", evadeRate)("boss", boss)("defaultDropUse", defaultDropUse)("addDropId", addDropId)
        ("initialDropSp", initialDropSp)("passiveAffectorValueId", passiveAffectorValueId)
        ("flakeMultiplier", flakeMultiplier)("burnTime", burnTime);
}
