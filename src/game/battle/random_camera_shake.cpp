/*
 * Draws a shake at random within the component's ranges and plays it on the main camera. OnStart
 * and each later enabling go through PlayShake, which calls Shake at once or after the delay by
 * way of ShakeLater. The _started flag leaves the first showing to OnStart, so it does not shake
 * twice.
 */
#include "game/battle/random_camera_shake.h"

#include "engine/core/random.h"
#include "engine/core/routine.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/camera_shake.h"
#include "game/basics/current_scene.h"

namespace {

template <class Draw>
Vec3 DrawEach(const Vec3& min, const Vec3& max, Draw draw) {
    // Each axis has a draw of its own, so the direction varies as well as the strength.
    return {draw(min.x, max.x), draw(min.y, max.y), draw(min.z, max.z)};
}

Routine ShakeLater(Ref<RandomCameraShake> self, float delay) {
    co_await Seconds(delay);
    // The effect may be gone by the time the delay is over.
    if (self) self->Shake();
}

}  // namespace

void RandomCameraShake::Describe(Fields& fields) {
    fields.Add<&RandomCameraShake::startDelay, &RandomCameraShake::numberOfShakes, &RandomCameraShake::shakeAmountMin,
               &RandomCameraShake::shakeAmountMax, &RandomCameraShake::rotationAmountMin,
               &RandomCameraShake::rotationAmountMax, &RandomCameraShake::distanceMin, &RandomCameraShake::distanceMax,
               &RandomCameraShake::speedMin, &RandomCameraShake::speedMax, &RandomCameraShake::decay>();
}

void RandomCameraShake::OnStart() {
    _started = true;
    PlayShake();
}

void RandomCameraShake::OnEnabled() {
    if (_started) PlayShake();
}

void RandomCameraShake::PlayShake() {
    // Tested before the delay begins, so a shake dropped here is not made up for later.
    if (CurrentScene::Exists() && CurrentScene::instance().waitCachingObject) return;
    if (startDelay == 0) return Shake();
    Run(ShakeLater(this, startDelay));
}

void RandomCameraShake::Shake() {
    Camera* camera = Camera::main();
    if (!camera) return;
    const auto any = [](float min, float max) { return Random::looks().Range(min, max); };
    const auto strong = [](float min, float max) {  // weak shakes are rare
        // The exponent below 1 lifts the draw: from 0 to 1, a value of 0.5 becomes about 0.76 and
        // 0.1 about 0.4.
        return min + (max - min) * std::pow(Random::looks().Value(), 0.4f);
    };
    CameraShake::Shake shake;
    shake.count = numberOfShakes;
    shake.amount = DrawEach(shakeAmountMin, shakeAmountMax, strong);
    shake.rotation = DrawEach(rotationAmountMin, rotationAmountMax, any);
    shake.distance = any(distanceMin, distanceMax);
    shake.speed = any(speedMin, speedMax);
    shake.decay = decay;
    camera->object().GetOrAdd<CameraShake>()->Play(shake);
}
