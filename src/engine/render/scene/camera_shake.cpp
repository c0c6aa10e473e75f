/*
 * Sums all running shakes in each late update and hands the result to the camera as its picture
 * shift. Play only queues a shake; finished ones are dropped in the update in which they end.
 */
#include "engine/render/scene/camera_shake.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"

void CameraShake::Play(const Shake& shake) {
    // At speed 0 a shake would never end.
    if (shake.count > 0 && shake.speed > 0) _playing.push_back({shake});
}

void CameraShake::OnDisabled() {
    _playing.clear();
    if (Camera* camera = Get<Camera>()) camera->SetPictureShift(Vec3(0), Vec3(0));
}

void CameraShake::OnLateUpdate() {
    if (_playing.empty()) return;
    Vec3 shift(0), turn(0);
    for (Playing& playing : _playing) {
        const Shake& shake = playing.shake;
        playing.swings += shake.speed * Time::delta();
        // After 1.5 swings with decay 0.75 the factor below is -1 * 0.75.
        if (playing.swings >= float(shake.count)) continue;
        // There and back in each swing, the next one to the other side.
        const float swing = std::sin(playing.swings * kPi) * std::pow(shake.decay, std::floor(playing.swings));
        shift += shake.amount * (shake.distance * swing);
        turn += shake.rotation * swing;
    }
    std::erase_if(_playing, [](const Playing& playing) { return playing.swings >= float(playing.shake.count); });
    // When the last shake has just ended, the sums are zero and bring the picture back to rest.
    if (Camera* camera = Get<Camera>()) camera->SetPictureShift(shift, turn);
}
