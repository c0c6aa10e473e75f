/*
 * Shows how far a character is towards its next mastery and lets the player raise it. A refresh
 * works out whether the character can rise, can buy a meeting instead, or can do neither, and
 * stores the two prices. The click handler reads those stored prices, so a refresh has to come
 * before it. A rise that costs gold is confirmed first, a free one is requested directly, and the
 * reply opens the result canvas.
 */
#include "game/hero/character_info_transcend_canvas.h"

#include <array>

#include "engine/core/scene_object.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_transcend_result_canvas.h"
#include "game/hero/growth_step.h"
#include "game/hero/points_gain.h"
#include "game/hero/transcend_marks.h"

namespace {

/// What the next one brings, by the mastery that a character has.
constexpr std::array<const char*, CharacterData::TranscendLevelMax> kRewards{
    "GameUI_TranscendenceOneMenuOpen", "GameUI_TranscendenceTwoMenuOpen", "GameUI_TranscendenceThreeMenuOpen"};

struct GradeLook {
    Color color1, color2, line;
};
// Indexed by the grade of the character; RefreshCard checks the range before it reads from here.
constexpr std::array<GradeLook, 3> kGradeLooks{{
    {{1, 1, 1}, {0, 0, 0}, {0.5f, 0.5f, 0.5f}},
    {{0, 0.7f, 1}, {0.8f, 0.8f, 0.8f}, {0, 0.51f, 1}},
    {{1, 0.5f, 0}, {0.8f, 0.8f, 0.8f}, {1, 0.5f, 0}},
}};

}  // namespace

void CharacterInfoTranscendCanvas::Describe(Fields& fields) {
    CharacterInfoPage::Describe(fields);
    using C = CharacterInfoTranscendCanvas;
    fields.Add<&C::transcendMarks, &C::transcendTextTransform, &C::needOriginTextTransform, &C::maxInfoObject,
               &C::materialInfoObject, &C::characterImage, &C::gradient, &C::lineColorImage, &C::blackObject,
               &C::nameText, &C::needOriginCountText, &C::rewardText, &C::priceButton, &C::priceNameText,
               &C::alarmRootTransform, &C::OnClickTranscendTextButton, &C::OnClickNeedOriginTextButton,
               &C::OnClickTranscendButton>();
}

void CharacterInfoTranscendCanvas::RefreshInfo() {
    // Hidden first, because every path but the last returns without deciding about the alarm.
    AlarmObject::Hide(alarmRootTransform);
    // No mastery is asked for, so this page is open to each character; it stops only when nobody
    // is found.
    if (!FindCharacter(0)) return;
    const int level = _characterData->transcendLevel;
    const bool canRise = _characterData->IsTranscendAlarmState();
    transcendMarks->Show(level, canRise ? level : TranscendMarks::kNone);
    const bool isMaster = level >= CharacterData::TranscendLevelMax;
    maxInfoObject->SetActive(isMaster);
    materialInfoObject->SetActive(!isMaster);
    rewardText->object().SetActive(!isMaster);
    // Has to return before the lines below: kRewards has no entry for a character at the maximum,
    // and there is no next level to count towards.
    if (isMaster) return priceButton->ShowMax();

    blackObject->SetActive(!canRise);
    RefreshCard();
    const int need = CharacterData::GetTranscendDenominatorPoint(level + 1);
    // Counts only the points beyond the threshold of the present level. With a threshold of 3 and
    // a need of 4, 5 points read as 2 of 4, while 9 points are capped to 4 of 4.
    const int have = std::min(_characterData->transcendPoint - CharacterData::GetTranscendPoint(level), need);
    needOriginCountText->text = GetString("GameUI_SpacedFraction", have, need);
    SetLocalizedText(rewardText, GetString(kRewards[std::size_t(level)]));
    // The hook may be unset. A price of 0 means that no meeting is on offer, be it for that reason
    // or because the character can already rise; the button's label, its state and its click all
    // go by this.
    _meetingPrice = canRise || !GrowthStep::priceOfMeeting ? 0 : GrowthStep::priceOfMeeting(_characterData->actorId);
    _price = _characterData->transcendPrice();
    // One more point would reach the next threshold: with 6 points and a threshold of 7 the button
    // already speaks of rising, although the click still leads to the meeting.
    const bool isLastStep = _characterData->transcendPoint + 1 == CharacterData::GetTranscendPoint(level + 1);
    SetLocalizedText(priceNameText, GetString(canRise || (_meetingPrice > 0 && isLastStep) ? "HeroUI_Rise"
                                              : _meetingPrice > 0                          ? "HeroUI_MeetAgain"
                                                                                           : "HeroUI_StepMissing"));
    if (!canRise) {
        priceButton->Show(CurrencyData::Gold, _meetingPrice, _meetingPrice == 0);
        return priceButton->ShowGain("");  // a step alone makes nobody stronger
    }
    priceButton->Show(CurrencyData::Gold, _price);
    priceButton->ShowGain(PointsGain::TellMastery(*_characterData));
    // The alarm is for a rise that can be paid for now. It is set to waiting when the gold isn't
    // spare according to GrowthStep.
    if (!_characterData->CanPayTranscend()) return;
    AlarmObject::Show(alarmRootTransform);
    AlarmObject::SetWaiting(alarmRootTransform, !GrowthStep::IsSpare(_characterData->actorId, _price));
}

