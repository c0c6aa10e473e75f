#pragma once
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class Text;

/// Asks for consent to terms and policy, and stays until it has it.
class TermsConfirmCanvas final : public SceneInstance<TermsConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> termsText;
    Ref<Text> policyText;

    void ShowCanvas(Action okAction) { _okAction = std::move(okAction); }
    void OnClickTermsTextButton();
    void OnClickPolicyTextButton();
    void OnClickOkButton();

    void OnEnabled() override;

private:
    Action _okAction;
};
