#pragma once
#include "engine/content/assets.h"
#include "engine/core/ref.h"

class Actor;
class HitObject;
class SceneObject;
struct MeHitObject;

/// The attack that a template describes for whoever makes it; null for none. When he has several things that change it,
/// chance decides each time, so that all are seen.
Asset<MeHitObject> DescriptionOf(const Ref<SceneObject>& prefab, const Actor& attacker);
/// Fires it from where an actor stands, or from the part of its model that the description names. `shooter` is who
/// attacks. Null when it leaves no object behind.
HitObject* FireDescription(const MeHitObject& meHit, Actor& place, Actor& shooter, int skillLevel);
