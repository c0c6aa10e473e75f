/*
 * Fades a canvas in while it has something to tell, and out again after. Each update counts the
 * news time down, measures how far the player stands, and moves the alpha towards 1 or 0. Tell()
 * merely restarts the countdown.
 */
#include "game/run/told_nearby.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"

void ToldNearby::Tell() {
    constexpr float kTimeToRead = 5;
    _news = kTimeToRead;
}

bool ToldNearby::IsPlayerNear() const {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    const Canvas* canvas = object().GetInParents<Canvas>();
    return player && canvas && Length(Flat(player->transform().position() - canvas->transform().position())) < distance;
}

void ToldNearby::OnEnabled() {
    Need<CanvasGroup>().alpha = 0;
    OnUpdate();
}

void ToldNearby::OnUpdate() {
    constexpr float kFade = 0.15f;  // nobody reads half a word
    _news -= Time::delta();
    const bool isNear = IsPlayerNear();
    // Holds only while he stays: walking away clears it, so the next visit shows the text again.
    _rests &= isNear;
    CanvasGroup& group = Need<CanvasGroup>();
    const bool isTold = isUrgent || _news > 0 || (isNear && !_rests);
    group.alpha = MoveTowards(group.alpha, isTold ? 1 : 0, Time::delta() / kFade);
    group.blocksTouches = group.alpha > 0;
}
