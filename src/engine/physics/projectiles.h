#pragma once
class Touches;

/// Flies the bodies that are projectiles: each as far as nothing that it may touch is in its way.
class Projectiles {
public:
    static void Step(float seconds, Touches& touches);
};
