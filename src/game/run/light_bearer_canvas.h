#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class HeroChoice;
class Text;

/// Asks who walks where the sign before Open Water sends somebody else: whoever follows it finds what it has promised,
/// and nobody is changed unasked.
class LightBearerCanvas final : public SceneInstance<LightBearerCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<HeroChoice> stayChoice;
    Ref<HeroChoice> lightChoice;
    Ref<Text> promiseText;

    /// `stays` or `changes` follows the answer.
    static void Ask(Action stays, Action changes);

    void OnClickStayButton();
    void OnClickLightButton();

private:
    void Show();

    std::string _whoIsSent;
    Action _stays, _changes;
};
