#pragma once
#include "engine/core/game_time.h"
#include "engine/render/scene/camera.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/player_actor.h"

/// As high over the fight as in the game, and standing still.
inline void AddCamera() {
    const Ref<SceneObject> camera = SceneObject::Create("Camera");
    camera->Add<Camera>()->fieldOfView = 32;
    camera->transform.SetPosition({0, 14, -10});
    camera->transform.SetRotation(AngleAxis(54, kRight));
}

/// Before the usual camera, with one hero.
struct BattleHud : testing::Test {
    void SetUp() override {
        hero = &scene.AddHero("Actor0201");
        scene.Frames(2);
        hero->InitializeCanvas();
        AddCamera();
    }
    void Run(float seconds) { scene.Frames(int(seconds / Time::kStep)); }

    BattleScene scene;
    PlayerActor* hero = nullptr;
};
