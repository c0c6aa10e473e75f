#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class LineRenderer;
class PlayerActor;

/// An arc on the ground before the player's feet that fills: how well he aims, or how far an attack is charged. The
/// only number at him is that of his health.
class PlayerIgnoreEvadeCanvas final : public SceneService<PlayerIgnoreEvadeCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<LineRenderer> track;
    Ref<LineRenderer> arc;
    float fullBrightness = 3;

    void ShowIgnoreEvade(bool show, PlayerActor* playerActor = nullptr);
    void SetPercent(float rate);

    void OnCreated() override;
    void OnLateUpdate() override;

private:
    Ref<PlayerActor> _player;
    float _usualBrightness = 1;
};