void CharacterInfoTranscendCanvas::RefreshCard() {
    AddressableAssetLoadManager::GetAddressableSprite(
        _actorTableData->portraitAddress, Bind([this, row = _actorTableData](const Asset<Sprite>& sprite) {
            if (row == _actorTableData) characterImage->sprite = sprite;  // it may be somebody else's page by then
        }));
    SetLocalizedText(nameText, GetString(_actorTableData->nameId));
    const int grade = _actorTableData->grade;
    // A grade without a look keeps whatever colours the card had; the portrait and name are
    // already under way.
    if (grade < 0 || grade >= int(kGradeLooks.size())) return;
    const GradeLook& look = kGradeLooks[std::size_t(grade)];
    gradient->color1 = look.color1;
    gradient->color2 = look.color2;
    lineColorImage->color = look.line;
}

void CharacterInfoTranscendCanvas::OnClickTranscendTextButton() {
    ShowExplanation(GetString("GameUI_TranscendenceMore"), transcendTextTransform);
}

void CharacterInfoTranscendCanvas::OnClickNeedOriginTextButton() {
    ShowExplanation(GetString("GameUI_TranscendenceMaterialMore"), needOriginTextTransform);
}

void CharacterInfoTranscendCanvas::OnClickTranscendButton() {
    // The button can be pressed before any character has been found.
    if (!_characterData) return;
    // Checked first, since RefreshInfo returns early at the maximum and leaves both stored prices
    // as they were.
    if (_characterData->transcendLevel >= CharacterData::TranscendLevelMax)
        return ShowToast("GameUI_MaxTranscendenceToast");
    // Positive only when the character can't rise, so the meeting never takes the place of a
    // possible rise. It also implies that the hooks of GrowthStep are in use.
    if (_meetingPrice > 0)
        return CheckCurrency(CurrencyData::Gold, _meetingPrice) ? GrowthStep::showMeeting(_characterData->actorId)
                                                                : void();
    if (!_characterData->IsTranscendAlarmState()) return ShowToast("GameUI_TranscendenceRequireOrigin");
    if (!CheckCurrency(CurrencyData::Gold, _price)) return;
    // Shared by both ways on: called at once when the price is 0, otherwise handed to the question
    // as what happens on consent.
    const Action rise = Bind([this] {
        PlayFabApiManager::instance().RequestCharacterTranscend(_characterData, _price, Bind([this] {
                                                                    CloseSpendQuestion();
                                                                    OnRecvTranscend();
                                                                }));
    });
    if (_price == 0) return rise();
    AskToSpendFor("HeroUI_TabMastery",
                  GetString("GameUI_TranscendenceConfirm") + '\n' + PointsGain::TellMastery(*_characterData),
                  "SystemUI_Gain", CurrencyData::Gold, _price, rise);
}

void CharacterInfoTranscendCanvas::OnRecvTranscend() {
    CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
    // The level is copied when the reply arrives, so the result shows this rise even if another
    // character is selected before the canvas has opened.
    UIInstanceManager::instance().ShowCanvasAsync(
        "CharacterTranscendResultCanvas", [level = _characterData->transcendLevel] {
            CharacterTranscendResultCanvas::instance().ShowTranscendResult(level);
        });
}
