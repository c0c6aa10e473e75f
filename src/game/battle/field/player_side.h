#pragma once

class Actor;
class Collider;

/// The actor to whom the collider belongs, if it stands on the player's side; null otherwise. What lies on a map reacts
/// to nobody else.
Actor* FindPlayerSideActor(const Collider& collider);
