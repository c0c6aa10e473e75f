#pragma once
#include "game/battle/gauges/floating_damage_text_root_canvas.h"
#include "game/battle/hitobject/hit_parameter.h"
#include "game/battle/hurt_causes.h"

class AffectorProcessor;

// What everything that hurts has in common, hits and surroundings alike.

/// Monsters that only stand by cannot be hurt.
bool IsExcludedMonster(const Actor& actor);
/// What a player's protection from monsters leaves of the damage.
float ProtectionFromMonsters(const Actor& player, const HitParameter& hitParameter);
/// The stage counts how often its player was hurt, by what, and how much. `monsterId` tells who it was when he has
/// fallen since.
void CountHitOnPlayer(const Actor& player, float damage, eHurtBy cause, Actor* attacker,
                      const std::string& monsterId = "", int attackState = 0, const std::string& answerId = "");
/// Of whom the player has read that one hit fells them now: any of his side does.
float AtLeastAsPromised(float damage, const Actor& defender, const HitParameter& hitParameter);
/// For the effects that end or grow by it.
void TellHurt(AffectorProcessor& affectorProcessor, float damage);
/// Over the actor's head; nothing where nobody would see it.
void ShowWord(eFloatingDamageType word, Actor& actor);
