/*
 * Plays a duel frame by frame in fixed steps, without waiting for real time. Arena sets up both
 * fighters, Fight runs the two parts, and Step advances the game and counts what the monster does.
 * The counts of the first part are copied before the second begins, because Step goes on counting.
 */
#include "game/battle/duel_testing.h"

#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/main_loop.h"
#include "engine/core/scene_object.h"
#include "engine/input/virtual_axes.h"
#include "engine/render/scene/camera.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

namespace {

constexpr float kSecondsOfStanding = 20;
constexpr float kMostSeconds = 120;

class Arena {
public:
    Arena(const std::string& character, const std::string& monster) {
        SceneObject::Create("Camera")->Add<Camera>();
        VirtualAxes::Register("Horizontal");
        VirtualAxes::Register("Vertical");
        _hero = Instantiate(LoadNow(character), Vec3(0, 0, -3), kNoRotation)->Get<PlayerActor>();
        _monster = Instantiate(LoadNow(monster), Vec3(0, 0, 2), AngleAxis(180, kUp))->Get<MonsterActor>();
        MainLoop::Frame(Time::kStep);
    }

    // The hero's AI is off for the first part, so that only the monster acts, and on for the
    // second.
    Duel Fight() {
        _hero->EnableAI(false);
        for (float time = 0; time < kSecondsOfStanding; time += Time::kStep) Step();
        Duel duel = _duel;
        // With no attack at all this gives the full 20 seconds; 8 attacks give 2.5.
        duel.everySeconds = kSecondsOfStanding / float(std::max(duel.attacks, 1));
        // Until here hpPerHit holds the sum of all losses. Without a hit it stays 0.
        duel.hpPerHit /= float(std::max(duel.hits, 1));
        _hero->EnableAI(true);
        // The time limit ends a duel that the hero cannot win; won is false then.
        while (duel.seconds < kMostSeconds && !_monster->actorStatus->IsDie()) {
            Steer();
            Step();
            duel.seconds += Time::kStep;
        }
        duel.won = _monster->actorStatus->IsDie();
        return duel;
    }

private:
    /// To where the character can strike, no more.
    void Steer() const {
        const Vec3 way = Flat(_monster->transform().position() - _hero->transform().position());
        const bool walks = Length(way) > _hero->playerAI->currentAttackRange();
        // Within range the direction is zero, which also lets go of the axes set in the step
        // before.
        const Vec3 direction = walks ? Normalize(way) : Vec3(0);
        VirtualAxes::Set("Horizontal", direction.x);
        VirtualAxes::Set("Vertical", direction.z);
    }

    void Step() {
        MainLoop::Frame(Time::kStep);
        const bool attacks = _monster->actionController->mecanimState->IsState(eMecanimState::Attack);
        // Counts only the step in which the attack state begins, however long it lasts.
        _duel.attacks += attacks && !_attacked;
        _attacked = attacks;
        // HP is filled up again after each loss, so what is missing now was lost in this step.
        // Several blows in one step count as one hit.
        const float lost = 1 - _hero->actorStatus->GetHPRatio();
        if (lost <= 0) return;
        ++_duel.hits;
        _duel.hpPerHit += lost;
        _hero->actorStatus->SetHpRatio(1);
    }

    Ref<PlayerActor> _hero;
    Ref<MonsterActor> _monster;
    Duel _duel;
    bool _attacked = false;
};

}  // namespace

Duel FightDuel(const std::string& character, const std::string& monster) {
    return Arena(character, monster).Fight();
}
