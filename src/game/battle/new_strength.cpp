/*
 * Keeps one foe's shown name with a stage number, and tells whether a given monster on that stage
 * bears the name.
 */
#include "game/battle/new_strength.h"

#include "game/basics/text/ui_string.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/monster_actor.h"

void NewStrength::Promise(const std::string& name, int lamp) {
    _fallsAtOnce = name;
    _lamp = lamp;
}

// Exists() has to come before instance(), and an empty promise matches nobody.
bool NewStrength::FellsAtOnce(const MonsterActor& foe) const {
    return !_fallsAtOnce.empty() && StageManager::Exists() && StageManager::instance().playStage == _lamp &&
           GetString("MonsterName_" + HurtCauses::KindOf(foe.actorId)) == _fallsAtOnce;
}
