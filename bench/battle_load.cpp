// The load of a fight as scene objects with components, beside the same load on Bullet alone, by turns.
//     bench_battle_load --walkers 100 --shots 200
#include "battle_load.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "engine/core/main_loop.h"
#include "engine/core/registration.h"
#include "engine/movement/base_character_controller.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact_listener.h"

namespace {

// The components are created by the scene and get no load passed in, so they reach it here.
// RunOnEngine sets it before the first shot is fired.
BattleLoad* s_load;
long s_touches = 0;

class Walker final : public BaseCharacterController, public ContactListener {
public:
    void HandleInput() override {
        const Vec3 position = transform().position();
        const BattleLoad::Place wanted = BattleLoad::Wanted(position.x, position.z);
        // Wanted gives a velocity of length kWalk, which is also the speed set in RunOnEngine, so
        // the quotient is a direction of length 1: {2, 0} / 2 = {1, 0}.
        SetMoveDirection(Vec3(wanted.x, 0, wanted.z) / speed());
        // An arrived walker becomes Kinematic, the counterpart of the linear factor 0 in
        // RunOnBullet: it stands as an obstacle for the others.
        Get<Body>()->SetKind(moveDirection() == Vec3(0) ? eBodyKind::Kinematic : eBodyKind::Dynamic);
    }
    void OnContactStay(std::span<const Contact> contacts) override { s_touches += long(contacts.size()); }
};

class Shot final : public Component, public ContactListener {
public:
    // Also called at each hit, so one object flies again and again and the number of shots stays
    // constant.
    void Fire() {
        const BattleLoad::Place velocity = s_load->NextShot();
        transform().SetPosition({0, 1, 0});
        Get<Body>()->SetVelocity({velocity.x, 0, velocity.z});
    }
    void OnContactBegin(std::span<const Contact> contacts) override {
        // Walkers have a Body while the walls are bare colliders, which tells the two apart. Only
        // the first contact counts, since the shot then starts again from the centre.
        ++(contacts[0].other->body() ? s_load->walkerHits : s_load->wallHits);
        Fire();
    }
};

// Draws all starts of walkers before the first shots, in the same order as RunOnBullet; with the
// same seed both get the same places and velocities.
double RunOnEngine(BattleLoad& load) {
    s_load = &load;
    for (const int side : {-1, 1})
        for (const bool isX : {true, false}) {
            const auto wall = SceneObject::Create("Wall");
            // The centre lies at 21 and the wall is 2 thick, so its inner face is at 20, which is
            // kArena.
            wall->transform.SetPosition(isX ? Vec3(21 * side, 0, 0) : Vec3(0, 0, 21 * side));
            wall->Add<BoxCollider>()->SetSize(isX ? Vec3(2, 8, 42) : Vec3(42, 8, 2));
        }
    const auto floor = SceneObject::Create("Floor");  // which the other contender does without
    // Half of the thickness below zero, so that the upper face lies at height 0, where the walkers
    // stand.
    floor->transform.SetPosition({0, -0.5f, 0});
    floor->Add<BoxCollider>()->SetSize({44, 1, 44});
    for (int i = 0; i < load.walkers; ++i) {
        const BattleLoad::Place start = load.NextStart();
        const auto object = SceneObject::Create("Walker");
        object->transform.SetPosition({start.x, 0, start.z});
        auto* collider = object->Add<CapsuleCollider>();
        collider->SetRadius(0.4f);
        collider->SetHeight(1.8f);
        collider->SetCenter({0, 0.9f, 0});
        object->Add<Body>();
        object->Add<Walker>()->SetSpeed(BattleLoad::kWalk);
    }
    for (int i = 0; i < load.shots; ++i) {
        const auto object = SceneObject::Create("Shot");
        object->Add<SphereCollider>()->SetRadius(0.2f);
        object->Add<Body>()->SetKind(eBodyKind::Projectile);
        object->Add<Shot>()->Fire();
    }
    const double time = load.Measure([] { MainLoop::Frame(BattleLoad::kStep); });
    // Must come before the load goes out of scope in Contender::Run, because the shots still reach
    // it through s_load.
    Scene::EndAll();
    return time;
}

struct Contender {
    const char* name;
    double (*run)(BattleLoad&);
    std::vector<double> times;
    long walkerHits = 0, wallHits = 0;

    // A new load starts with the same seed, so every round repeats the same fight. The times are
    // collected, while the hits are those of the last round.
    void Run(int walkers, int shots) {
        BattleLoad load(walkers, shots);
        times.push_back(run(load));
        walkerHits = load.walkerHits;
        wallHits = load.wallHits;
    }
    double Median() {
        std::sort(times.begin(), times.end());
        return times[times.size() / 2];
    }
};

}  // namespace

int main(int count, char** options) {
    int walkers = 100, shots = 200, rounds = 5;
    // Options come in pairs, and the condition makes sure that a value follows the name.
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string_view option = options[i];
        const int value = std::atoi(options[i + 1]);
        if (option == "--walkers")
            walkers = value;
        else if (option == "--shots")
            shots = value;
        else if (option == "--rounds")
            rounds = std::max(value, 1);
        else
            return std::printf("options: --walkers N --shots N --rounds N\n"), 2;
    }
    Contender bullet{"bare Bullet", RunOnBullet}, engine{"engine", RunOnEngine};
    for (int i = 0; i < rounds; ++i)
        for (Contender* contender : {&bullet, &engine}) contender->Run(walkers, shots);
    for (Contender* contender : {&bullet, &engine})
        std::printf("%-12s %7.1f us a step, hits on walkers %ld, on walls %ld\n", contender->name, contender->Median(),
                    contender->walkerHits, contender->wallHits);
    std::printf("ratio=%.2f\n", engine.Median() / bullet.Median());
}
