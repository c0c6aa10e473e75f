#include "game/battle/gauges/battle_toast_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

/// From the feet to the head, as heights on the screen.
Vec2 HeightsOf(const Actor& actor) {
    const Vec3 feet = actor.transform().position();
    const Collider* body = actor.object().GetInChildren<Collider>();
    const Vec3 head = feet + kUp * (body ? ColliderUtil::GetHeight(body) : 0);
    return {Camera::main()->WorldToScreenPoint(feet).y, Camera::main()->WorldToScreenPoint(head).y};
}

}  // namespace

bool BattleToastCanvas::IsHeroStanding() {
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    return !hero || !hero->actorStatus->IsDie();
}

void BattleToastCanvas::ShowToast(const std::string& text, float remainTime, float maxAlpha, const Actor* foe) {
    _foe = foe;
    ShowCanvas(text, remainTime, maxAlpha);
    _shownAt[text] = Time::now();
    canvasGroup->alpha = 0;
    _waits = true;
}

bool BattleToastCanvas::WasShownLately(const std::string& text) const {
    constexpr double kFight = 30;
    const auto shown = _shownAt.find(text);
    return shown != _shownAt.end() && Time::now() - shown->second < kFight;
}

void BattleToastCanvas::OnUpdate() {
    if (_foe && (_foe->actorStatus->IsDie() || !IsHeroStanding())) return object().SetActive(false);
    if (BossMonsterGaugeCanvas::IsArriving()) {
        canvasGroup->alpha = 0;
        _waits = true;
        return;
    }
    if (std::exchange(_waits, false)) FindRoom();
    NoticeCanvas::OnUpdate();
}

void BattleToastCanvas::FindRoom() {
    const Rect& box = *Rect::Around(*messageText->object().parent());
    Transform& place = box.transform();
    if (!_usualPlace) _usualPlace = place.localPosition();
    place.SetLocalPosition(*_usualPlace);
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (!Camera::main() || !player) return;
    const float middle = place.position().y;
    const float half = place.TransformPoint(Vec3(0, box.height(), 0)).y - middle;  // with some air
    float free = middle;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster || !monster->bossMonster) continue;
        const Vec2 heights = HeightsOf(*monster);
        if (heights.x < middle + half && heights.y > middle - half) free = std::min(free, heights.x - half);
    }
    const Vec2 hero = HeightsOf(*player);
    const float gauge = (hero.y - hero.x) / 2;  // over his head
    if (hero.x < free + half && hero.y + gauge > free - half) free = hero.x - half;
    if (free != middle) place.SetPosition({place.position().x, free, 0});
}
