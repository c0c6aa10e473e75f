#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class LevelGoal;
class Text;

/// What a purchase or a gift has brought in currency.
class CurrencyBoxResultCanvas final : public SceneInstance<CurrencyBoxResultCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> titleText;
    Ref<SceneObject> goldGroupRectTransform;
    Ref<Text> goldValueText;
    Ref<LevelGoal> levelGoal;  // what the gold is for
    Ref<SceneObject> diaGroupRectTransform;
    Ref<Text> diaValueText;
    Ref<SceneObject> includeTodayRewardText;
    Ref<SceneObject> returnScrollGroupObjectTransform;
    Ref<Text> returnScrollCountText;

    /// Opens it. With `claim` it was a gift, not a purchase.
    static void Show(int addGold, int addDia, int addReturnScroll = 0, bool showIncludeFirstDayReward = false,
                     bool claim = false);
    void RefreshInfo(int addGold, int addDia, int addReturnScroll, bool showIncludeFirstDayReward, bool claim);
    void OnClickExitButton();
};
