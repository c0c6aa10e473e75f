#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/account/countdown.h"

class ButtonFace;
class Image;
class PriceButton;
class QuestInfoItem;
class Text;

/// What the three screens of the daily errands have in common: the time that is left today, the wallet above them, and
/// a word on how errands work.
class QuestCanvasBase : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> subTitleTransform;
    Ref<Text> remainTimeText;

    void OnClickMoreButton();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

protected:
    /// The day has ended while it is shown.
    virtual void OnTimeOut();

private:
    Countdown _countdown;
};

/// The two errands to choose from.
class QuestSelectCanvas final : public SceneInstance<QuestSelectCanvas, QuestCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<Text> descText;
    Ref<QuestInfoItem> info1;
    Ref<QuestInfoItem> info2;

    void OnEnabled() override;
};

/// How far the chosen errand has come, and its reward.
class QuestInfoCanvas final : public SceneInstance<QuestInfoCanvas, QuestCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<Text> descText;
    Ref<QuestInfoItem> info;
    Ref<Image> gaugeImage;
    Ref<Text> gaugeText;
    Ref<Text> completeText;
    Ref<PriceButton> priceButton;  ///< twice the gold
    Ref<ButtonFace> claimButtonImage;

    void OnClickClaimButton() { Claim(false); }
    void OnClickDoubleClaimButton() { Claim(true); }
    /// For a box. After that of its own reward, the next errand follows.
    void MakeRoom(bool box);

    void OnEnabled() override;

private:
    void Claim(bool doubleClaim);
    static void Reveal(int addGold);

    bool _complete = false;
    bool _madeRoom = false;
    int _price = 0;
    int _reward = 0;
};

/// All errands of the day are done.
class QuestEndCanvas final : public SceneInstance<QuestEndCanvas, QuestCanvasBase> {
    void OnTimeOut() override;
};
