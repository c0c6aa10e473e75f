#include "game/run/stolen_light.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/basics/current_scene.h"
#include "game/battle/field/player_side.h"

void WaysideLamps::OnEnabled() {
    _isRescued = ClientSaveData::instance().IsLoadingClearedStage();
    Burn(true);
    goesOut->SetActive(false);
    catches->SetActive(false);
}

void WaysideLamps::GoOut() {
    if (_isRescued || !lit->activeSelf()) return;
    Burn(false);
    goesOut->SetActive(true);
}

void WaysideLamps::OnTriggerEnter(Collider& other) {
    if (_isRescued || !FindPlayerSideActor(other)) return;
    _isRescued = true;
    Burn(true);
    catches->SetActive(true);
}

void WaysideLamps::Burn(bool on) {
    dark->SetActive(!on);
    lit->SetActive(on);
}

void LightThief::OnEnabled() {
    light->transform.SetLocalPosition(Vec3(0));
    light->SetActive(false);
    for (SceneObject* print : prints->children()) print->SetActive(false);
    _waits = patience;
}

void LightThief::OnUpdate() {
    constexpr float kSpeed = 8, kOutOfSight = 34;
    Transform& his = light->transform;
    if (CurrentScene::IsBuilding() || his.localPosition().z > kOutOfSight) return;
    _waits -= Time::delta();
    if (_waits < 0) his.SetLocalPosition(his.localPosition() + kForward * (kSpeed * Time::delta()));
    light->SetActive(his.localPosition().z < kOutOfSight);
    const auto hasPassed = [&](const Transform& place) { return place.position().z < his.position().z; };
    for (const Ref<WaysideLamps>& pair : lamps)
        if (hasPassed(pair->transform())) pair->GoOut();
    for (SceneObject* print : prints->children())
        if (hasPassed(print->transform)) print->SetActive(true);
}
