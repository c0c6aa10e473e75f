/*
 * With the defaults, goes from 0.9 to 1.1 and then to 1 in 0.1 seconds each, whatever scale the
 * object had before.
 */
#include "game/looks/utility/transform_scale.h"

#include "engine/core/scene_object.h"

void TransformScale::Describe(Fields& fields) {
    using T = TransformScale;
    fields.Add<&T::downScale, &T::startScale, &T::startAnimationDuration, &T::ignoreTimeScale>();
}

Tween TransformScale::ScaleTo(float scale) {
    Tween tween = Tween::Scale(object(), Vec3(scale), startAnimationDuration / 2);
    return ignoreTimeScale ? tween.Unscaled() : tween;
}

void TransformScale::OnEnabled() {
    transform().SetLocalScale({downScale, downScale, 1});
    // The second half replaces the first in _tween, so OnDisabled kills whichever is running.
    _tween = ScaleTo(startScale).OnDone([this] { _tween = ScaleTo(1); });
}
