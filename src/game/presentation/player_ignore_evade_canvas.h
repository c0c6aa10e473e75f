#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class PlayerActor;

/// A percentage over the player's head: how well it aims, or how far an attack is charged.
class PlayerIgnoreEvadeCanvas final : public SceneService<PlayerIgnoreEvadeCanvas> {
public:
    enum eImageType { Accuracy, Charging };

    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    void ShowIgnoreEvade(bool show, PlayerActor* playerActor = nullptr);
    void SetImageType(eImageType imageType);
    void SetPercent(float rate);
};
