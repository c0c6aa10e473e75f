#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/equip/running_number.h"

class Text;
class TweenAnimation;

/// The counter of the dealer: the gold for what is to be sold lies on it.
class EquipSellGround final : public SceneInstance<EquipSellGround> {
public:
    static void Describe(Fields& fields);

    Ref<Text> goldValueText;
    Ref<TweenAnimation> goldImageTweenAnimation;

    void SetTargetPrice(int price);

    void OnEnabled() override;
    void OnUpdate() override;

private:
    RunningNumber _gold;
};
