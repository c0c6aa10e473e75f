#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/hero/character_info_page.h"

class Gradient;
class Graphic;
class Image;
class PriceButton;
class Text;
class TranscendMarks;

/// The second page of a character: its mastery, which grows by meeting it again.
class CharacterInfoTranscendCanvas final : public SceneInstance<CharacterInfoTranscendCanvas, CharacterInfoPage> {
public:
    static void Describe(Fields& fields);

    Ref<TranscendMarks> transcendMarks;
    Ref<SceneObject> transcendTextTransform;
    Ref<SceneObject> needOriginTextTransform;
    Ref<SceneObject> maxInfoObject;
    Ref<SceneObject> materialInfoObject;
    // The card of whom to meet.
    Ref<Image> characterImage;
    Ref<Gradient> gradient;
    Ref<Graphic> lineColorImage;
    Ref<SceneObject> blackObject;
    Ref<Text> nameText;
    Ref<Text> needOriginCountText;
    Ref<Text> rewardText;
    Ref<PriceButton> priceButton;
    Ref<Text> priceNameText;
    Ref<SceneObject> alarmRootTransform;

    void RefreshInfo() override;
    void OnClickTranscendTextButton();
    void OnClickNeedOriginTextButton();
    void OnClickTranscendButton();

private:
    void RefreshCard();
    void OnRecvTranscend();

    int _price = 0;
    int _meetingPrice = 0;  // while he has to be met again, and the shop sells that
};
