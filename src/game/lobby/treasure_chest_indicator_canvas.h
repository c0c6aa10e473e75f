#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "game/battle/field/callout_canvas.h"

class ButtonFace;
class DropProcessor;
class Image;
class Text;
struct Sprite;

/// What the chest offers: the daily box when its seals are complete, then errands, otherwise the shop.
class TreasureChestIndicatorCanvas final : public CalloutCanvas {
public:
    enum eButtonType { Shop, DailyBox, SubQuest };

    static void Describe(Fields& fields);

    Vec3 asideOffset{0};  ///< its place while the usual one would hide the player
    std::vector<Ref<Text>> buttonTextList;
    Ref<Image> icon;  ///< the same as on the board beside the chest
    std::vector<Asset<Sprite>> iconList;
    Ref<SceneObject> alarmRootTransform;
    Ref<ButtonFace> face;  ///< golden when there is something to open, or the reward of an errand

    /// What a tap on the chest does now.
    static eButtonType FindType();
    static bool IsDailyBoxType();
    /// Pearls suffice for the first box, which holds somebody.
    static bool IsForHero();
    static bool IsSubQuestBoxType();
    /// A new one, or one that is done: after a few other calls on the next visit.
    static bool IsErrandCalling();

    static void OpenDailyBox();

    void OnClickButton();

    void OnCreated() override { _usualOffset = contentOffset; }
    void OnEnabled() override;
    void OnUpdate() override;

protected:
    /// Whoever taps a chest that is still sealed does not ask for the shop.
    bool IsMeantByTap() const override;

private:
    void RefreshButtonText();
    void RefreshMark();
    bool IsCalling() const;
    void OnClickSubQuest();
    static void Reveal(bool useSecond, const Ref<DropProcessor>& dropProcessor);

    eButtonType _buttonType = Shop;
    int _pearls = 0;  // for which the caption was chosen
    bool _isMarked = false;
    Vec3 _usualOffset{0};
};
