/*
 * Teaches the player to leave a marked circle before it is struck. Teach runs as a routine from
 * OnStart: it waits until the hero stands near a foe, draws the ring under him, waits as long as
 * the ring lasts and lets StrikesAt decide. A miss ends the lesson with praise; a hit begins
 * another round, up to four in all.
 */
#include "game/run/step_out_lesson.h"

#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/looks/hit_blink.h"

void StepOutLesson::Describe(Fields& fields) {
    fields.Add<&StepOutLesson::ring, &StepOutLesson::strikes, &StepOutLesson::missed>();
}

void StepOutLesson::OnStart() {
    Run(Teach(this));
}

bool StepOutLesson::IsHeroStanding() {
    constexpr float kNearby = 7, kStands = 0.3f;
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    const Ref<PlayerActor>& hero = battle.playerActor;
    // Only movement along the ground counts. He must be slower than 0.3 and have a living foe
    // closer than 7, so the ring appears when stepping out is a real choice.
    return hero && !hero->actorStatus->IsDie() && Length(Flat(hero->GetRigidbody()->velocity())) < kStands &&
           std::ranges::any_of(battle.GetLiveMonsterList(), [&](const Ref<MonsterActor>& foe) {
               return foe && Length(Flat(foe->transform().position() - hero->transform().position())) < kNearby;
           });
}

bool StepOutLesson::StrikesAt(const Vec3& place) const {
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    BattleInstanceManager::instance().GetCachedObject(strikes, place, kNoRotation);
    // The strike is already visible by now, hit or miss. The edge belongs to the ring: with a
    // radius of 2, a distance of exactly 2 still hurts.
    if (Length(Flat(hero.transform().position() - place)) > ring->areaRadius) return false;
    AffectorValueLevelTableData hurt;
    hurt.iValue1 = 1;
    hurt.fValue1 = 0.5f;
    hero.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CollisionDamage, hurt, nullptr);
    HitBlink::ShowHitBlink(hero.object());
    return true;
}

Routine StepOutLesson::Teach(Ref<StepOutLesson> self) {
    constexpr int kMostRings = 4;
    constexpr float kBetween = 0.7f, kRead = 1.4f;
    for (int i = 0; i < kMostRings; ++i) {
        co_await Until(&IsHeroStanding);
        const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
        // The place is fixed before the wait; measured later, it would move along with the hero
        // and he could never step out.
        const Vec3 place = Flat(hero->transform().position());
        const Quat upright = kNoRotation;
        self->ring->InitializeForGenerator(place + self->ring->offset, upright, self->transform());
        BattleToastCanvas::instance().ShowToast(GetString("Tutorial_StepOut"), self->ring->overrideLifeTime);
        co_await Seconds(self->ring->overrideLifeTime);
        // The hero may have died or gone during the wait. StrikesAt uses him without a check, so
        // this has to come first.
        if (!hero || hero->actorStatus->IsDie()) co_return;
        if (!self->StrikesAt(place)) {
            BattleToastCanvas::instance().ShowToast(GetString("Tutorial_SteppedOut"), kRead);
            BattleInstanceManager::instance().GetCachedObject(self->missed, hero->transform().position(), kNoRotation);
            co_return;
        }
        co_await Seconds(kBetween);
    }
}
