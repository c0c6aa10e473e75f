#pragma once
#include "engine/core/instances.h"

class Slider;
class Switch;
class Text;

/// Volumes, frame rate, switches, language, account, and the way to support and legal texts.
class SettingCanvas final : public SceneInstance<SettingCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Slider> systemVolumeSlider, bgmVolumeSlider, frameRateSlider;
    Ref<Text> systemVolumeText, bgmVolumeText, frameRateText;
    Ref<Switch> doubleTabSwitch, lockIconSwitch, energyAlarmSwitch;
    Ref<Text> doubleTabOnOffText, lockIconOnOffText, energyAlarmOnOffText;
    Ref<Text> languageButtonText;
    Ref<SceneObject> accountTextTransform, googleImageObject, facebookImageObject;
    Ref<Text> accountButtonText;
    Ref<Text> termsText, policyText;

    void OnClickHomeButton();
    void OnClickLanguageButton();
    void OnClickAccountMoreButton();
    void OnClickGoogleButton();
    void OnClickSupportButton();
    void OnClickTermsTextButton();
    void OnClickPolicyTextButton();
    void OnValueChangedSystem(float value);
    void OnValueChangedBgm(float value);
    void OnValueChangedFrameRate(float value);
    void OnSwitchOnDoubleTab();
    void OnSwitchOffDoubleTab();
    void OnSwitchOnLockIcon();
    void OnSwitchOffLockIcon();
    void OnSwitchOnEnergyAlarm();
    void OnSwitchOffEnergyAlarm();
    void SaveOption();

    void OnEnabled() override;
    void OnDisabled() override;
};
