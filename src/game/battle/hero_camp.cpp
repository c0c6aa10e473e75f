/*
 * Each late update notes when the hero last settled and when danger last reached him; the two
 * questions compare those times with now.
 */
#include "game/battle/hero_camp.h"

#include <utility>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/player_actor.h"

bool HeroCamp::HasLasted(float seconds) const {
    // A start of 0 means that no place has been taken yet.
    return _since > 0 && Time::now() - _since >= seconds;
}

bool HeroCamp::IsLeftAlone(float seconds) const {
    return HasLasted(seconds) && Time::now() - _answeredAt >= seconds;
}

void HeroCamp::OnLateUpdate() {
    const PlayerActor* hero = BattleInstanceManager::instance().playerActor.Get();
    if (!hero) return;
    const Vec3 here = Flat(hero->transform().position());
    const float hpBefore = std::exchange(_hp, hero->actorStatus->GetHPRatio());
    if (_hp < hpBefore || WarnedGround::instance().Covers(here) || HurtingGround::IsAt(here)) _answeredAt = Time::now();
    // Small steps do not move the centre: 1.5 metres and then another 1 the same way make 2.5 and
    // start a new stay.
    if (_since > 0 && Length(here - _place) <= kRadius) return;
    _place = here;
    _since = Time::now();
}
