#pragma once
#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// Asks for consent to terms and policy, and stays until it has it.
class TermsConfirmCanvas final : public SceneInstance<TermsConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    void ShowCanvas(Action okAction) { _okAction = std::move(okAction); }
    void OnClickTermsTextButton();
    void OnClickPolicyTextButton();
    void OnClickOkButton();

private:
    Action _okAction;
};
