#pragma once
#include <vector>

#include "game/battle/field/callout_canvas.h"

class ButtonFace;
class DropProcessor;
class Text;

/// What the chest offers: the daily box when its seals are complete, then errands, otherwise the shop.
class TreasureChestIndicatorCanvas final : public CalloutCanvas {
public:
    enum eButtonType { Shop, DailyBox, SubQuest };

    static void Describe(Fields& fields);

    Vec3 asideOffset{0};  ///< its place while the usual one would hide the player
    std::vector<Ref<Text>> buttonTextList;
    Ref<SceneObject> alarmRootTransform;
    Ref<ButtonFace> face;  ///< golden when there is something to open, or an errand that counts now

    static bool IsDailyBoxType();
    static bool IsSubQuestBoxType();
    /// One is done, or can be done on the next walk.
    static bool IsErrandUseful();

    void OnClickButton();

    void OnCreated() override { _usualOffset = contentOffset; }
    void OnEnabled() override;
    void OnUpdate() override;

protected:
    /// Whoever taps a chest that is still sealed does not ask for the shop.
    bool IsMeantByTap() const override;

private:
    void RefreshButtonText();
    void OnClickOpenDailyBox();
    void OnClickSubQuest();
    static void Reveal(bool useSecond, const Ref<DropProcessor>& dropProcessor);

    eButtonType _buttonType = Shop;
    int _pearls = 0;  // for which the caption was chosen
    Vec3 _usualOffset{0};
};
