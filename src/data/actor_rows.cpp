/*
 * Lists the columns of the actor, action, control and monster tables. Each Describe hands the
 * fields of its row to Columns, one pair of column name and field after another, so a single list
 * per type ties the table to the struct. A new field needs its pair here as well as its member in
 * the header.
 */
#include "data/actor_rows.h"

#include "data/columns.h"

// The names are plain text, so renaming a member does not rename its column. The odd spelling
// "battltMusicOverriding" is part of the column name and has to stay as the tables have it.
void ActorTableData::Describe(Columns& columns) {
    columns("actorId", actorId)("lowNameId", lowNameId)("nameId", nameId)("storyId", storyId)("descId", descId);
    // The two numbers behind a field are its lowest and highest value: grade goes from 0 to 2,
    // powerSource below from 0 to 3. A further grade or element needs a higher bound here.
    columns("ultimateId", ultimateId)("grade", grade, 0, 2)("multiHp", multiHp)("multiAtk", multiAtk);
    columns("attackDelay", attackDelay)("moveSpeed", moveSpeed)("powerSource", powerSource, 0, 3)("sp", sp);
    columns("attackRange", attackRange)("multiTargetAngle", multiTargetAngle);
    columns("attackHitObjectRange", attackHitObjectRange)("prefabAddress", prefabAddress);
    columns("portraitAddress", portraitAddress)("targetingSphereRadius", targetingSphereRadius);
    columns("checkNavMeshReachable", checkNavMeshReachable)("checkBurrow", checkBurrow)("checkGhost", checkGhost);
    columns("flying", flying)("orderIndex", orderIndex)("charGachaWeight", charGachaWeight)("noHaveTimes", noHaveTimes);
    columns("baseStr", baseStr)("baseDex", baseDex)("baseInt", baseInt)("baseVit", baseVit)("trainingHp", trainingHp);
    columns("trainingAtk", trainingAtk)("trainingMin", trainingMin)("trainingMax", trainingMax);
    columns("battltMusicOverriding", battltMusicOverriding)("nodeWarLastCount", nodeWarLastCount);
    columns("aniAdjust", aniAdjust)("joinsAtChapter", joinsAtChapter)("joinsAtStage", joinsAtStage);
    columns("trialFoes", trialFoes);
}

void ActorInfoTableData::Describe(Columns& columns) {
    columns("actorId", actorId)("useInfoIdle", useInfoIdle)("infoLightIntensity", infoLightIntensity);
    columns("useHeadLook", useHeadLook)("infoRotate", infoRotate);
}

// Actor and level form the key together, so one actor can have rows for several levels, but two
// packs at the same level would share a key.
void ActorLevelPackTableData::Describe(Columns& columns) {
    columns("actorId", actorId)("level", level)("levelPack", levelPack);
}

void ActionTableData::Describe(Columns& columns) {
    columns("actorId", actorId)("actionName", actionName)("listAllowingState", listAllowingState);
    columns("listNotAllowingState", listNotAllowingState)("mecanimName", mecanimName)("fadeDuration", fadeDuration);
    columns("controlId", controlId)("skillId", skillId)("actionCooltime", actionCooltime);
}

void ControlTableData::Describe(Columns& columns) {
    columns("id", id)("controlType", controlType)("inputType", inputType);
}

void MonsterTableData::Describe(Columns& columns) {
    columns("monsterId", monsterId)("multiHp", multiHp)("multiAtk", multiAtk);
    columns("collisionDamageRate", collisionDamageRate)("attackDelay", attackDelay)("moveSpeed", moveSpeed);
    columns("evadeRate", evadeRate)("boss", boss)("defaultDropUse", defaultDropUse)("addDropId", addDropId);
    // passiveAffectorValueId is a list, so one monster can name several effects, whereas addDropId
    // holds a single id.
    columns("initialDropSp", initialDropSp)("passiveAffectorValueId", passiveAffectorValueId);
    columns("flakeMultiplier", flakeMultiplier)("burnTime", burnTime);
}
