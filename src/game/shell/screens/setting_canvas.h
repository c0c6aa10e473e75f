/*
 * Declares the settings screen as a set of widgets and the handlers they call. Sliders report a
 * float, switches an int, and buttons nothing; SaveOption is a separate step beside them.
 */
#pragma once
#include "engine/core/instances.h"

class Slider;
class Switch;
class Text;

/// Volumes, frame rate, switches, language, account, and the way to support and legal texts.
class SettingCanvas final : public SceneInstance<SettingCanvas> {
public:
    static void Describe(Fields& fields);

    // The sliders and the texts below follow the same order: system, bgm, frame rate.
    Ref<Slider> systemVolumeSlider, bgmVolumeSlider, frameRateSlider;
    Ref<Text> systemVolumeText, bgmVolumeText, frameRateText;
    Ref<Switch> doubleTabSwitch, lockIconSwitch, energyAlarmSwitch;
    Ref<Text> languageButtonText;
    /// Where accounts from outside exist.
    Ref<SceneObject> accountObject;
    Ref<SceneObject> accountTextTransform;
    Ref<Text> accountButtonText;

    void OnClickHomeButton();
    void OnClickLanguageButton();
    void OnClickAccountMoreButton();
    void OnClickGoogleButton();
    void OnClickSupportButton();
    // Both legal texts go through OpenTerms and differ only in the flag: true for the terms, false
    // for the policy.
    void OnClickTermsTextButton() { OpenTerms(true); }
    void OnClickPolicyTextButton() { OpenTerms(false); }
    void OnValueChangedSystem(float value);
    void OnValueChangedBgm(float value);
    void OnValueChangedFrameRate(float value);
    // 1 on, 0 off.
    void OnSwitchDoubleTab(int on);
    void OnSwitchLockIcon(int on);
    void OnSwitchEnergyAlarm(int on);
    void SaveOption();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void RefreshAccount();
    void OpenTerms(bool terms);
};
