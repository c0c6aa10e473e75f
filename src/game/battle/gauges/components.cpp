/*
 * Registers the gauge components and sets when their late updates run. Those with kAfterCamera
 * take their turn behind the camera, so they work with its view of this frame, and the two with
 * kAfterPlaced come one step later still. The others keep the registry's default order.
 */
#include "game/battle/components.h"

#include "engine/core/registration.h"
#include "game/basics/frame_order.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/boss_monster_charging_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/damage_canvas.h"
#include "game/battle/gauges/die_dissolve.h"
#include "game/battle/gauges/floating_damage_text.h"
#include "game/battle/gauges/floating_damage_text_root_canvas.h"
#include "game/battle/gauges/gauge_bite.h"
#include "game/battle/gauges/lamp_out_canvas.h"
#include "game/battle/gauges/lobby_exp_gauge.h"
#include "game/battle/gauges/monster_hp_gauge.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/gauges/player_ignore_evade_canvas.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/gauges/skill_slot_icon.h"
#include "game/battle/gauges/sought_canvas.h"
#include "game/battle/gauges/stay_readable.h"

namespace {

constexpr int kAfterPlaced = kAfterCamera + 1;  // words make room for each other and for buttons

}  // namespace

void AddGaugeComponents(ComponentRegistry& registry) {
    registry.Add<BattleToastCanvas>();
    registry.Add<BossMonsterChargingCanvas>();
    registry.Add<BossMonsterGaugeCanvas>();
    registry.Add<DamageCanvas>();
    registry.Add<DieDissolve>();
    registry.Add<FloatingDamageText>().LateOrder(kAfterCamera);
    // It compares the areas of the active words and hides brief ones without room, so each
    // FloatingDamageText must have moved for this frame first. In the same step, it could judge
    // some words by where they stood a frame ago.
    registry.Add<FloatingDamageTextRootCanvas>().LateOrder(kAfterPlaced);
    registry.Add<GaugeBite>().LateOrder(kAfterCamera);
    registry.Add<LampOutCanvas>();
    registry.Add<LobbyExpGauge>();
    registry.Add<MonsterHPGauge>().LateOrder(kAfterCamera);
    registry.Add<PlayerGaugeCanvas>().LateOrder(kAfterCamera);
    registry.Add<PlayerIgnoreEvadeCanvas>().LateOrder(kAfterCamera);
    registry.Add<SkillSlotCanvas>();
    registry.Add<SkillSlotIcon>();
    registry.Add<Sought>();
    registry.Add<SoughtCanvas>().LateOrder(kAfterCamera);
    registry.Add<StayReadable>().LateOrder(kAfterPlaced);
}
