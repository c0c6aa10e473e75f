#include "game/battle/hero_camp.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"

bool HeroCamp::HasLasted(float seconds) const {
    return _since > 0 && Time::now() - _since >= seconds;
}

void HeroCamp::OnLateUpdate() {
    const PlayerActor* hero = BattleInstanceManager::instance().playerActor.Get();
    if (!hero) return;
    const Vec3 here = Flat(hero->transform().position());
    if (_since > 0 && Length(here - _place) <= kRadius) return;
    _place = here;
    _since = Time::now();
}
