#pragma once
#include "engine/core/instances.h"
#include "game/basics/screens/control_options.h"

class Slider;
class Switch;
class Text;

/// Volumes, frame rate, switches, language, account, and the way to support and legal texts.
class SettingCanvas final : public SceneInstance<SettingCanvas, ControlOptions> {
public:
    static void Describe(Fields& fields);

    Ref<Slider> frameRateSlider;
    Ref<Text> frameRateText;
    Ref<Switch> energyAlarmSwitch;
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
    void OnClickTermsTextButton() { OpenTerms(true); }
    void OnClickPolicyTextButton() { OpenTerms(false); }
    void OnValueChangedFrameRate(float value);
    /// 1 on, 0 off.
    void OnSwitchEnergyAlarm(int on);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void RefreshAccount();
    void OpenTerms(bool terms);
};
